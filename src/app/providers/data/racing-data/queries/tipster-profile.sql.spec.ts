/*
 * Spreads a tipster's name, description, day text and film over several rows of two races and
 * expects one profile made of them. A second tipster with a film in the same race must not get
 * mixed in.
 */
import { expect, it } from 'vitest';
import { openSampleDb, pretend, valueOf } from '#app/providers/data/testing/sample-db';
import { getTipsterProfile } from './tipster-profile';

it("finds a tipster's texts and films in whichever of the day's rows they stand", async () => {
  const db = await openSampleDb();
  const race = await valueOf<number>(db, 'SELECT MAX(ID) FROM Race');
  const day = await valueOf<string>(db, 'SELECT DATE(MAX(RaceDateTime)) FROM Race');
  const columns = 'RaceID, Tipster, TipsterName, Description, DayText, VideoUrl, VideoLength';
  const rows = [
    `(${race - 1}, 7, '阿廣', NULL, 'null', NULL, NULL)`,
    `(${race}, 7, '阿廣', '夜賽', NULL, NULL, NULL), (${race}, 7, '阿廣', '夜賽', '快地', '/a.mp4', 95)`,
    `(${race}, 8, '別人', '', '', '/b.mp4', 1)`,
  ].map((values) => `INSERT INTO RacePredictionArticleText (${columns}) VALUES ${values}`);
  await pretend(db, ['DELETE FROM RacePredictionArticleText', ...rows], async (tx) => {
    // The first race has no description and only the word 'null' as day text, so both come from
    // the second. The length 95 belongs to the row that names the film.
    expect(await getTipsterProfile(tx, 7, day)).toEqual({
      name: '阿廣',
      description: '夜賽',
      dayText: '快地',
      films: [{ RaceID: race, RaceNum: 10, VideoUrl: '/a.mp4', VideoLength: 95 }],
    });
    expect(await getTipsterProfile(tx, 9, day)).toBeNull();
  });
  db.dispose();
});
