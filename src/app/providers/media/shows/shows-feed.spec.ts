/*
 * Drives the feed with a stubbed `fetch` and a set race clock, while the real storage and
 * `KeptShows` hold the results. The tests cover how long a fetch counts as fresh, that a
 * half-failed fetch changes nothing, and that the web page and the lists share one record without
 * overwriting each other.
 */
import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { Constants } from '#app/util/constants';
import { Util } from '#app/util/util';
import { KeptShows } from './kept-shows';
import { ShowsFeed } from './shows-feed';

/** By the end of its address. */
let answers: Record<string, unknown>;
let feed: ShowsFeed;

beforeEach(() => {
  Util.setRaceNow('2026-01-14 20:00:00');
  answers = {
    episodes: [{ tid: 7, title: 'The gate', body: '' }],
    programmes: [{ tid: '7', name: 'Gates' }],
  };
  // The last segment of the address picks the answer. One without an entry gets status 500, which
  // `fetchFromSite` turns into a rejection.
  vi.stubGlobal('fetch', async (address: string) => {
    const answer = answers[address.split('/').at(-1)!];
    return answer ? Response.json(answer) : new Response('', { status: 500 });
  });
  feed = TestBed.inject(ShowsFeed);
  // Each test starts without a record, so `isFresh` is false until the first fetch.
  TestBed.inject(CustomStorageProvider).remove(Constants.STORAGE_KEY_CACHED_BROADCAST_CONTENT);
});
afterEach(() => {
  vi.unstubAllGlobals();
  Util.setRaceNow();
});

it('asks again after half an hour', async () => {
  expect(feed.isFresh).toBe(false);
  await feed.fetch();
  Util.setRaceNow('2026-01-14 20:30:00');
  expect(feed.isFresh).toBe(true);
  // Thirty minutes to the second still count as fresh; one second more does not.
  Util.setRaceNow('2026-01-14 20:30:01');
  expect(feed.isFresh).toBe(false);
});

it.each([
  ['no answer', undefined],
  ['no list', { error: 'busy' }],
])('keeps both lists when one of them gets %s', async (_, answer) => {
  const { episodes } = await feed.fetch();
  // The episodes succeed with an empty list while the programmes fail, by status or by not being
  // an array. The rejection comes before `keep`, so the old episodes and the 20:00 timestamp both
  // stay.
  answers = { episodes: [], programmes: answer };
  Util.setRaceNow('2026-01-14 21:00:00');
  await expect(feed.fetch()).rejects.toThrow();
  expect(feed.kept).toMatchObject({ episodes, lastRequestedTimestamp: '2026-01-14 20:00:00' });
});

it('leaves the web page on the device, and takes what it does not know for nothing', async () => {
  const kept = TestBed.inject(KeptShows);
  kept.keep({ page: 'H4sI', address: 'https://racing.example/' });
  // A record with only the page lacks the two lists, which reads as no programmes at all.
  expect(kept.programmes).toBeNull();
  await feed.fetch();
  expect(kept.page?.page).toBe('H4sI');
  // A bare string in place of the record is read as an empty one, so both getters give null
  // instead of throwing.
  TestBed.inject(CustomStorageProvider).set(Constants.STORAGE_KEY_CACHED_BROADCAST_CONTENT, 'H4sI');
  expect([kept.page, kept.programmes]).toEqual([null, null]);
});
