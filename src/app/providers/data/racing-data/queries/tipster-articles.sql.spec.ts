/*
 * Fills the article table with four rows of two tipsters for the last two races of the sample,
 * then asks each query about them. The rows cover a repeated article, a film on only one of two
 * rows, and a missing key race mark.
 */
import { expect, it } from 'vitest';
import { openSampleDb, pretend, valueOf } from '#app/providers/data/testing/sample-db';
import * as articles from './tipster-articles';

it('tells who wrote about which races, which of them are key races, and what the films are', async () => {
  const db = await openSampleDb();
  const race = await valueOf<number>(db, 'SELECT MAX(ID) FROM Race');
  const day = await valueOf<string>(db, 'SELECT DATE(MAX(RaceDateTime)) FROM Race');
  const rows = [
    // One row for each pick.
    `(${race - 1}, 7, '甲', '快', 1, NULL, NULL), (${race - 1}, 7, '甲', '快', 1, '/a.mp4', 95)`,
    `(${race}, 7, '甲', '慢', 0, NULL, NULL), (${race}, 8, '乙', '穩', NULL, '/b.mp4', NULL)`,
  ].map(
    (values) => `INSERT INTO RacePredictionArticleText
      (RaceID, Tipster, TipsterName, Text, Top, VideoUrl, VideoLength) VALUES ${values}`,
  );
  await pretend(db, ['DELETE FROM RacePredictionArticleText', ...rows], async (tx) => {
    expect(await articles.getTipsterIdByRaceId(tx, race - 1)).toEqual([7]);
    expect((await articles.getTipsterIdByRaceId(tx, [race, race - 1])).sort()).toEqual([7, 8]);
    const keyRaces = await articles.getTipsterKeyRaces(tx, day);
    // The NULL in `Top` of tipster 8 comes out as 0.
    expect(keyRaces.map(({ Tipster, RaceNum, Top }) => [Tipster, RaceNum, Top])).toEqual([
      [7, 9, 1],
      [7, 10, 0],
      [8, 10, 0],
    ]);
    // The row without a film is passed over, since NULL <> '' is not true in SQL.
    expect(await articles.getRacePredictionArticleVideo(tx, race - 1, 7)).toBe('95,/a.mp4');
    // Tipster 8 has a film for this race, which must not be given out as one of tipster 7.
    expect(await articles.getRacePredictionArticleVideo(tx, race, 7)).toBe('');

    const ofDay = await articles.getAllRaceArticleTipsterList(tx, day, 7);
    expect(ofDay.map(({ RaceID, Text }) => [RaceID, Text])).toEqual([
      [race - 1, '快'],
      [race, '慢'],
    ]);
    const some = await articles.getRacePredictionArticleTextInRaceIDs(tx, [race], [7, 8]);
    expect(some.map(({ Text }) => Text).sort()).toEqual(['慢', '穩']);
  });
  db.dispose();
});
