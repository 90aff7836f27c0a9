import { TestBed } from '@angular/core/testing';
import { provideKit } from '#app/platform/kit';
import { AlertController } from '#app/providers/base/dialogs/dialogs';
import { provideTranslateService } from '@ngx-translate/core';
import { expect, it, vi } from 'vitest';
import { type HorseInjury } from '#app/model/horse-injury';
import { type RacingNotesParam, type UserNotesSet } from '#app/model/racing-notes';
import { Microphone, type Recording } from '#app/platform/media/microphone';
import { DbProvider } from '#app/providers/data/db';
import { partOf } from '#app/providers/data/testing/part-of';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { VoiceMemos } from '#app/providers/data/user-data/voice-memos/voice-memos';
import { OpenModal } from '#app/providers/navigation/nav-modal/open-modal';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { RACING_NOTES_KEY_TYPE, ReminderColorType } from '#app/util/enums/notes';
import { EditRacingNotesPage } from './note-editor.page';

const INJURY = 5;

const notesOnInjury = (): UserNotesSet => ({
  GeneralNotes: {
    ID: null,
    Type: RACING_NOTES_KEY_TYPE.HorseInjuryID,
    TypeID: INJURY,
    Notes: null,
    Recording: 0,
    RacingAlert: 0,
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

async function render() {
  const store = vi.fn(async (..._note: unknown[]) => {});
  const close = vi.fn(async () => {});
  const askBeforeClosing = vi.fn();
  const stop = vi.fn(async () => new Blob(['sound']));
  const recording = partOf<Recording>({ stop, release: () => {}, ended: new Promise(() => {}) });
  const param: RacingNotesParam = { keyType: RACING_NOTES_KEY_TYPE.HorseInjuryID, key: INJURY, horseId: 1 };
  const injury = partOf<HorseInjury>({
    HorseInjuryID: INJURY,
    FormattedInjuryDate: '01/01/26',
    DaysBetween: 13,
  });
  const db = {
    getUserNotesSet: async () => notesOnInjury(),
    getHorseInjuries: async () => [injury],
    getHorseName: async () => 'Tile Roof Dancer',
    getNoteMarks: async () => [],
    getLocalParam: async () => '',
    insertUpdateUserNotes: store,
  };
  TestBed.configureTestingModule({
    providers: [
      provideKit(),
      provideTranslateService(),
      { provide: DbProvider, useValue: db },
      { provide: VoiceMemos, useValue: { keep: async () => 7 } },
      { provide: Microphone, useValue: { record: async () => recording } },
      { provide: OpenModal, useValue: { askBeforeClosing, close } },
      { provide: CustomNavParamService, useValue: { init: () => {}, get: () => param } },
    ],
  });
  const page = TestBed.createComponent(EditRacingNotesPage);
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
  return { page, host, tap, store, stop, close, mayClose };
}

it('stays open with all that was noted when it cannot be stored, and says so', async () => {
  const { host, tap, store, close } = await render();
  vi.spyOn(console, 'error').mockImplementation(() => {});
  await tap('[role=checkbox]');
  store.mockRejectedValueOnce(new Error('disk full'));
  await tap('footer button:last-child');
  expect(host.querySelector('[role=alert]')?.textContent).toContain('racingNotesNotSaved');
  expect(host.querySelector('[role=checkbox]')?.getAttribute('aria-checked')).toBe('true');
  expect(close).not.toHaveBeenCalled();
  await tap('footer button:last-child');
  expect(store.mock.lastCall?.[5]).toMatchObject([{ ColorType: ReminderColorType.Yellow }]);
  expect(close).toHaveBeenCalled();
});

it('stores what was typed in the very moment in which the note was read again', async () => {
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

it('neither closes nor asks while it is being stored', async () => {
  const { tap, store, close, mayClose } = await render();
  const ask = vi.spyOn(TestBed.inject(AlertController), 'create');
  await tap('[role=checkbox]');
  let stored = () => {};
  store.mockReturnValueOnce(new Promise((resolve) => (stored = resolve)));
  void tap('footer button:last-child');
  await vi.waitFor(() => expect(store).toHaveBeenCalled());
  expect(await mayClose()).toBe(false);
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
  stop.mockRejectedValueOnce(new Error('no sound'));
  await tap('recorder button');
  await tap('footer button:last-child');
  await vi.waitFor(() => expect(host.querySelector('recorder')?.textContent).toContain('memoNotRecorded'));
  expect(close).not.toHaveBeenCalled();
  await tap('recorder button');
  await tap('footer button:last-child');
  await vi.waitFor(() => expect(close).toHaveBeenCalled());
  expect(store.mock.calls).toMatchObject([{ 4: { Recording: 7 } }]);
});
