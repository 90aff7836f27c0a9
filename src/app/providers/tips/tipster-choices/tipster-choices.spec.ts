/*
 * Taps on a tipster are played against a slow store under fake timers. The tests compare three
 * things: the record on screen, which changes at once; the stored value, which follows in order;
 * and what is announced or reported afterwards.
 */
import { TestBed } from '@angular/core/testing';
import { ToastController } from '#app/providers/base/dialogs/dialogs';
import { provideTranslateService } from '@ngx-translate/core';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { TIPSTER_FAV_TYPE } from '#app/util/enums/tips';
import { DbProvider } from '#app/providers/data/db';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { type ChosenTipster, TipsterChoices } from './tipster-choices';

const { FAV, NORMAL, HIDE } = TIPSTER_FAV_TYPE;

/** A store that takes longest the first time, and is full when it is to hide somebody. */
class FakeDb {
  stored: TIPSTER_FAV_TYPE = NORMAL;
  isFull = false;
  private delay = 80;

  async storeTipsterPreference(_: number, type: TIPSTER_FAV_TYPE): Promise<void> {
    // Halved before each use: 40 ms, then 20, 10, 5 and 2.5. Writes started side by side would end
    // in reverse order, so the last tap wins only if they are queued.
    await new Promise((resolve) => setTimeout(resolve, (this.delay /= 2)));
    if (this.isFull && type === HIDE) throw new Error('disk full');
    this.stored = type;
  }
  getTipsterPreference = async () => this.stored;
}

let db: FakeDb;
let choices: TipsterChoices;
const toast = vi.fn(async () => ({ present: async () => {} }));
const heard = vi.fn();
const tipster = (favType: TIPSTER_FAV_TYPE): ChosenTipster => ({ tipsterId: 7, favType });

beforeEach(() => {
  vi.useFakeTimers();
  // The two mocks are shared by all tests, so calls counted in one must not reach the next.
  vi.clearAllMocks();
  db = new FakeDb();
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: DbProvider, useValue: db },
      { provide: ToastController, useValue: { create: toast } },
    ],
  });
  choices = TestBed.inject(TipsterChoices);
  TestBed.inject(TempCustomEventService).subscribe('dataChanged:tipster', heard);
});
afterEach(() => void vi.useRealTimers());

it.each([
  [FAV, NORMAL, HIDE],
  [NORMAL, FAV, HIDE],
  [HIDE, FAV, NORMAL],
])('from %i, following leads to %i and hiding to %i', (favType, afterFav, afterHide) => {
  // Two records, because each toggle changes its own at once and the second must start from the
  // same state.
  const [followed, hidden] = [tipster(favType), tipster(favType)];
  void choices.toggleFav(followed);
  void choices.toggleHide(hidden);
  expect([followed.favType, hidden.favType]).toEqual([afterFav, afterHide]);
});

it('ends quick taps in what one sees, and tells of them once', async () => {
  const row = tipster(NORMAL);
  const taps = ['toggleFav', 'toggleHide', 'toggleHide', 'toggleFav', 'toggleFav'] as const;
  // Nothing is awaited between taps. The row goes from NORMAL to FAV, HIDE, NORMAL, FAV and back
  // to NORMAL.
  for (const tap of taps) void choices[tap](row);
  // Asked while all five writes are pending, so it must wait for the last one.
  const read = choices.read(7);
  await vi.runAllTimersAsync();
  expect([row.favType, db.stored, await read]).toEqual([NORMAL, NORMAL, NORMAL]);
  // The writes end within 78 ms, and each restarts the 400 ms delay of the announcement, so only
  // the last is heard.
  expect(heard).toHaveBeenCalledTimes(1);
});

it('goes back to what is stored when the device is full, and says so', async () => {
  const row = tipster(NORMAL);
  db.isFull = true;
  vi.spyOn(console, 'error').mockImplementation(() => {});
  void choices.toggleFav(row);
  void choices.toggleHide(row);
  expect(row.favType).toBe(HIDE);
  await vi.runAllTimersAsync();
  // FAV was stored before HIDE failed, so the row returns to FAV and not to the NORMAL it began
  // with.
  expect(row.favType).toBe(FAV);
  expect(toast).toHaveBeenCalledTimes(1);
});
