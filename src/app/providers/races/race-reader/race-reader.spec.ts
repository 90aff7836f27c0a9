/*
 * Runs RaceReader against a fake database that records its reads, to check what is read ahead,
 * that it is handed out once, and what follows a wrong guess or a failure. The clock stands at
 * 11:30, between the races at 11:00 and 12:00, so race 2 is next. Storage is emptied before each
 * test because the reader takes its guess from the meeting remembered there.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { DbAtStart } from '#app/providers/data/db-at-start';
import { Util } from '#app/util/util';
import { RaceReader } from './race-reader';

const db = {
  getLastRaceDate: vi.fn(async () => '2026-03-01'),
  // Another day than 2026-03-01 gets the ids 11 and 12, so an id tells which meeting it belongs
  // to.
  getRaceNum: async (day: string) =>
    [1, 2].map((num) => ({
      RaceID: day === '2026-03-01' ? num : 10 + num,
      RaceDateTime: `${day} 1${num}:00:00`,
    })),
  getRacesInfo: async () => [],
  getRaceCard: vi.fn(async (RaceID: number) => ({ RaceID })),
  getScratchedRaceCard: async () => null,
};
let reader: RaceReader;

beforeEach(() => {
  vi.clearAllMocks();
  localStorage.clear();
  Util.setRaceNow('2026-03-01 11:30:00');
  const providers = [provideTranslateService(), { provide: DbAtStart, useValue: db }];
  reader = TestBed.configureTestingModule({ providers }).inject(RaceReader);
});
afterEach(() => Util.setRaceNow());

const readings = () => [db.getLastRaceDate.mock.calls.length, db.getRaceCard.mock.calls.flat()];

it('gives the page what was read ahead, and reads anew from then on', async () => {
  reader.begin();
  await reader.meeting();
  expect(await reader.race(2)).toEqual([{ RaceID: 2 }, null]);
  expect(readings()).toEqual([1, [2]]);
  await reader.meeting();
  await reader.race(2);
  // What was read ahead is used up, so the date and race 2 are each read a second time.
  expect(readings()).toEqual([2, [2, 2]]);
});

it('reads another race than the one ahead', async () => {
  reader.begin();
  await reader.meeting();
  expect(await reader.race(1)).toEqual([{ RaceID: 1 }, null]);
});

it('gives the meeting when its race cannot be read, and the failure with the race', async () => {
  db.getRaceCard.mockRejectedValueOnce(new Error('disk'));
  reader.begin();
  expect(await reader.meeting()).toMatchObject({ raceDate: '2026-03-01' });
  await expect(reader.race(2)).rejects.toThrow('disk');
  // The failed reading was dropped as it was handed out, so the same race can be tried again.
  expect(await reader.race(2)).toEqual([{ RaceID: 2 }, null]);
});

it('asks for the race that is most likely next before there is word of the meeting, and drops it for a newer one', async () => {
  // Leaves a meeting in storage, without which begin() would have nothing to guess from.
  await reader.meeting();
  vi.clearAllMocks();
  let tell!: (day: string) => void;
  // Holds the date back, so that a read of race 2 can only come from the guess.
  db.getLastRaceDate.mockReturnValueOnce(new Promise((resolve) => (tell = resolve)));
  reader.begin();
  await vi.waitFor(() => expect(db.getRaceCard).toHaveBeenCalledWith(2));
  tell('2026-03-08');
  expect((await reader.meeting()).races.map((race) => race.RaceID)).toEqual([11, 12]);
  expect(await reader.race(11)).toEqual([{ RaceID: 11 }, null]);
});

it('reads no race of a meeting that has none', async () => {
  vi.spyOn(db, 'getRaceNum').mockResolvedValueOnce([]);
  reader.begin();
  expect((await reader.meeting()).races).toEqual([]);
  expect(db.getRaceCard).not.toHaveBeenCalled();
});
