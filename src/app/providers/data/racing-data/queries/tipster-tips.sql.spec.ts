/*
 * Tests how tipsters' rows become picks and in what order the tipsters are listed. Each test
 * empties the article table within `pretend`, inserts its own rows for the first race of the last
 * meeting, and compares the tips with the race card or with a fixed order. The helpers only build
 * SQL text; the database and the race ID are shared and set up once.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { HORSE_FAV_TYPE } from '#app/util/enums/preferences';
import { HorseFinesseGrade } from '#app/util/enums/pros-and-cons';
import { TIPSTER_FAV_TYPE } from '#app/util/enums/tips';
import { openSampleDb, pretend, type SampleDb, valueOf } from '#app/providers/data/testing/sample-db';
import { getRaceCard } from './race-cards';
import * as tips from './tipster-tips';

let db: SampleDb;
let firstRace: number;
beforeAll(async () => {
  db = await openSampleDb();
  // The last meeting of the sample has ten races, so nine back from the last ID is its first.
  firstRace = await valueOf(db, 'SELECT MAX(ID) - 9 FROM Race');
});
afterAll(() => db.dispose());

/** A tipster's row: who, the four numbers, place in the list. */
const article = (tipster: number, horses: string, order: number, film = 'NULL') =>
  `INSERT INTO RacePredictionArticleText (RaceID, Tipster, TipsterName, Horse1, Horse2, Horse3, Horse4, TipsterOrder, VideoUrl)
    VALUES (${firstRace}, ${tipster}, 'T${tipster}', ${horses}, ${order}, ${film})`;
const prefer = (tipster: number, type: TIPSTER_FAV_TYPE, seq: number) =>
  `INSERT INTO TipsterPreference VALUES (${tipster}, ${type}, ${seq})`;
const NOBODY = 'DELETE FROM RacePredictionArticleText';

it("gives each tipster's picks in their order, with what the race card shows of the runners", async () => {
  const card = new Map((await getRaceCard(db, firstRace))!.HorseList.map((horse) => [horse.HorseNum, horse]));
  // Inserted three times below, because the nth row of a tipster stands for the nth pick: a single
  // row would give only horse 4.
  const row = article(7, '4, 10, 2, NULL', 0);
  // A row without horses is kept for its film, but must not yield a pick.
  const filmAlone = article(9, 'NULL, NULL, NULL, NULL', 1, "'clip'");
  const marks = `INSERT INTO HorsePreferences (ID, RaceID, HorseID, Type, Color, Seq)
    VALUES (1, ${firstRace}, ${card.get(10)!.HorseID}, ${HORSE_FAV_TYPE.FAV}, 3, 0)`;
  await pretend(db, [NOBODY, row, row, row, filmAlone, marks], async (tx) => {
    const [first, film] = await tips.getRaceCardTipsterTips(tx, firstRace);
    expect(first!.horses.map(({ HorseNum }) => HorseNum)).toEqual([4, 10, 2]);
    for (const { FavType, favColor, ...pick } of first!.horses) {
      expect(card.get(pick.HorseNum)).toMatchObject(pick);
      // Only horse 10 is marked, with colour 3; a runner without a mark gets the normal type and
      // colour -1.
      expect([FavType, favColor]).toEqual(pick.HorseNum === 10 ? [0, 3] : [1, -1]);
    }
    expect(film).toMatchObject({ tipsterId: 9, videoUrl: 'clip', horses: [] });
  });
});

it('leaves a pick with the horse that left the race: the reserve that has its number now was picked by nobody', async () => {
  const [out, reserve, other] = (await getRaceCard(db, firstRace))!.HorseList;
  // The runner is copied before it is deleted, as the copy reads from its row. After that the
  // reserve takes over its number.
  const replaced = [
    `INSERT INTO RaceHorseReplaced (ID, RaceID, HorseID, HorseNum, Draw, JockeyID, TrainerID)
      SELECT ID, RaceID, HorseID, HorseNum, Draw, JockeyID, TrainerID FROM RaceHorse WHERE ID = ${out!.RaceHorseID}`,
    `DELETE FROM RaceHorse WHERE ID = ${out!.RaceHorseID}`,
    `UPDATE RaceHorse SET HorseNum = ${out!.HorseNum} WHERE ID = ${reserve!.RaceHorseID}`,
  ];
  const row = article(7, `${out!.HorseNum}, ${other!.HorseNum}, NULL, NULL`, 0);
  await pretend(db, [NOBODY, row, row, ...replaced], async (tx) => {
    const [tip] = await tips.getRaceCardTipsterTips(tx, firstRace);
    const { HorseID, HorseNum, HorseName, Draw, JockeyName } = out!;
    const left = { HorseID, HorseNum, HorseName, Draw, JockeyName, Scratched: 1 };
    // The horse that left has no runner row any more and so counts as scratched, while its names
    // and draw come from the replaced row.
    expect(tip!.horses).toMatchObject([left, { HorseID: other!.HorseID, Scratched: 0 }]);
    const after = { ...db, executeSql: tx.executeSql.bind(tx) };
    const { A, null: none } = HorseFinesseGrade;
    const grades = (await getRaceCard(after, firstRace))!.HorseList.map((one) => [
      one.HorseID,
      one.TipsGrade,
    ]);
    // The reserve now stands first on the card under the picked number, yet gets no grade from the
    // tip.
    expect(grades.slice(0, 2)).toEqual([
      [reserve!.HorseID, none],
      [other!.HorseID, A],
    ]);
  });
});

it('puts favourites first and hidden tipsters last, each in the order of the user', async () => {
  const { FAV, HIDE } = TIPSTER_FAV_TYPE;
  // The list order runs against the IDs: tipster 4 gets 5 and tipster 5 gets 4.
  const rows = [1, 2, 3, 4, 5, 6].map((tipster) => article(tipster, '1, NULL, NULL, NULL', 9 - tipster));
  const preferences = [prefer(1, HIDE, 0), prefer(2, FAV, 7), prefer(3, FAV, 2), prefer(6, HIDE, 4)];
  await pretend(db, [NOBODY, ...rows, ...preferences], async (tx) => {
    const [silent, race] = await tips.getHorseArticleTipsterTips(tx, [firstRace + 1, firstRace]);
    expect(silent).toEqual({ raceId: firstRace + 1, tipsterTips: [] });
    // Favourites 3 and 2 go by their places 2 and 7, then 5 and 4 without a preference by list
    // order, then the hidden 1 and 6 by places 0 and 4.
    expect(race!.tipsterTips.map(({ tipsterId }) => tipsterId)).toEqual([3, 2, 5, 4, 1, 6]);
    expect(await tips.getHorseArticleTips(tx, firstRace, 5)).toEqual([race!.tipsterTips[2]]);
    expect(await tips.getAllTipsterTips(tx, [{ raceId: firstRace }])).toEqual([race]);
  });
});
