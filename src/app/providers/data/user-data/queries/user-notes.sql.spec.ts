/*
 * Checks that one user's notes come out the same on two devices that edit them apart and then
 * sync. The helper note writes through the editor's own provider, noted reads back in the same
 * compact shape, and exchange carries the changes both ways. With these the tests cover merged
 * edits, a draft that is open while changes come in, notes taken back, a write that fails, and
 * notes moved out of older tables. The place of exchange in a test matters: edits made before it
 * are unknown to the other device.
 */
import { type TwoDevices, withTwoDevices } from '#app/providers/data/user-data/testing/two-devices';
import { expect, it } from 'vitest';
import { FAST, RACE, SLOW, UserDevice } from '#app/providers/data/user-data/testing/user-device';
import { type GeneralNotes } from '#app/model/racing-notes';
import { RACING_NOTES_KEY_TYPE, ReminderColorType } from '#app/util/enums/notes';
import { UserNotesDataProvider } from '#app/providers/notes/user-notes-data/user-notes-data';

const { Yellow, Blue, Red } = ReminderColorType;
/** Two races of one horse. */
const [FIRST, SECOND] = [90_001, 90_002];
/** What is ticked on a horse's own run, and on the leaders of its race. */
const [PRO, CON, LEADERS] = [1, 2, 3];

let { running, user, phone, tablet } = {} as TwoDevices;
withTwoDevices(async (devices) => {
  ({ running, user, phone, tablet } = devices);
  // Both devices get the same small set of options, so that the ids 1 to 3 mean the same on each,
  // and two runs of the horse FAST to hang notes on.
  for (const { app } of [phone, tablet]) {
    await app.db.db!.batch(
      [
        'DELETE FROM NotesType',
        'DELETE FROM NotesOption',
        "INSERT INTO NotesType VALUES (1, 'RaceDate'), (2, 'WinnerHorse')",
        `INSERT INTO NotesOption (ID, NotesTypeID, Category) VALUES (${PRO}, 1, 0), (${CON}, 1, 1), (${LEADERS}, 2, 0)`,
        `INSERT INTO RaceHorse (ID, RaceID, HorseID) VALUES (${FIRST}, 11, ${FAST}), (${SECOND}, 12, ${FAST})`,
      ].map((sql) => ({ sql })),
    );
  }
});

interface Noted extends Partial<Pick<GeneralNotes, 'Notes' | 'RacingAlert'>> {
  /**
   * The colour comes first, then the ids of the ticked options: [null, 1] is no colour with PRO
   * ticked. A kind that is absent is left alone by note, and has no stored row when it comes from
   * noted.
   */
  racedate?: [colour: ReminderColorType | null, ...ticked: number[]];
  winnerhorse?: [colour: ReminderColorType | null, ...ticked: number[]];
}

/** As the editor does. */
async function note({ app }: UserDevice, key: number, { racedate, winnerhorse, ...general }: Noted) {
  const editor = app.get(UserNotesDataProvider);
  const record = { keyType: RACING_NOTES_KEY_TYPE.RaceHorse, key, horseId: FAST };
  const notes = await app.db.getUserNotesSet(record.keyType, key);
  const { GeneralNotes, UserNoteTypes } = notes;
  // Opened as it was read, before the changes. saveUserNotes takes no kinds as an argument: their
  // colours and ticks are changed below in the objects that open was given.
  editor.open(notes);
  Object.assign(GeneralNotes, general);
  for (const [kind, change] of Object.entries({ racedate, winnerhorse })) {
    // Both names are listed even when the caller gave neither, and a kind without a change must
    // keep its colour and ticks.
    if (!change) continue;
    const [colour, ...ticked] = change;
    UserNoteTypes[kind]!.ColorType = colour;
    // Sets the unticked ones too: [Red, CON] on a note with PRO ticked takes PRO away.
    for (const option of UserNoteTypes[kind]!.NotesOptionList)
      option.bChecked = ticked.includes(option.NotesOptionID);
  }
  await editor.saveUserNotes(record, GeneralNotes, null);
}

async function noted({ app }: UserDevice, key: number): Promise<Noted> {
  const { GeneralNotes, UserNoteTypes } = await app.db.getUserNotesSet(RACING_NOTES_KEY_TYPE.RaceHorse, key);
  const { Notes, RacingAlert } = GeneralNotes;
  // A kind without a stored row has a null UserNotesID. Dropping it lets toEqual tell a kind that
  // is gone from one that is left without colour or ticks.
  const kinds = Object.entries(UserNoteTypes)
    .filter(([, { UserNotesID }]) => UserNotesID !== null)
    .map(([kind, { ColorType, NotesOptionList }]) => {
      const ticked = NotesOptionList.filter(({ bChecked }) => bChecked);
      return [kind, [ColorType, ...ticked.map(({ NotesOptionID }) => NotesOptionID)]];
    });
  return { Notes, RacingAlert, ...Object.fromEntries(kinds) };
}

/**
 * What noted gives for a record without any note.
 */
const NOTHING: Noted = { Notes: null, RacingAlert: 0 };

async function exchange() {
  // In the first round the phone syncs before the tablet has sent anything, so it takes a second
  // round to bring the tablet's changes to the phone.
  for (const device of [phone, tablet, phone, tablet]) await device.sync();
}

it('brings together what two devices have noted without a connection', async () => {
  await note(phone, FIRST, { Notes: 'blocked on the rail', racedate: [Yellow, PRO] });
  await note(tablet, SECOND, { RacingAlert: 1 });
  await exchange();
  for (const device of [phone, tablet]) {
    expect(await noted(device, FIRST)).toEqual({
      Notes: 'blocked on the rail',
      RacingAlert: 0,
      racedate: [Yellow, PRO],
    });
    expect(await noted(device, SECOND)).toEqual({ Notes: null, RacingAlert: 1 });
  }
});

/** One note each: before, what the phone and the tablet do to it while they cannot see each other, and what is left. */
const EDITS: [before: Noted, phone: Noted, tablet: Noted, after: Noted][] = [
  [{ Notes: 'wide' }, { Notes: 'wide, and won' }, { RacingAlert: 1 }, { Notes: 'wide, and won', RacingAlert: 1 }],
  [{}, { Notes: 'new on both' }, { RacingAlert: 1 }, { Notes: 'new on both', RacingAlert: 1 }],
  [{ Notes: 'taken back' }, { Notes: '' }, { RacingAlert: 1 }, { RacingAlert: 1 }],
  [{ Notes: 'one half each', RacingAlert: 1 }, { Notes: '' }, { RacingAlert: 0 }, {}],
  [{ racedate: [Yellow, CON] }, { racedate: [Red, CON] }, { racedate: [Yellow, PRO, CON] }, { racedate: [Red, PRO, CON] }],
  [{ racedate: [Yellow] }, { racedate: [null] }, { racedate: [Yellow, PRO] }, { racedate: [null, PRO] }],
  [{ racedate: [Yellow, PRO] }, { racedate: [null, PRO] }, { racedate: [Yellow] }, {}],
  // The yellow that comes with any new note takes the place of no colour that was chosen.
  [{}, { racedate: [Red, PRO] }, { racedate: [Yellow, CON] }, { racedate: [Red, PRO, CON] }],
  [{ Notes: 'erased' }, { Notes: '' }, { Notes: 'erased? No' }, { Notes: 'erased? No' }],
  [{}, { racedate: [Red, PRO] }, { winnerhorse: [Blue, LEADERS] }, { racedate: [Red, PRO], winnerhorse: [Blue, LEADERS] }],
]; // prettier-ignore

it.each(['phone', 'tablet'])(
  'keeps what each device has changed in a note, when the %s comes back last',
  async (last) => {
    const edit = async (device: UserDevice, step: 0 | 1 | 2) => {
      // The place in EDITS serves as the key of the record, so the ten notes, 0 to 9, go through
      // the same syncs side by side.
      for (const [i, steps] of EDITS.entries()) await note(device, i, steps[step]);
    };
    // The phone writes the state before and shares it, so that both devices change the same note
    // afterwards.
    await edit(phone, 0);
    await exchange();
    await edit(phone, 1);
    await edit(tablet, 2);
    const late = last === 'phone' ? phone : tablet;
    // Its edits have not been synced yet, so they have to outlast the restart.
    await late.restart();
    // With the phone last the order is tablet, phone, phone, tablet; with the tablet last it is
    // phone, tablet, phone, tablet. Either way the other device has sent its edits before the late
    // one syncs.
    for (const device of [late === phone ? tablet : phone, late, phone, tablet]) await device.sync();

    // A new device of the same user has just what syncing brings it, so its rows are the measure
    // for the other two.
    const third = await UserDevice.open(running, user);
    await third.sync();
    const rows = await third.rows();
    await third.dispose();
    for (const device of [phone, tablet]) {
      // The index is compared along with the note so that a failure names its case. In case 6 the
      // phone takes the colour from [Yellow, PRO] and the tablet takes the tick: nothing is left,
      // and the kind is gone.
      for (const [i, [, , , after]] of EDITS.entries())
        expect([i, await noted(device, i)]).toEqual([i, { ...NOTHING, ...after }]);
      expect(await device.rows()).toEqual(rows);
    }
  },
);

it('keeps beside what the user is writing the words and the colour that come in from another device', async () => {
  await note(phone, FIRST, { Notes: 'boxed in' });
  await exchange();
  const record = { keyType: RACING_NOTES_KEY_TYPE.RaceHorse, key: FIRST, horseId: FAST };
  const editor = phone.app.get(UserNotesDataProvider);
  const read = () => phone.app.db.getUserNotesSet(record.keyType, FIRST);
  editor.open(await read());
  // This and the colour below stay in the editor, unsaved, while the tablet's note comes in.
  editor.cachedGeneralNotes!.Notes = 'boxed in, ran on';
  editor.cachedNotesType['racedate']!.ColorType = Yellow;
  await note(tablet, FIRST, { Notes: 'unlucky', racedate: [Red] });
  await exchange();
  // Whatever comes in after it, and also when the app was ended in between.
  for (let i = 0; i < 2; i++) editor.open(await read(), JSON.parse(JSON.stringify(editor.unsaved)));
  // The last of it is not on screen yet.
  await note(tablet, FIRST, { Notes: 'unlucky\nwatch it' });
  await exchange();
  // The save has to bring together the tablet's first line, its second line, which this editor has
  // not been opened with, and the user's own words. The chosen red stands against the yellow set
  // here.
  await editor.saveUserNotes(record, editor.cachedGeneralNotes!, null);
  await exchange();
  for (const device of [phone, tablet])
    expect(await noted(device, FIRST)).toEqual({
      Notes: 'unlucky\nwatch it\nboxed in, ran on',
      RacingAlert: 0,
      racedate: [Red],
    });
});

it('leaves nothing of what is taken back, on any device', async () => {
  await note(phone, FIRST, { Notes: 'hung left', racedate: [Yellow, PRO], winnerhorse: [Blue] });
  await exchange();
  await note(tablet, FIRST, { Notes: '', racedate: [null] });
  await exchange();
  // The tablet's edit did not name winnerhorse, so its blue is still there.
  expect(await noted(phone, FIRST)).toEqual({ ...NOTHING, winnerhorse: [Blue] });
  await note(phone, FIRST, { winnerhorse: [null] });
  await exchange();
  expect(await noted(tablet, FIRST)).toEqual(NOTHING);
  for (const { app } of [phone, tablet]) expect(await app.db.getNoteMarks()).toEqual([]);
});

it('marks a horse for an alert on any of its races, until all of them are switched off', async () => {
  const marked = async ({ app }: UserDevice) => {
    // getHorseRacingAlert asks for a day, so the day is cut from the time of RACE: the first ten
    // characters are YYYY-MM-DD.
    const { RaceDateTime } = (
      await app.db.executeSql('SELECT RaceDateTime FROM Race WHERE ID = ?', [RACE])
    ).rows.item(0);
    return (await app.db.getHorseRacingAlert(String(RaceDateTime).slice(0, 10))).map(
      ({ HorseID }) => HorseID,
    );
  };
  await note(phone, FIRST, { RacingAlert: 1 });
  await note(phone, SECOND, { RacingAlert: 1, Notes: 'go on the outside' });
  await exchange();
  expect(await marked(tablet)).toEqual([FAST]);
  expect(await tablet.app.db.getRacingAlert(SLOW)).toBeNull();
  // One call clears both races. The note on FIRST has no words and goes as a whole, while the one
  // on SECOND keeps its words and has its switch set to 0.
  await tablet.app.db.deleteRacingAlert((await tablet.app.db.getRacingAlert(FAST))!);
  await exchange();
  expect(await marked(phone)).toEqual([]);
  expect(await noted(phone, SECOND)).toEqual({ Notes: 'go on the outside', RacingAlert: 0 });
});

it('keeps the former note whole when the new one cannot be written, and the editor can save it again', async () => {
  const former: Noted = { Notes: 'slow away', RacingAlert: 0, racedate: [Yellow, PRO], winnerhorse: [Blue] };
  await note(phone, FIRST, former);
  const { db } = phone.app;
  // Lets the save fail at the ticked options, to show that the words and colours written with them
  // do not stay behind either.
  await db.executeSql(
    `CREATE TRIGGER ClientDb.Full BEFORE INSERT ON NewUserNotesOption BEGIN SELECT RAISE(ABORT, 'full'); END`,
  );
  const change: Noted = { Notes: 'slow away again', winnerhorse: [null], racedate: [Red, CON] };
  await expect(note(phone, FIRST, change)).rejects.toThrow('full');
  expect(await noted(phone, FIRST)).toEqual(former);

  await db.executeSql('DROP TRIGGER ClientDb.Full');
  const editor = phone.app.get(UserNotesDataProvider);
  const record = { keyType: RACING_NOTES_KEY_TYPE.RaceHorse, key: FIRST, horseId: FAST };
  // The editor still holds the change from the failed save, so saving again needs no new input.
  await editor.saveUserNotes(record, editor.cachedGeneralNotes!, null);
  expect(await noted(phone, FIRST)).toEqual({
    Notes: 'slow away again',
    RacingAlert: 0,
    racedate: [Red, CON],
  });
});

it('moves the notes of an earlier version once, on one of the devices', async () => {
  // The first two rows belong to one record: their words are joined by a line break, and red and
  // PRO come from the first. The second has neither colour nor tick, so no winnerhorse is left.
  // The third has nothing but a tick, and becomes [null, CON].
  const earlier = [
    `INSERT INTO ClientDb.UserNotes VALUES (1, 1, 0, ${FIRST}, 'wide throughout', ${Red}, '2019-05-05 21:00:00'),
      (2, 2, 0, ${FIRST}, 'strong field', 0, NULL), (3, 1, 0, ${SECOND}, NULL, NULL, NULL)`,
    `INSERT INTO ClientDb.UserNotesOption VALUES (1, 1, ${PRO}, 1), (2, 1, ${CON}, 0), (3, 3, ${CON}, 1)`,
  ].map((sql) => ({ sql }));
  for (const { app } of [phone, tablet]) await app.db.db!.batch(earlier);
  await phone.restart();
  await phone.sync();
  const moved: Noted = { Notes: 'wide throughout\nstrong field', RacingAlert: 0, racedate: [Red, PRO] };
  expect(await noted(phone, FIRST)).toEqual(moved);
  expect(await noted(phone, SECOND)).toEqual({ ...NOTHING, racedate: [null, CON] });

  // The tablet was off for all that, and has the earlier notes still.
  await note(phone, FIRST, { Notes: 'won since' });
  await phone.sync();
  // The tablet starts with its own copy of the earlier notes, which must neither replace the newer
  // words nor be added to them.
  await tablet.restart();
  await exchange();
  for (const device of [phone, tablet])
    expect(await noted(device, FIRST)).toEqual({ ...moved, Notes: 'won since' });
});
