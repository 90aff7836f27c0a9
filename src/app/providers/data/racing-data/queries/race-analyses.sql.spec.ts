import { afterAll, beforeAll, expect, it } from 'vitest';
import { Constants } from '#app/util/constants';
import { openSampleDb, pretend, type SampleDb, valueOf } from '#app/providers/data/testing/sample-db';
import { getRaceAnalyses } from './race-analyses';

let db: SampleDb;
let firstRace: number;
beforeAll(async () => {
  db = await openSampleDb();
  firstRace = await valueOf(db, 'SELECT MAX(ID) - 9 FROM Race');
});
afterAll(() => {
  Constants.setLanguage('ZH_TW');
  return db.dispose();
});

it("lists the tipsters' articles of one race in their order, in the user's language", async () => {
  const articles = [
    `DELETE FROM RacePredictionArticleText WHERE RaceID = ${firstRace}`,
    `INSERT INTO RacePredictionArticleText
      (RaceID, Tipster, TipsterName, TipsterName_EN, Text, Top, VideoUrl, VideoLength, TipsterOrder)
      VALUES (${firstRace}, 7, '甲', 'Ah Kap', '心水', 1, 'https://films.example/7', 95, 2),
        (${firstRace}, 9, '乙', 'Ah Yuet', '冷門', 0, NULL, NULL, 1)`,
  ];
  Constants.setLanguage('EN');
  const list = (await pretend(db, articles, (tx) => getRaceAnalyses(tx, firstRace)))!;
  expect(list).toMatchObject({ raceId: firstRace, raceNum: 1, hasArticle: true, hasRaceUrl: true });
  expect(list.RaceTitle).not.toBe('');
  expect(list.alProAnalysisRace).toMatchObject([
    { tipster: 9, name: 'Ah Yuet', isHot: false, raceUrl: '', raceVideoLength: '' },
    { tipster: 7, name: 'Ah Kap', isHot: true, raceDesc: '心水', raceVideoLength: '1:35' },
  ]);
  expect(await getRaceAnalyses(db, -5)).toBeNull();
});
