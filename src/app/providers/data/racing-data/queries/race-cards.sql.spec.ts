/*
 * Checks the cards of races and entries as the app gets them, from the order of the runners to the
 * comparison with their last race. The tests share one sample database. Where a case needs other
 * data, `pretend` runs statements first and the card is read through the same transaction. Many
 * expected values are worked out in a second way, from plain counts or from the scores of the
 * comparison, rather than written down.
 */
import { afterAll, afterEach, beforeAll, expect, it } from 'vitest';
import { type RaceCardHorse } from '#app/model/race-card-horse';
import { FINESSE_CATEGORIES } from '#app/util/constants/pros-and-cons-categories';
import { setLanguage } from '#app/util/constants/run-time-values';
import { type Db } from '#app/providers/data/connection/query';
import { openSampleDb, pretend, type SampleDb, valueOf } from '#app/providers/data/testing/sample-db';
import { getRaceCardFinesseScores } from './pros-and-cons-scores';
import * as cards from './race-cards';

let db: SampleDb;
/** Race 1 of the day; the others follow. */
let firstRace: number;
beforeAll(async () => {
  // The test of the user's marks writes none itself, so it depends on what this `edited` sample
  // holds.
  db = await openSampleDb({ edited: true });
  firstRace = await valueOf(db, 'SELECT MAX(ID) - 9 FROM Race');
});
afterAll(() => db.dispose());
// The language outlives a test, even one that fails halfway, and the names on a card follow it.
afterEach(() => setLanguage('ZH_TW'));

/**
 * Relies on the ids of the meeting being consecutive: race 5 is `firstRace` + 4.
 */
const raceId = (num: number) => firstRace + num - 1;
/**
 * A number that is not on the card gives undefined in spite of the type, and the test then fails
 * where it reads a property.
 */
const horseOf = (card: cards.RaceCard | null, num: number): RaceCardHorse =>
  card!.HorseList.find(({ HorseNum }) => HorseNum === num)!;
/** The card of race 5 after some statements, which are undone again. */
const cardAfter = (...statements: string[]) =>
  pretend(db, statements, (tx) =>
    cards.getRaceCard({ ...db, executeSql: tx.executeSql.bind(tx) } as Db, raceId(5)),
  );

it('puts runners by number, then the reserves, under names in the language of the app', async () => {
  const card = await cards.getRaceCard(db, raceId(5));
  const numbers = card!.HorseList.map((horse) => horse.DisplayHorseNum);
  expect(numbers.slice(-3)).toEqual(['14', 'R1', 'R2']);
  expect(card).toMatchObject({ RaceNum: 5, RaceTime: '21:15', IsRaceEnded: 0, HasSpeedArticle: true });
  // An article whose `ImgUrl` is '-1' counts as none. The card must say false and not 0, since
  // SQLite answers with a number.
  const withdrawn = await cardAfter("UPDATE SpeedArticle SET ImgUrl = '-1'");
  expect(withdrawn!.HasSpeedArticle).toBe(false);
  setLanguage('EN');
  const english = await cards.getRaceCard(db, raceId(5));
  // `card` was read before the switch and keeps its Chinese names, so the two can be compared side
  // by side.
  for (const name of ['HorseName', 'JockeyName', 'TrainerName'] as const) {
    expect(horseOf(english, 1)[name]).toMatch(/^[A-Z]/);
    expect(horseOf(card, 1)[name]).not.toMatch(/[A-Z]/);
  }
  expect(await cards.getRaceCard(db, -5)).toBeNull();
});

// The last column is the expected `IsRaceEnded`. A void race has 0 there, like one that is still
// to be run.
it.each([
  ['a dead heat', 'First2HorseID IS NOT NULL', 1],
  ['a void race', 'Censored > 0', 0],
  ['a race that is still to be run', 'First1HorseID IS NULL AND Censored = 0', 0],
])('tells whether %s has ended, and whether it has paid', async (_, races, hasEnded) => {
  const id = await valueOf<number>(db, `SELECT MAX(ID) FROM Race WHERE ${races}`);
  const ending = async (...statements: string[]) => {
    // The card needs a whole `Db`, so only `executeSql` is exchanged for that of the transaction;
    // otherwise the queries would not go through it. `bind` keeps `this` right when the method is
    // called on the copy.
    const card = await pretend(db, statements, (tx) =>
      cards.getRaceCard({ ...db, executeSql: tx.executeSql.bind(tx) } as Db, id),
    );
    return [card!.IsRaceEnded, card!.IsRaceEndedWithoutDevidend];
  };
  expect(await ending()).toEqual([hasEnded, 0]);
  // Without dividends the second flag follows the first: the dead heat goes from 1 and 0 to 1 and
  // 1, while the other two stay at 0 and 0.
  expect(await ending('DELETE FROM Dividend')).toEqual([hasEnded, hasEnded]);
});

it("shows the user's marks, and an alert that was set on a past run", async () => {
  const card = await cards.getRaceCard(db, raceId(5));
  expect(horseOf(card, 4)).toMatchObject({ FavType: 0, favColor: 4, UserFavOrder: 3 });
  expect(horseOf(card, 7)).toMatchObject({ FavType: 2, favColor: -1, UserFavOrder: 15 });
  expect(horseOf(card, 8)).toMatchObject({ FavType: 1, favColor: -1 });
  // Runner 2 is the counterexample: without an alert the flag is 0, not null.
  expect([1, 2].map((num) => horseOf(card, num).HasRacingAlert)).toEqual([1, 0]);
});

it("has each runner's total with the user's weights, the same as the scores of the comparison", async () => {
  // Spreads the settings so that weights and exclusions both matter. Alert 7 gets weight 1 and is
  // included, alert 5 gets weight 2 but is excluded, and alert 6 is included with weight 0.
  const weights = `INSERT OR REPLACE INTO FinesseSetting (ID, AlertID, Weight, Include)
    SELECT AlertID, AlertID, AlertID % 3, AlertID % 5 > 0 FROM AlertDefinition`;
  const [card, scores] = await pretend(db, [weights], async (tx) => {
    const within: Db = { ...db, executeSql: tx.executeSql.bind(tx) };
    return [await cards.getRaceCard(within, raceId(5)), await getRaceCardFinesseScores(tx, raceId(5))];
  });
  // The total is the sum of pros less cons over the categories, worked out here from the scores of
  // the comparison.
  const totals = scores.horseFinesseScoresList.map((runner) => [
    runner.HorseID,
    FINESSE_CATEGORIES.reduce((sum, { score }) => sum + runner[`${score}Pro`] - runner[`${score}Con`], 0),
  ]);
  // Makes sure that the sample has a total below 0, so that a lost sign would be noticed.
  expect(Math.min(...totals.map(([, total]) => total!))).toBeLessThan(0);
  const shown = card!.HorseList.map(({ HorseID, FinesseTotalScore }) => [HorseID, FinesseTotalScore]);
  // As maps the two are compared by horse, whatever the order of the lists.
  expect(new Map(shown as [number, number][])).toEqual(new Map(totals as [number, number][]));
});

it('marks the jockey with the most wins this season, and no other', async () => {
  const horses = (await cards.getRaceCard(db, raceId(5)))!.HorseList;
  // A runner without a jockey gives `JockeyID = null`, which is never true in SQL, so the count is
  // 0.
  const wins = (jockey: number | null) => {
    const statement = `SELECT COUNT(*) FROM RaceHorse JOIN Race ON Race.ID = RaceID
      WHERE FinishPlace = 1 AND JockeyID = ${jockey} AND Season = (SELECT MAX(Season) FROM Race)`;
    return valueOf<number>(db, statement);
  };
  const all = await Promise.all(horses.map((horse) => wins(horse.JockeyID)));
  const most = Math.max(...all);
  // Jockeys who are level at the top all show their wins; the rest show 0 and not their own count.
  expect(horses.map((horse) => horse.JockeyFirstPlaceCount)).toEqual(
    all.map((one) => (one === most ? most : 0)),
  );
});

it('compares a runner with its last race, and tells of a barrier trial since', async () => {
  const before = horseOf(await cards.getRaceCard(db, raceId(5)), 1);
  // At first the sample has a barrier trial as the latest run of this horse, so there is no last
  // weight to show.
  expect(before.RaceHistory).toMatchObject({ IsRaceHistory: 0, LastWeight: null });
  const { HorseID, TrainerID } = before;
  // Picks the row of the horse's last race before this meeting. It tests only `HorseID` and
  // `RaceID`, which the updates below leave alone, so it still finds the same row when the last
  // statement uses it.
  const lastRace = `HorseID = ${HorseID} AND RaceID = (SELECT MAX(RaceID) FROM RaceHorse JOIN Race
    ON Race.ID = RaceID WHERE HorseID = ${HorseID} AND RaceID < ${firstRace})`;
  // Without the trials the last race becomes the latest run. Both runs then get known values, so
  // that each difference can be worked out.
  const card = await cardAfter(
    `DELETE FROM BarrierTrialHorse WHERE HorseID = ${HorseID}`,
    `UPDATE RaceHorse SET Scratched = 0, FinishPlace = 4, TrainerID = ${TrainerID + 1}, HorseRating = 60, Weight = 130,
      HorseWeight = 1050, RunOrder1 = 9, RunOrder2 = 8, RunOrder3 = 4, RunOrder4 = -1, RunOrder5 = -1, RunOrder6 = -1,
      LoseLength = 225, WinningOddsColour = 0, Last5MinWinningOdds = 100, WinningOdds = 50 WHERE ${lastRace}`,
    `UPDATE RaceHorse SET HorseRating = 57, Weight = 133, HorseWeight = 0 WHERE ID = ${before.RaceHorseID}`,
    `UPDATE Race SET Third2HorseID = 1, RaceDateTime = '2025-12-27 13:00:00', Censored = 0
      WHERE ID = (SELECT RaceID FROM RaceHorse WHERE ${lastRace})`,
  );
  const horse = horseOf(card, 1);
  // The rating went from 60 to 57 and the weight from 130 to 133. A horse weight of 0 today is no
  // weight, so its difference is empty and not -1050.
  expect(horse).toMatchObject({
    RatingChange: '-3',
    RatingTrend: -1,
    WeightDifferent: '+3',
    HorseWeightDifferent: '',
    IsChangeTrainer: 1,
  });
  // Running positions of -1 are left out, a length of 225 reads 2¼, and odds of 50 read 5.0. The
  // stored colour is 0, so the 3 is derived, here with odds that fell from 100 to 50.
  // `Third2HorseID` makes the dead heat for third, which needs two names.
  expect(horse.RaceHistory).toMatchObject({
    IsRaceHistory: 1,
    LastRaceDaysPassed: 12,
    FormattedRunOrder: '9\u00a08\u00a04',
    FormattedLastLoseLength: '2¼',
    FormattedWinningOdds: '5.0',
    WinningOddsColour: 3,
    hasDeadHeats: true,
    ThirdPlaceDeadHeat: [expect.any(String), expect.any(String)],
  });
});

it('gives a horse that never ran a last run without content', async () => {
  const { HorseID } = horseOf(await cards.getRaceCard(db, raceId(5)), 1);
  // Trials and races must both go, as either would count as a last run. Today's row has an id from
  // `firstRace` on and stays, or the horse would leave the card.
  const card = await cardAfter(
    `DELETE FROM BarrierTrialHorse WHERE HorseID = ${HorseID}`,
    `DELETE FROM RaceHorse WHERE HorseID = ${HorseID} AND RaceID < ${firstRace}`,
  );
  const horse = horseOf(card, 1);
  expect(horse).toMatchObject({ RatingChange: '0', WeightDifferent: '', IsChangeTrainer: 0 });
  expect(horse.RaceHistory).toEqual({ hasDeadHeats: false, HorseName: horse.HorseName });
});

it('has a card of the horses whose number went to another', async () => {
  const scratched = await cards.getScratchedRaceCard(db, raceId(3));
  const card = await cards.getRaceCard(db, raceId(3));
  // Two horses have number 6 in race 3. This card has the one that left, and the usual card has
  // the one that took over the number.
  expect(scratched!.HorseList).toEqual([expect.objectContaining({ HorseNum: 6, Scratched: 1 })]);
  expect(horseOf(card, 6).HorseID).not.toBe(horseOf(scratched, 6).HorseID);
  expect(await cards.getScratchedRaceCard(db, raceId(5))).toBeNull();
});

it('reads the card of an entry, with the last runs of its horses', async () => {
  const day = await valueOf<string>(db, 'SELECT DATE(MAX(RaceDateTime)) FROM Entry');
  const card = await cards.getEntryCard(db, day, 2);
  expect(card.RaceNum).toBe(2);
  // The `RaceID` of a horse here is the id of the entry, the same as on the card.
  expect(card.HorseList[0]).toMatchObject({
    HorseNum: 1,
    Allowance: 0,
    RaceID: card.RaceID,
    FavType: 1,
  });
  const runs = card.HorseList.map((horse) => horse.RaceHistory.LastRaceDaysPassed);
  // A horse that never ran may have no days, so one horse with a past run is enough.
  expect(runs.some((days) => (days ?? 0) > 0)).toBe(true);
  expect(await cards.getEntryCard(db, '1999-01-01', 1)).toEqual({ HorseList: [] });
});
