/*
 * Drives the fetching of speed maps over an in-memory folder, a fake network that can be switched
 * off and a clock that the tests move. What is checked is which files remain and how many fetches
 * were tried.
 */
import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Files } from '#app/platform/storage/files';
import { Downloads } from '#app/platform/transfer/downloads';
import { DbProvider } from '#app/providers/data/db';
import { SpeedMaps } from './speed-maps';

const DAY = '2026-01-14';
const MINUTE = 60_000;

let kept: Map<string, Blob>;
let fetched: string[];
let isOnline: boolean;
let maps: SpeedMaps;
beforeEach(() => {
  // Only the date is faked; real timers keep running, so nothing that waits for one gets stuck.
  vi.useFakeTimers({ toFake: ['Date'] });
  localStorage.clear();
  // A map of a race that is not among the day's 41 and 43, so the first download must remove it.
  kept = new Map([['speed-maps/R7.png', new Blob(['of last week'])]]);
  fetched = [];
  isOnline = true;
  const files = {
    list: async () => [...kept.keys()],
    read: async (path: string) => kept.get(path),
    remove: async (path: string) => kept.delete(path),
    write: async (path: string, map: Blob) => kept.set(path, map),
  };
  const read = async (address: string) => {
    // Noted before the failure, so attempts without a network count too.
    fetched.push(address);
    if (!isOnline) throw new Error('no network');
    return new Blob([address]);
  };
  const getSpeedMapsOfDay = async () => [41, 43].map((raceId) => ({ raceId, imgUrl: `/maps/${raceId}.png` }));
  TestBed.configureTestingModule({
    providers: [
      { provide: DbProvider, useValue: { getSpeedMapsOfDay } },
      { provide: Downloads, useValue: { read } },
      { provide: Files, useValue: files },
    ],
  });
  maps = TestBed.inject(SpeedMaps);
});
afterEach(() => vi.useRealTimers());

it("fetches a day's maps at most every twenty minutes, and lets those of other days go", async () => {
  await maps.downloadDateSpeedMap(DAY);
  expect([...kept.keys()]).toEqual(['speed-maps/R41.png', 'speed-maps/R43.png']);
  vi.setSystemTime(Date.now() + 19 * MINUTE);
  await maps.downloadDateSpeedMap(DAY);
  expect(fetched).toHaveLength(2);
  // Now 21 minutes after the first download. The refused call at 19 minutes did not restart the
  // interval, or this one would be refused as well.
  vi.setSystemTime(Date.now() + 2 * MINUTE);
  await maps.downloadDateSpeedMap(DAY);
  expect(fetched).toHaveLength(4);
});

it('keeps what it has when there is no network', async () => {
  await maps.downloadDateSpeedMap(DAY);
  isOnline = false;
  // Past the twenty minutes, so the next call really tries the network instead of returning early.
  vi.setSystemTime(Date.now() + 21 * MINUTE);
  await maps.downloadDateSpeedMap(DAY);
  // Fetching one map passes the failure on, whereas fetching the day's swallows it.
  await expect(maps.downloadRaceSpeedMap({ raceId: 41, imgUrl: '/maps/41.png' })).rejects.toThrow();
  expect(await maps.getKept(41)).toBeDefined();
});
