/*
 * Marks horses through `HorseMarksProvider` while a fake store answers late, so that taps,
 * failures and reads overlap. A row is checked right after a tap, before any timer has run.
 * Running the timers then lets the stores and uploads finish, and the row, the stored mark and the
 * uploads have to agree.
 */
import { TestBed } from '@angular/core/testing';
import { ToastController } from '#app/providers/base/dialogs/dialogs';
import { provideTranslateService } from '@ngx-translate/core';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { FavColor, HORSE_FAV_TYPE } from '#app/util/enums/index';
import { DbProvider } from '#app/providers/data/db';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { type HorsePreference } from '#app/providers/data/user-data/queries/horse-preferences';
import { HorseMarksProvider, type MarkedHorse } from './horse-marks';

const { Yellow, Pink, Purple } = FavColor;
const { FAV, NORMAL, HIDE } = HORSE_FAV_TYPE;

type StoredMark = Pick<HorsePreference, 'HorseID' | 'Type' | 'Color'>;

/** A store that takes a while, the first time longest, and fails for one colour. */
class FakeDb {
  readonly rows = new Map<number, StoredMark>();
  private delay = 50;

  async storeHorsePreferences(horses: MarkedHorse[], Type: HORSE_FAV_TYPE, Color: number): Promise<void> {
    // Halves before each wait: 25 ms, then 12.5, then 6.25. Stores that ran side by side would
    // finish in reverse, and the first tap would overwrite the last.
    await new Promise((resolve) => setTimeout(resolve, (this.delay /= 2)));
    // Fails after the wait but before any row is written, so the former mark is still stored.
    if (Color === Purple) throw new Error('disk full');
    for (const { HorseID } of horses) this.rows.set(HorseID, { HorseID, Type, Color });
  }
  getEntryHorsePreferences = async () => [...this.rows.values()];
  /** What the server gets to see. */
  readonly sent: Partial<StoredMark>[] = [];
  readonly tags: string[] = [];
  updateClientDb2Server = async (tag: string) => {
    // Takes horse 7's mark as it is stored at this moment, which shows whether an upload ran ahead
    // of its store.
    this.sent.push({ ...this.rows.get(7) });
    this.tags.push(tag);
  };
}

let db: FakeDb;
let marks: HorseMarksProvider;
const toast = vi.fn(async () => ({ present: async () => {} }));
const heard = vi.fn();
const horse = (): MarkedHorse => ({ RaceID: 1, HorseID: 7, FavType: NORMAL, favColor: -1 });

beforeEach(() => {
  vi.useFakeTimers();
  // The two mocks are shared by all tests; their counts would otherwise add up.
  vi.clearAllMocks();
  db = new FakeDb();
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: DbProvider, useValue: db },
      { provide: ToastController, useValue: { create: toast } },
    ],
  });
  marks = TestBed.inject(HorseMarksProvider);
  TestBed.inject(TempCustomEventService).subscribe('dataChanged:horse', heard);
});
afterEach(() => void vi.useRealTimers());

it('steps through the colours, past the one that is never given, stores the last tap last and tells once', async () => {
  const row = horse();
  const seen: unknown[] = [];
  for (let tap = 0; tap < 6; tap++) {
    void marks.nextColor(row).catch(() => {});
    seen.push(row.favColor);
  }
  // Six taps from -1, with no timer run between them: 3 is left out. The seventh goes from 6 round
  // to Yellow.
  expect(seen).toEqual([0, 1, 2, 4, 5, 6]);
  void marks.nextColor(row);
  await vi.runAllTimersAsync();
  expect(row).toMatchObject({ FavType: FAV, Type: FAV, favColor: Yellow, Color: Yellow });
  expect(db.rows.get(7)).toMatchObject({ Type: FAV, Color: Yellow });
  expect(db.sent.at(-1)).toMatchObject({ Color: Yellow });
  expect(heard).toHaveBeenCalledTimes(1);
});

it('puts back what is stored and says so when the store fails', async () => {
  const row = horse();
  void marks.set([row], FAV, Pink);
  // The expectation is attached before the timers run; otherwise the rejection would come while
  // nobody handles it.
  const failing = expect(marks.set([row], FAV, Purple)).rejects.toThrow('disk full');
  expect(row.favColor).toBe(Purple);
  await vi.runAllTimersAsync();
  await failing;
  // Back to Pink, which the first call stored, and not to the -1 that the row began with.
  expect(row).toMatchObject({ FavType: FAV, favColor: Pink });
  expect(toast).toHaveBeenCalledTimes(1);
});

it('takes a favourite back to normal before it hides the horse', async () => {
  const row = { ...horse(), FavType: FAV, favColor: Pink };
  const hide = () => marks.hide(row, ['unmark', 'hide']);
  // Reads the row without waiting for the store. The third tap finds the horse hidden and leaves
  // it so; `nextColor` then only unhides it, without giving a colour.
  const seen = [hide, hide, hide, () => marks.nextColor(row, 'unhide')].map((tap) => {
    void tap();
    return row.FavType;
  });
  expect(seen).toEqual([NORMAL, HIDE, HIDE, NORMAL]);
  await vi.runAllTimersAsync();
  // The log tells who asked for each upload.
  expect(db.tags).toEqual(['unmark', 'hide', 'hide', 'unhide']);
  expect(db.rows.get(7)).toMatchObject({ Type: NORMAL, Color: -1 });
});

// One read starts before the mark, one while it is being stored, one afterwards. The first two may
// have missed it, so their rows get HIDE; the last keeps what it read.
it('puts a mark onto rows that were read before it reached the file, and on no others', async () => {
  const finishEarly = marks.startReading();
  void marks.set([horse()], HIDE, -1);
  const finishMeanwhile = marks.startReading();
  await vi.runAllTimersAsync();
  const finishLate = marks.startReading();
  const typeAfter = (finish: (horses: MarkedHorse[]) => void) => {
    const row = horse();
    finish([row, { ...row, HorseID: 8 }]);
    return row.FavType;
  };
  expect([finishEarly, finishMeanwhile, finishLate].map(typeAfter)).toEqual([HIDE, HIDE, NORMAL]);
});
