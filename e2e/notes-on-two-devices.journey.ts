/*
 * Checks that notes written in two places come together without loss. In the first journey a phone
 * and a tablet share an account, and since a sign-in on one ends that on the other, they take
 * turns, with signInAgain handing the account over. In the second a change arrives from the
 * server's store while the same note is being typed. Words are looked up in the server's database
 * before anything relies on them having been sent.
 */
import { expect, it } from 'vitest';
import { storeRecord } from '../server/commands/user-records';
import { type UserRecord } from '../protocol/sync';
import { control } from './support/control';
import { openDevice } from './support/device';
import { NotesEditor } from './support/notes-editor';
import { CUT_OFF, openRaceCard } from './support/open-race-card';
import { server } from './support/server';
import { signIn } from './support/sign-in';

const [FORMER, LATER, NEW, LAST] = [
  'Boxed in',
  'Unlucky, not slow',
  'Wide throughout',
  'Ran on late',
] as const;

it('brings the same notes to two devices of which one was offline, and then one closed', async () => {
  const { page } = await openRaceCard({ expectedErrors: [CUT_OFF] });
  const phone = new NotesEditor(page);
  const write = async (notes: NotesEditor, race: number, words: string) => {
    await notes.open(race);
    await notes.words.fill(words);
    await notes.save();
    // The words are passed as a bound value and searched for within the stored statement. Polling
    // matters, as saving in the dialog comes before the arrival on the server.
    const isStored = () => server.db.all('SELECT 1 FROM UserRecord WHERE instr(Query, ?)', words).length > 0;
    await expect.poll(isStored).toBe(true);
  };
  // Matches a switch only while it is on, so waiting for this locator is itself the check that the
  // alert is set.
  const alertOf = ({ dialog }: NotesEditor) => dialog.getByRole('switch', { checked: true });
  // Each sign-in ends the one on the other device.
  const signInAgain = async (notes: NotesEditor) => {
    await notes.alert.getByText('Please sign in again').waitFor();
    await notes.alert.getByRole('button', { name: 'OK' }).click();
    await signIn(notes.page);
    // From then on the device has all that was done on the other one.
    await notes.page.getByRole('button', { name: 'Menu' }).click();
    const menu = notes.page.locator('ion-menu');
    await menu.getByText('Synced').waitFor();
    await menu.press('Escape');
    await menu.waitFor({ state: 'hidden' });
    await notes.openRecords();
  };
  const see = async (notes: NotesEditor, race: number, words: string) => {
    await notes.open(race);
    expect(await notes.words.inputValue()).toBe(words);
    await alertOf(notes).waitFor();
    await notes.dialog.getByRole('button', { name: 'Close' }).click();
    await notes.dialog.waitFor({ state: 'detached' });
  };
  await phone.openRecords();
  await write(phone, 1, FORMER);

  // The backup of each day may be due while the tablet is cut off.
  const expectedErrors = [CUT_OFF, /zipClientDb|clientDbUpload/];
  const away = await openDevice({ size: 'tablet', language: 'EN', expectedErrors });
  await signIn(away.page);
  const tablet = new NotesEditor(away.page);
  await tablet.openRecords();
  // The tablet must hold the first note before it goes offline, or its change to race 1 would not
  // be one to an existing note.
  await tablet.markOf(1, 'words').waitFor();
  await away.context.setOffline(true);
  for (const race of [1, 2]) {
    await tablet.open(race);
    await tablet.dialog.getByText('Alert me when it runs').click();
    await alertOf(tablet).waitFor();
    await tablet.save();
  }
  // One of the notes was there before, the other is new on both.
  await signInAgain(phone);
  // Race 1 now has new words here and a new alert on the tablet, both made from the former note.
  // Race 2 has a note begun separately on each device.
  await write(phone, 1, LATER);
  await write(phone, 2, NEW);

  await away.context.setOffline(false);
  // The tablet comes first, since the phone's sign-in above has ended its own. Both must end up
  // with the phone's words and the tablet's alert: for race 1 "Unlucky, not slow" with the switch
  // on.
  for (const notes of [tablet, phone]) {
    await signInAgain(notes);
    await see(notes, 1, LATER);
    await see(notes, 2, NEW);
  }

  // Any page of the server's without the app.
  await page.goto('/health');
  await signInAgain(tablet);
  await write(tablet, 1, LAST);
  await page.goto('/');
  await signInAgain(phone);
  await see(phone, 1, LAST);
});

it('brings in the words of another device while one types, and leaves the cursor where it is', async () => {
  const { page } = await openRaceCard({ expectedErrors: [CUT_OFF] });
  const notes = new NotesEditor(page);
  await notes.openRecords();
  await notes.open(3);
  await notes.words.fill('Wide\n\nNo cover');
  await notes.save();
  // The columns are renamed in lower case to fit the fields of UserRecord.
  const find = () =>
    server.db.get<UserRecord & { userid: number }>(
      `SELECT ID id, UserID userid, Query query, Date date, RollBackAction rollbackaction FROM UserRecord
       WHERE instr(Query, 'No cover')`,
    );
  await expect.poll(find).toBeTruthy();

  await notes.open(3);
  await notes.words.press('Control+Home');
  // Control+Home goes to the start of the text and End to the end of its first line, so the typing
  // follows "Wide" and not the last line.
  await notes.words.press('End');
  await page.keyboard.type(' thro');
  const { id, userid, query, date } = find()!;
  // The other device's text differs both above and below the cursor. The quote in the second
  // pattern is the one that opens the text in the statement, so the new lines land at its very
  // start.
  const theirs = query
    .replace('No cover', 'No cover\nNo cover at all')
    .replace("'Wide", "'Slow away\n\nWide");
  storeRecord(server.db, userid, { id: id + 1, userid: '', query: theirs, date, rollbackaction: query });
  await control('sockets', 'break');
  await expect.poll(() => notes.words.inputValue()).toContain('Slow away');
  // Finishes the word begun before the change came: "Wide", " thro" and "ughout" make "Wide
  // throughout" only if the cursor moved along with its line.
  await page.keyboard.type('ughout');
  const both = 'Slow away\n\nWide throughout\n\nNo cover\nNo cover at all';
  expect(await notes.words.inputValue()).toBe(both);
  await notes.save();
  await notes.open(3);
  expect(await notes.words.inputValue()).toBe(both);
});
