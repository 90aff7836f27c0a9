/*
 * Checks getTipsterWords against the sample database with articles that the test writes itself.
 * wordsAfter replaces the tipster's articles and hands the query to pretend together with them, so
 * an expectation depends on the race numbers passed in. The language is shared state that the test
 * changes halfway, which is why afterAll sets it back.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { Constants } from '#app/util/constants';
import { openSampleDb, pretend, type SampleDb, valueOf } from '#app/providers/data/testing/sample-db';
import { getTipsterWords } from './tipster-words';

const TIPSTER = 7;

let db: SampleDb;
let firstRace: number;
beforeAll(async () => {
  db = await openSampleDb();
  // The last ten IDs count as one meeting. With a maximum of 100 this gives 91, and race 4 is 91 +
  // 4 - 1 = 94.
  firstRace = await valueOf(db, 'SELECT MAX(ID) - 9 FROM Race');
});
afterAll(() => {
  Constants.setLanguage('ZH_TW');
  return db.dispose();
});

/** What the tipster has on the first race after writing of some of the meeting's ten. */
function wordsAfter(raceNums: readonly number[]) {
  const rows = raceNums.map(
    (num) => `(${firstRace + num - 1}, ${TIPSTER}, '第${num}場評', '第${num}场评', '石硤尾李', '全日')`,
  );
  // Rows go in twice but one copy gets the film, so the query has to merge them by race.
  const articles = [
    `DELETE FROM RacePredictionArticleText WHERE Tipster = ${TIPSTER}`,
    `INSERT INTO RacePredictionArticleText (RaceID, Tipster, Text, Text_ZH_CN, TipsterName, DayText)
      VALUES ${[...rows, ...rows].join(', ')}`,
    // One of the rows that there are on a race.
    `UPDATE RacePredictionArticleText SET VideoUrl = 'film.mp4', VideoLength = 61
      WHERE rowid = (SELECT MIN(rowid) FROM RacePredictionArticleText
        WHERE Tipster = ${TIPSTER} AND RaceID = ${firstRace + 3})`,
  ];
  return pretend(db, articles, (tx) => getTipsterWords(tx, TIPSTER, firstRace));
}

it('gives the words in the script of the user, with the races that have some and the films of the day', async () => {
  expect(await wordsAfter([1, 4, 10])).toMatchObject({
    text: '第1場評',
    raceNums: [1, 4, 10],
    isWholeDay: false,
    films: [{ RaceID: firstRace + 3, RaceNum: 4, VideoUrl: 'film.mp4', VideoLength: 61 }],
  });
  // The race asked for is race 1, which has no article here: its text is empty, while the names
  // come from race 2.
  expect(await wordsAfter([2, 3])).toMatchObject({
    text: '',
    raceNums: [2, 3],
    tipsterName: '石硤尾李',
    dayText: '全日',
  });
  Constants.setLanguage('ZH_CN');
  expect((await wordsAfter([1])).text).toBe('第1场评');
  expect((await wordsAfter([1, 2, 3, 4, 5, 6, 7, 8, 9, 10])).isWholeDay).toBe(true);
});
