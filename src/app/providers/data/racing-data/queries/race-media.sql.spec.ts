/*
 * Checks the addresses of replays and photos, which are built from a record alone, and then the
 * lookups that need a database. For the latter, pretend swaps the sample's races for two known
 * ones.
 */
import { afterAll, afterEach, beforeAll, expect, it } from 'vitest';
import { Constants } from '#app/util/constants';
import { setLanguage } from '#app/util/constants/run-time-values';
import { openSampleDb, pretend, type SampleDb } from '#app/providers/data/testing/sample-db';
import * as media from './race-media';

let db: SampleDb;
beforeAll(async () => void (db = await openSampleDb()));
afterAll(() => db.dispose());
// The language is shared state and part of most replay addresses, so the EN set below must not
// reach the next test.
afterEach(() => setLanguage('ZH_TW'));

/**
 * The number is text on purpose: both address builders convert it, and replay paths pad it to 03.
 */
const record = { RaceDateTime: '2026-01-08 19:15:00', RaceNum: '3' };

// Kinds match by exact case, so "Patrol" falls through to the full replay. The pass-through
// address carries no language.
it.each([
  [undefined, Constants.VIDEO_URL_DOMAIN_REPLAY_FULL, '2026/20260108/03/eng/replay-full_20260108_03_eng'],
  ['Patrol', Constants.VIDEO_URL_DOMAIN_REPLAY_FULL, '2026/20260108/03/eng/replay-full_20260108_03_eng'],
  ['patrol', Constants.VIDEO_URL_DOMAIN_REPLAY_PATROL, '2026/20260108/03/eng/replay-patrol_20260108_03_eng'],
  [
    'leading',
    Constants.VIDEO_URL_DOMAIN_REPLAY_LEADING,
    '2026/20260108/03/eng/replay-leading_20260108_03_eng',
  ],
  ['drone', Constants.VIDEO_URL_DOMAIN_REPLAY_DRONE, '2026/20260108/03/eng/replay-drone_20260108_03_eng'],
  ['pass-through', Constants.VIDEO_URL_DOMAIN_PASSTHROUGH, '2026/20260108/03/passthrough_20260108_03'],
])('finds the replay of kind %s', (kind, base, path) => {
  setLanguage('EN');
  expect(media.getVideoUrl(record, kind)).toBe(base + path + Constants.VIDEO_QUALITY_EXTENSION);
});

it('takes the stored photo, else the one that follows from day and number', () => {
  expect(media.getImageUrl({ ...record, RunningPosPhoto: '/a.jpg' })).toBe('/a.jpg');
  const address = `${Constants.IMAGE_URL_DOMAIN_RACERESULT}20260108R3_L.jpg`;
  // An empty stored photo counts as none. In this address the race number stays unpadded: R3.
  expect(media.getImageUrl({ ...record, RunningPosPhoto: '' })).toBe(address);
  expect(media.getImageUrl(null)).toBe('');
});

it('offers a replay when the next race has started, the last one half an hour after its own start', async () => {
  const races = [
    'DELETE FROM Race',
    "INSERT INTO Race (ID, RaceDateTime, FinishPhoto) VALUES (1, '2026-01-08 13:30:00', 'a,b')",
    "INSERT INTO Race (ID, RaceDateTime) VALUES (2, '2026-01-08 14:00:00')",
  ];
  // The next race is the one with the following ID. Race 1 waits for 14:00:00 to pass; race 2 has
  // no successor and waits for 14:00 plus 30 minutes. The exact second is still too early, and
  // race 3, which has no row, is never available.
  await pretend(db, races, async (tx) => {
    const at = (time: string, raceId: number) => media.isRaceVideoAvailable(tx, `2026-01-08 ${time}`, raceId);
    expect([await at('14:00:00', 1), await at('14:00:01', 1)]).toEqual([false, true]);
    expect([await at('14:30:00', 2), await at('14:30:01', 2)]).toEqual([false, true]);
    expect(await at('23:00:00', 3)).toBe(false);
    const photos = await Promise.all([1, 2, 3].map((id) => media.getRaceFinishPhoto(tx, id)));
    expect(photos).toEqual(['a,b', null, null]);
    const running = await media.getAllRacesRunningPhotos(tx, '2026-01-08');
    expect(running.map((race) => race['ID'])).toEqual([2, 1]);
  });
});
