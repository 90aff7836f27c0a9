/*
 * Runs the query for turf records by going on a few made-up races and runs, and compares one line
 * of text for each row it finds. The rows of RACE are put in through pretend, and both forms of
 * the query read them there. The expected lines fix the bounds of the two turf ranges and the cut
 * at the start of the race.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { openSampleDb, pretend, type SampleDb } from '#app/providers/data/testing/sample-db';
import { getRaceHorseTrackConditionResult } from './going-records';

let db: SampleDb;
beforeAll(async () => void (db = await openSampleDb()));
afterAll(() => db.dispose());

/** Horse 1 has run on good (2), yielding (4) and all-weather (10) here; both have run abroad. */
const RACE = [
  `INSERT INTO Race (ID, RaceNum, RaceDateTime, TrackCondition) VALUES
    (-9, 4, '2026-01-14 20:00:00', 2), (-1, 1, '2025-12-01 20:00:00', 2), (-2, 1, '2025-11-01 20:00:00', 0),
    (-3, 1, '2025-10-01 20:00:00', 4), (-4, 1, '2025-09-10 20:00:00', 10), (-5, 5, '2026-01-14 20:30:00', 2)`,
  'INSERT INTO Horse (ID) VALUES (-1), (-2)',
  `INSERT INTO RaceHorse (ID, RaceID, HorseID, HorseNum, FinishPlace) VALUES
    (-90, -9, -1, 1, NULL), (-91, -9, -2, -2, NULL),
    (-10, -1, -1, 1, 1), (-20, -2, -1, 1, 9), (-30, -3, -1, 1, 2), (-40, -4, -1, 1, 1), (-50, -5, -1, 1, 1)`,
  "INSERT INTO Message (ID, EN) VALUES (-1, 'G'), (-2, 'GS')",
  `INSERT INTO HorseOverseasDetail (ID, HorseID, RaceDateTime, TrackConditionMsgID, FinishPlace) VALUES
    (-1, -1, '2024-05-01 15:00:00', -1, 3), (-2, -2, '2024-05-01 15:00:00', -2, 1),
    (-3, -2, '2026-02-01 15:00:00', -2, 1)`,
];

// Race -5 is on the same day but starts at 20:30, after race -9 at 20:00, so its win does not
// count. The win on going 10 is in neither range, and going 2 counts only in the first.
it.each([
  [
    'from firm to good',
    0,
    ['1: 1/1 local on 2, won 100%', '1: 0/1 local on 0, won 0%', '1: 0/1 overseas on 2, won 0%'],
  ],
  ['from good to yielding on', 1, ['1: 0/1 local on 4, won 0%', 'R2: 1/1 overseas on 3, won 100%']],
] as const)(
  'counts the runs on turf %s before the race, here and abroad',
  async (_, isYielding, expected) => {
    const [rows, ofOne] = await pretend(db, RACE, async (sql) => [
      await getRaceHorseTrackConditionResult(sql, -9, isYielding),
      await getRaceHorseTrackConditionResult(sql, -9, isYielding, -1),
    ]);
    const texts = rows!.map(
      (row) =>
        `${row.DisplayHorseNum}: ${row.FirstPosCount}/${row.RaceCount} ${row.Location} on ${row.TrackCondition}, won ${row.WinPercentage}%`,
    );
    // Sorted on both sides, since the query ends without an ORDER BY.
    expect(texts.sort()).toEqual([...expected].sort());
    // Asking for one horse must give the same rows, rates included, as picking it from all
    // runners.
    expect(ofOne).toEqual(rows!.filter(({ HorseID }) => HorseID === -1));
  },
);
