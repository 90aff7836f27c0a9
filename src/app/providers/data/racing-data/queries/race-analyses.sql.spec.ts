/*
 * Checks the tips of one race from stored articles to the finished list: one item for a tipster,
 * the user's order, hidden tipsters left out, and null for an unknown race.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { Constants } from '#app/util/constants';
import { openSampleDb, pretend, type SampleDb, valueOf } from '#app/providers/data/testing/sample-db';
import { getRaceAnalyses } from './race-analyses';

let db: SampleDb;
let firstRace: number;
beforeAll(async () => {
  db = await openSampleDb();
  // The last ten ids are taken to be one meeting, so this is race 1 of ten.
  firstRace = await valueOf(db, 'SELECT MAX(ID) - 9 FROM Race');
});
// The language is kept in `Constants` and not in the database, so `pretend` does not put it back.
afterAll(() => {
  Constants.setLanguage('ZH_TW');
  return db.dispose();
});

it("lists each tipster of a race once, in the user's order and without those they hide", async () => {
  // Tipster 7 comes twice to show that repeated rows give one item, and tipster 9 has no words,
  // which must become an empty text. By `TipsterOrder` 9 would precede 7, but the user's
  // preference puts 7 first.
  const articles = [
    `DELETE FROM RacePredictionArticleText WHERE RaceID = ${firstRace}`,
    `INSERT INTO RacePredictionArticleText
      (RaceID, Tipster, TipsterName, TipsterName_EN, Text, Top, Horse1, Horse2, TipsterOrder)
      VALUES (${firstRace}, 7, '甲', 'Ah Kap', '心水', 1, 4, 2, 2), (${firstRace}, 7, '甲', 'Ah Kap', '心水', 1, 4, 2, 2),
        (${firstRace}, 9, '乙', 'Ah Yuet', NULL, 0, 5, NULL, 1), (${firstRace}, 11, '丙', 'Ah Bing', '冷門', 0, 5, NULL, 0)`,
    `INSERT INTO TipsterPreference (Tipster, TipsterType, Seq) VALUES (7, 1, 0), (11, 2, 0)`,
  ];
  Constants.setLanguage('EN');
  const race = (await pretend(db, articles, (tx) => getRaceAnalyses(tx, firstRace)))!;
  expect(race).toMatchObject({ raceId: firstRace, raceNum: 1, raceCount: 10, programmeVideos: 15 });
  expect(race.RaceTitle).not.toBe('');
  expect(race.hasHiddenTips).toBe(true);
  expect(race.alProAnalysisRace).toMatchObject([
    { tipsterName: 'Ah Kap', keyRace: 1, raceDesc: '心水', horses: [{ HorseNum: 4 }, { HorseNum: 2 }] },
    { tipsterName: 'Ah Yuet', keyRace: 0, raceDesc: '', horses: [{ HorseNum: 5 }] },
  ]);
  expect(await getRaceAnalyses(db, -5)).toBeNull();
});
