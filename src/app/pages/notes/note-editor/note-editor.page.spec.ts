/*
 * Mounts the real note page on fake storage, microphone and dialog, and drives it through its DOM
 * as a user would: taps, typing, composition events, and news from the event bus. What the page
 * does is read back from the arguments of the storing call, from the list of drafts written and
 * from the calls that close the dialog. The tests cover failed storing, typing during a re-read,
 * drafts, words merged around the cursor, and memos that meet one of another device. Each begins
 * with `render`, directly or through `renderWords`; `bring` may then change what the next reading
 * returns.
 */
import { TestBed } from '@angular/core/testing';
import { provideKit } from '#app/platform/kit';
import { AlertController } from '#app/providers/base/dialogs/dialogs';
import { provideTranslateService } from '@ngx-translate/core';
import { expect, it, onTestFinished, vi } from 'vitest';
import { type HorseInjury } from '#app/model/horse-injury';
import { type GeneralNotes, type RacingNotesParam, type UserNotesSet } from '#app/model/racing-notes';
import { Microphone, type Recording } from '#app/platform/media/microphone';
import { DbProvider } from '#app/providers/data/db';
import { partOf } from '#app/providers/data/testing/part-of';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { VoiceMemos } from '#app/providers/data/user-data/voice-memos/voice-memos';
import { type Draft } from '#app/providers/notes/user-notes-data/note-draft';
import { OpenModal } from '#app/providers/navigation/nav-modal/open-modal';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { Question } from '#app/providers/notices/question/question';
import { RACING_NOTES_KEY_TYPE, ReminderColorType } from '#app/util/enums/notes';
import { EditRacingNotesPage } from './note-editor.page';

/**
 * One key for the note, the injury in the list and the page's parameter. They have to agree, or
 * the page cannot match the note to its record.
 */
const INJURY = 5;

/**
 * Builds new objects on each call, because the page writes the user's changes straight into the
 * set it was given. A shared one would carry ticks and colours from one reading into the next.
 */
const notesOnInjury = (general: Partial<GeneralNotes> = {}): UserNotesSet => ({
  GeneralNotes: {
    ID: null,
    Type: RACING_NOTES_KEY_TYPE.HorseInjuryID,
    TypeID: INJURY,
    Notes: null,
    Recording: 0,
    RacingAlert: 0,
    ...general,
  },
  UserNoteTypes: {
    horseinjury: {
      NotesTypeID: 5,
      NotesTypeName: 'HorseInjury',
      ColorType: null,
      Category: null,
      UserNotesID: null,
      LastUpdateTime: null,
      FormattedLastUpdateTime: '',
      NotesOptionList: [
        { NotesOptionID: 1, NotesMsg: 'Recovered', Category: 0, Checked: 0, bChecked: false },
      ],
    },
  },
});

/**
 * `general` is what the database holds, `draft` what an earlier run of the page left behind.
 * `kept` gathers the values written as local parameters in their order, so a test can tell both
 * what was drafted and how often.
 */
async function render(general: Partial<GeneralNotes> = {}, draft?: Draft) {
  const kept: string[] = [];
  const store = vi.fn(async (..._note: unknown[]) => {});
  const close = vi.fn(async () => {});
  const askBeforeClosing = vi.fn();
  const stop = vi.fn(async () => new Blob(['sound']));
  // `ended` never settles, so a recording does not end by itself here: it lasts until the page
  // calls `stop`, whose sound is the Blob above.
  const recording = partOf<Recording>({ stop, release: () => {}, ended: new Promise(() => {}) });
  const param: RacingNotesParam = { keyType: RACING_NOTES_KEY_TYPE.HorseInjuryID, key: INJURY, horseId: 1 };
  const injury = partOf<HorseInjury>({
    HorseInjuryID: INJURY,
    FormattedInjuryDate: '01/01/26',
    DaysBetween: 13,
  });
  // The local parameters ignore their key: any read gives the draft, and any write lands in
  // `kept`.
  const db = {
    getUserNotesSet: async () => notesOnInjury(general),
    getHorseInjuries: async () => [injury],
    getHorseName: async () => 'Tile Roof Dancer',
    getNoteMarks: async () => [],
    getLocalParam: async () => (draft ? JSON.stringify(draft) : ''),
    updateLocalParam: async (_: string, value: string) => void kept.push(value),
    insertUpdateUserNotes: store,
  };
  // The memo fake hands out number 7 whatever it is given, so a Recording of 7 in a stored note
  // means that a new memo went through it.
  TestBed.configureTestingModule({
    providers: [
      provideKit(),
      provideTranslateService(),
      { provide: DbProvider, useValue: db },
      { provide: VoiceMemos, useValue: { keep: async () => 7, drop: async () => {} } },
      { provide: Microphone, useValue: { record: async () => recording } },
      { provide: OpenModal, useValue: { askBeforeClosing, close } },
      { provide: CustomNavParamService, useValue: { init: () => {}, get: () => param } },
    ],
  });
  const page = TestBed.createComponent(EditRacingNotesPage);
  // The constructor starts the first reading without waiting for it. Only after this does the page
  // have a note to render.
  await page.whenStable();
  page.detectChanges();
  const host = page.nativeElement as HTMLElement;
  const tap = async (selector: string) => {
    host.querySelector<HTMLElement>(selector)!.click();
    await page.whenStable();
    page.detectChanges();
  };
  /** Back, Escape and the like. */
  const mayClose = () =>
    (askBeforeClosing.mock.lastCall![0] as (isForced: boolean) => Promise<boolean>)(false);
  return { page, host, tap, store, stop, close, mayClose, kept };
}

/** From another device. */
async function bring(general: Partial<GeneralNotes>) {
  // Replaces the answer for later readings as well, not just the next one, so the page finds the
  // same words when it reads again of its own accord.
  vi.spyOn(TestBed.inject(DbProvider), 'getUserNotesSet').mockImplementation(async () =>
    notesOnInjury(general),
  );
  TestBed.inject(TempCustomEventService).publish('dataChanged:notes');
  // A timer runs after the promise steps already queued, which gives the page time to read and
  // merge.
  await new Promise((resolve) => setTimeout(resolve));
}

/** A note with words, and the cursor in them. */
async function renderWords(words: string) {
  // The words arrive by a second reading, not the first, so they take the path that merges and
  // keeps the cursor.
  const shown = await render();
  await bring({ Notes: words });
  const field = shown.host.querySelector('textarea')!;
  // The page restores the cursor only in the focused field.
  field.focus();
  return { ...shown, field };
}

it('stays open with all that was noted when it cannot be stored, and says so', async () => {
  const { host, tap, store, close } = await render();
  vi.spyOn(console, 'error').mockImplementation(() => {});
  await tap('[role=checkbox]');
  // Fails once only: the second tap on the same button has to succeed with the tick still in
  // place.
  store.mockRejectedValueOnce(new Error('disk full'));
  await tap('footer button:last-child');
  expect(host.querySelector('[role=alert]')?.textContent).toContain('racingNotesNotSaved');
  expect(host.querySelector('[role=checkbox]')?.getAttribute('aria-checked')).toBe('true');
  expect(close).not.toHaveBeenCalled();
  await tap('footer button:last-child');
  // Of the arguments of the storing call, index 4 holds the general notes and index 5 the list of
  // note types.
  expect(store.mock.lastCall?.[5]).toMatchObject([{ ColorType: ReminderColorType.Yellow }]);
  expect(close).toHaveBeenCalled();
});

it('stores what was typed in the very moment in which the note was read again', async () => {
  // The re-read swaps the note object under the field. Were the field still bound to the former
  // object, these words would go into it and be missing from what is stored.
  const { page, host, tap, store } = await render();
  TestBed.inject(TempCustomEventService).publish('db:updated');
  // Nobody has looked through the page since.
  await new Promise((resolve) => setTimeout(resolve));
  const words = host.querySelector('textarea')!;
  words.value = 'Led all the way';
  words.dispatchEvent(new Event('input'));
  page.detectChanges();
  await tap('footer button:last-child');
  expect(store.mock.lastCall?.[4]).toMatchObject({ Notes: 'Led all the way' });
});

it('keeps what is typed for a phone that dies, until it is taken back or given up', async () => {
  const { page, host, kept, mayClose } = await render();
  vi.useFakeTimers();
  // Registered at once, so the real clock also comes back when an expectation fails.
  onTestFinished(() => void vi.useRealTimers());
  const words = host.querySelector('textarea')!;
  const type = async (text: string) => {
    words.value = text;
    words.dispatchEvent(new Event('input', { bubbles: true }));
    await vi.advanceTimersByTimeAsync(1000);
  };
  // The first change starts a wait of 2000 ms, and changes during it start no other. 'Led' at 0
  // starts it, 'Led all' at 1000 falls within it, and at 2000 the draft is written with 'Led all'.
  // 'Led all the way' then starts the next wait, which ends at 4000.
  for (const text of ['Led', 'Led all', 'Led all the way']) await type(text);
  expect(kept.map((draft) => JSON.parse(draft).notes.general)).toEqual([{ Notes: 'Led all' }]);
  await vi.advanceTimersByTimeAsync(1000);
  expect(kept).toHaveLength(2);
  vi.spyOn(TestBed.inject(Question), 'ask').mockResolvedValue('withoutSaving');
  await type('Led all the way, unasked');
  await mayClose();
  await vi.advanceTimersByTimeAsync(5000);
  // Giving up the changes writes once, to remove the draft, and also cancels the wait that the
  // last typing began. Otherwise a draft of the abandoned words would follow within the 5000 ms.
  expect(kept.slice(2)).toEqual(['']);
  page.destroy();
});

it('keeps nothing that was cleared, however long the user thought about it', async () => {
  const { page, host, tap, kept } = await render();
  await tap('[role=checkbox]');
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  // The answer takes 3000 ms, longer than the 2000 ms before a draft is due, so the tick can be in
  // a draft by the time it is reset. The reset has to remove that draft itself.
  vi.spyOn(TestBed.inject(Question), 'ask').mockImplementation(
    () => new Promise((resolve) => setTimeout(() => resolve('resetOk'), 3000)),
  );
  host.querySelector<HTMLElement>('footer button')!.click();
  await vi.advanceTimersByTimeAsync(9000);
  expect([kept[0], kept.at(-1)]).toEqual([expect.stringContaining('ticked'), '']);
  page.destroy();
});

/** The bar is the cursor. */
const CURSORS: [before: string, typed: string, fromElsewhere: string, after: string][] = [
  ['wide\n\nslow', 'wide\n\nslow, ran| on', 'boxed in\nwide\n\nslow', 'boxed in\nwide\n\nslow, ran| on'],
  ['good\ngood', 'good\ngood\nw|', 'good\n\ngood', 'good\n\ngood\nw|'],
  // Not changed here so far.
  ['boxed in\nwide', 'boxed| in\nwide', 'slow\n\nboxed in\nheld up', 'slow\n\nboxed| in\nheld up'],
  ['boxed in', 'boxed in|', 'boxed in, ran on', 'boxed in, ran on|'],
  ['', '|', 'boxed in\nwide', 'boxed in\nwide|'],
  ['boxed in\nwide\nslow', 'boxed in\nwi|de\nslow', 'boxed in\nslow', 'boxed in\n|slow'],
];

// Each row merges three versions: the words both sides began with, those typed here and those
// stored elsewhere. In the first row the cursor stands at 15; 'boxed in' and its line break come
// in above it, 9 characters, so it ends at 24. In the last row the cursor's own line was deleted
// elsewhere, and it moves to the start of the line that followed.
it.each(CURSORS)(
  'leaves the cursor where it was when words come in: %j, %j, %j',
  async (before, typed, fromElsewhere, after) => {
    const { page, field } = await renderWords(before);
    field.value = typed.replace('|', '');
    field.dispatchEvent(new Event('input'));
    // The bar's index in the marked text is also the cursor's place in the text without it, as
    // only what comes before counts.
    field.setSelectionRange(typed.indexOf('|'), typed.indexOf('|'));
    await bring({ Notes: fromElsewhere });
    // The cursor is put back one promise step after the new words are shown, so it cannot be
    // checked straight away.
    await page.whenStable();
    expect([field.value, field.selectionStart, field.selectionEnd]).toEqual([
      after.replace('|', ''),
      after.indexOf('|'),
      after.indexOf('|'),
    ]);
  },
);

it('lets the keyboard finish a word before others come in', async () => {
  const { page, field } = await renderWords('慢');
  field.dispatchEvent(new CompositionEvent('compositionstart'));
  field.value = '慢 bu';
  field.dispatchEvent(new Event('input'));
  // The page reads but leaves the field alone, and only remembers that there is news. The end of
  // the composition makes it read again, and then both changes are merged.
  await bring({ Notes: '慢\n留後' });
  expect(field.value).toBe('慢 bu');
  field.value = '慢步';
  field.dispatchEvent(new CompositionEvent('compositionend'));
  await page.whenStable();
  await vi.waitFor(() => expect(field.value).toBe('留後\n慢步'));
});

it('neither closes nor asks while it is being stored', async () => {
  const { tap, store, close, mayClose } = await render();
  const ask = vi.spyOn(TestBed.inject(AlertController), 'create');
  await tap('[role=checkbox]');
  let stored = () => {};
  store.mockReturnValueOnce(new Promise((resolve) => (stored = resolve)));
  // Not awaited: the storing hangs until `stored()` is called, and what happens in between is the
  // point of the test.
  void tap('footer button:last-child');
  await vi.waitFor(() => expect(store).toHaveBeenCalled());
  expect(await mayClose()).toBe(false);
  // A second tap during the storing must be ignored; the counts at the end would otherwise be 2.
  void tap('footer button:last-child');
  stored();
  await vi.waitFor(() => expect(close).toHaveBeenCalled());
  expect(await mayClose()).toBe(true);
  expect(ask).not.toHaveBeenCalled();
  expect([store, close].map((act) => act.mock.calls.length)).toEqual([1, 1]);
});

it('stores a memo that is still being recorded, and stays open when there is none in the end', async () => {
  const { host, tap, store, stop, close } = await render();
  vi.spyOn(console, 'error').mockImplementation(() => {});
  // The first recording yields no sound. Saving then stops before anything is stored, and the
  // recorder, not the page's own alert, gives the reason.
  stop.mockRejectedValueOnce(new Error('no sound'));
  await tap('recorder button');
  await tap('footer button:last-child');
  await vi.waitFor(() => expect(host.querySelector('recorder')?.textContent).toContain('memoNotRecorded'));
  expect(close).not.toHaveBeenCalled();
  await tap('recorder button');
  await tap('footer button:last-child');
  await vi.waitFor(() => expect(close).toHaveBeenCalled());
  // Exactly one call is expected, so the failed attempt stored nothing.
  expect(store.mock.calls).toMatchObject([{ 4: { Recording: 7 } }]);
});

it('goes on recording when a memo of another device comes in, and leaves that one unless the user replaces it', async () => {
  const { host, tap, store, kept } = await render();
  const ask = vi.spyOn(TestBed.inject(Question), 'ask').mockResolvedValue('cancel');
  await tap('recorder button');
  await bring({ Recording: 3 });
  await tap('recorder [aria-label=memoStop]');
  await vi.waitFor(() => expect(host.querySelector('recorder [aria-label=memoPlay]')).toBeTruthy());
  const draft = { notes: { formerRecording: 3 }, memo: btoa('sound'), memoNumber: expect.any(Number) };
  // The draft is written as soon as the memo exists, and notes which stored memo it was made
  // beside: 3, the one that came in during the recording.
  expect(JSON.parse(kept.at(-1)!)).toMatchObject(draft);
  await tap('footer button:last-child');
  expect(ask.mock.calls).toMatchObject([{ 0: 'noteHasOtherMemo' }]);
  expect(store).not.toHaveBeenCalled();
  // Deletes only the new memo. The stored one shows again and can still be played, and as the
  // general notes are then unchanged, null is handed over for them.
  await tap('recorder [aria-label=delRecord]');
  expect(host.querySelector('recorder [aria-label=memoPlay]')).toBeTruthy();
  await tap('footer button:last-child');
  expect(store.mock.calls).toMatchObject([{ 4: null }]);
});

it('loses nothing while it asks whether to replace a memo', async () => {
  // A draft with a memo beside stored memo 3: saving has to ask before it replaces that one.
  const { host, tap, kept } = await render({ Recording: 3 }, { notes: null, memo: btoa('sound') });
  let answer = (_: string) => {};
  vi.spyOn(TestBed.inject(Question), 'ask').mockReturnValue(new Promise((resolve) => (answer = resolve)));
  const field = host.querySelector('textarea')!;
  field.value = 'slow';
  field.dispatchEvent(new Event('input'));
  await tap('footer button:last-child');
  expect(kept.at(-1)).toContain('slow');
  // Comes while the page is saving, when news is not read. The words are picked up only by the
  // reading that follows 'cancel', which merges 'wide' with the 'slow' typed here.
  await bring({ Recording: 3, Notes: 'wide' });
  answer('cancel');
  await vi.waitFor(() => expect(field.value).toBe('wide\nslow'));
});

it.each([
  ['the former one is still there', 3, [], [{ 4: { Recording: 7 } }]],
  ['another device has stored one since', 4, [{ 0: 'noteHasOtherMemo' }], [{ 4: { Recording: 7 } }]],
  ['it was stored before the phone died', 5, [], []],
])('stores the memo of a phone that has died: %s', async (_, Recording, questions, stored) => {
  // The draft was made when memo 3 was stored, and its own memo was to become number 5. Finding 3
  // means nothing has changed, so no question is needed; 4 is a memo the user has not heard, so
  // the page asks; 5 is the draft's own, already stored, so its memo is discarded and nothing is
  // left to store.
  const notes = { general: { Recording: 0 }, formerRecording: 3, types: [] };
  const { tap, store } = await render({ Recording }, { notes, memo: btoa('sound'), memoNumber: 5 });
  const ask = vi.spyOn(TestBed.inject(Question), 'ask').mockResolvedValue('userNotesSave');
  await tap('footer button:last-child');
  expect(ask.mock.calls).toMatchObject(questions);
  expect(store.mock.calls).toMatchObject(stored);
});
