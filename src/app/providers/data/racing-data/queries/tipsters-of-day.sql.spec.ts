/*
 * Checks the order and the grouping of getTipstersOfDay on the last race day of the sample. The
 * articles are deleted and written anew inside pretend, so the expected list follows from the
 * inserted rows and the two preferences alone.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { openSampleDb, pretend, type SampleDb, valueOf } from '#app/providers/data/testing/sample-db';
import { getTipstersOfDay } from './tipsters-of-day';

let db: SampleDb;
let day: string;
beforeAll(async () => {
  db = await openSampleDb();
  day = await valueOf(db, 'SELECT DATE(MAX(RaceDateTime)) FROM Race');
});
afterAll(() => db.dispose());

it('lists favourites first and hidden tipsters last, each with their races and the key races among them', async () => {
  const ofDay = `FROM Race WHERE DATE(RaceDateTime) = '${day}' AND RaceNum`;
  // A race of an earlier day, for tipster 11, who must not turn up in the result.
  const pasts = `(SELECT ID FROM Race WHERE DATE(RaceDateTime) < '${day}' LIMIT 1)`;
  const tipsters = await pretend(
    db,
    [
      'DELETE FROM RacePredictionArticleText',
      // Two rows on each race, one for each pick.
      ...[1, 1].map(
        () => `INSERT INTO RacePredictionArticleText (RaceID, Tipster, TipsterName, Top, Horse1, TipsterOrder)
          SELECT ID, 7, '甲', RaceNum <> 4, 1, 2 ${ofDay} IN (2, 4, 7)`,
      ),
      `INSERT INTO RacePredictionArticleText (RaceID, Tipster, TipsterName, Top, Horse1, TipsterOrder)
        SELECT ID, Tipster, '乙', -1, 1, 1 FROM Race, (SELECT 8 AS Tipster UNION SELECT 9 UNION SELECT 10)
        WHERE DATE(RaceDateTime) = '${day}' AND RaceNum = 1`,
      `INSERT INTO RacePredictionArticleText (RaceID, Tipster, Top) VALUES (${pasts}, 11, 1)`,
      'INSERT INTO TipsterPreference (Tipster, TipsterType, Seq) VALUES (10, 1, 0), (8, 2, 0)',
    ],
    (tx) => getTipstersOfDay(tx, day),
  );
  // Tipster 10 has preference type 1 and leads, 8 has type 2 and ends the list. Between them,
  // without a preference, 9 with order 1 precedes 7 with order 2. Race 4 has Top 0, so it is no
  // key race of 7.
  expect(tipsters.map(({ tipsterId, keyRaces }) => [tipsterId, ...keyRaces])).toEqual([
    [10],
    [9],
    [7, 2, 7],
    [8],
  ]);
  expect(tipsters[2]).toMatchObject({ tipsterName: '甲', raceIds: { length: 3 } });
});
