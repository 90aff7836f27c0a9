/*
 * Checks that queries give away no results of a day that is to stay hidden. Two copies of the
 * sample database get the same card for tomorrow, made from race 1 of today; in one of them
 * today's places and dividends are then wiped out, as if nothing had been run. Each query is asked
 * of the wiped copy first, and the full copy with hiddenDay set must give the same answer. Without
 * hiddenDay the answer must differ, which proves that today's results matter to that query.
 */
import sqlite from 'node-sqlite3-wasm';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { HorsePedigreeTab, HorsePedigreeTableType, RaceTrackType } from '#app/util/enums/index';
import { setRaceNow } from '#app/util/helpers/clock';
import { type Db, getRow } from '#app/providers/data/connection/query';
import { openSampleDb, type SampleDb, valueOf } from '#app/providers/data/testing/sample-db';
import { getRaceHorseTrackConditionResult } from './going-records';
import { getHorseDetailHeader } from './horse-details';
import * as summaries from './horse-summaries';
import * as jockeys from './jockey-statistics';
import { getRecentJockeyTrainerCooperationSummary } from './jockeys-trainers';
import { getHorsePedigreeTable } from './pedigree-table';
import * as pairs from './quinella-pairs';
import { getRaceCard } from './race-cards';
import * as statistics from './race-statistics';
import { getHorsesByRaceId, getRaceNum } from './races';
import { getJockeyRides, getTrainerEntry } from './rides-and-entries';
import { getJockeyDrawRecords, getQuinellaComboRecords } from './stat-records';
import { getRaceOfToday } from './trackwork';

/**
 * The copied race takes this ID in both databases, and its runners take their old IDs negated, so
 * that no copy clashes with the row it was made from.
 */
const NEXT_CARD = -1;

/** The meeting of today, and the same meeting before anybody had won a race. */
let db: SampleDb;
let before: SampleDb;
let today: string;
/** Of the winner of race 1, which runs again tomorrow, and the jockey of the second. */
let winner: Record<'HorseID' | 'JockeyID' | 'TrainerID' | 'Season' | 'Second', number>;

beforeAll(async () => {
  [db, before] = await Promise.all([openSampleDb(), openSampleDb()]);
  today = db.season.today;
  setRaceNow(`${today} 23:00:00`);
  // Dates are compared as text, and a date followed by a time sorts after the bare date, so the
  // races of today themselves are included.
  const race1 = await valueOf<number>(db, `SELECT MIN(ID) FROM Race WHERE RaceDateTime > '${today}'`);
  const statement = `SELECT HorseID, JockeyID, TrainerID, Season,
      (SELECT JockeyID FROM RaceHorse WHERE RaceID = ${race1} AND FinishPlace = 2) AS Second
    FROM RaceHorse JOIN Race ON Race.ID = RaceID WHERE RaceID = ${race1} AND FinishPlace = 1`;
  winner = (await getRow(db, statement))!;
  // Both databases must get the identical card, or the answers would differ for reasons other than
  // the results. The statements run one after another since each builds on the one before: copy
  // into a temporary table, change the copy there, then insert it back. Places, odds and the
  // winner are cleared because the card has not been run.
  for (const one of [db, before])
    for (const sql of [
      `CREATE TEMP TABLE Card AS SELECT * FROM RaceHorse WHERE RaceID = ${race1}`,
      `UPDATE Card SET ID = -ID, RaceID = ${NEXT_CARD}, FinishPlace = NULL, WinningOdds = NULL`,
      'INSERT INTO RaceHorse SELECT * FROM Card',
      `CREATE TEMP TABLE Next AS SELECT * FROM Race WHERE ID = ${race1}`,
      `UPDATE Next SET ID = ${NEXT_CARD}, RaceDateTime = datetime(RaceDateTime, '+1 day'), First1HorseID = NULL`,
      'INSERT INTO Race SELECT * FROM Next',
    ])
      await one.executeSql(sql);
  // The card for tomorrow carries another date, so the wiping below leaves it alone.
  const ofToday = `RaceID IN (SELECT ID FROM Race WHERE date(RaceDateTime) = '${today}')`;
  await before.executeSql(`DELETE FROM Dividend WHERE ${ofToday}`);
  // Scratched runners keep what they have in FinishPlace; only the places of those not scratched
  // are taken away.
  await before.executeSql(`UPDATE RaceHorse SET FinishPlace = NULL WHERE Scratched = 0 AND ${ofToday}`);
  // These come last, once today's places are gone, so that anything they count from the runners is
  // counted without today.
  for (const statement of renewals(db.season.server)) await before.executeSql(statement);
});
afterAll(() => {
  setRaceNow();
  db.dispose();
  before.dispose();
});

/** What the change log counts anew after each race. */
function renewals(path: string): string[] {
  const server = new sqlite.Database(path, { readOnly: true });
  // The first pattern takes only statements that write into JockeyTrainer, the second any that
  // mentions SireDam.
  const entries = server.all(
    "SELECT Query FROM LogEntry WHERE Query LIKE '%INTO JockeyTrainer%' OR Query LIKE '%SireDam%'",
  );
  server.close();
  return entries.map(({ Query }) => String(Query));
}

/** One and the same sire's offspring, on the track of the race. */
async function relatives(db: Db) {
  // The parents are looked up from the winner of race 1, so that today's win is among the results
  // of the offspring asked for.
  const parents = await getRow<{ SireID: number; DamID: number }>(
    db,
    'SELECT SireID, DamID FROM Horse WHERE ID = ?',
    [winner.HorseID],
  );
  const { SireID: sireID, DamID: damID } = parents!;
  const { SireAndDam: selectedHorsePedigreeTab } = HorsePedigreeTab;
  const { SameSire: tableType } = HorsePedigreeTableType;
  const { ShaTinTurfTrack: track } = RaceTrackType;
  const none = { sireAndDam: {}, grandSireAndDam: {} };
  const request = {
    sireID,
    damID,
    tableType,
    selectedRaceTrackType: track,
    selectedHorsePedigreeTab,
    ...none,
  };
  return getHorsePedigreeTable(db, request, 1200, track, winner.HorseID);
}

const tomorrow = async (db: Db) => {
  // The day is read from the card itself, so it follows the date that the copy was given. The pair
  // is a fixed tuple, which lets the callers below spread it as arguments.
  const day = await valueOf<string>(db, `SELECT date(RaceDateTime) FROM Race WHERE ID = ${NEXT_CARD}`);
  return [day, await getRaceNum(db, day)] as const;
};

/** Among the runners of each race of today. */
async function leaders(db: Db) {
  const races = await Promise.all(
    (await getRaceNum(db, today)).map(({ RaceID }) => getHorsesByRaceId(db, RaceID)),
  );
  // Only the two win counts are kept, so that other fields of the runners play no part in the
  // comparison. The order of races and runners is preserved, which the comparison relies on.
  return races
    .flat()
    .map(({ JockeyFirstPlaceCount, TrainerFirstPlaceCount }) => [
      JockeyFirstPlaceCount,
      TrainerFirstPlaceCount,
    ]);
}

it.each<[string, (db: Db) => Promise<unknown>]>([
  ['the next card', (db) => getRaceCard(db, NEXT_CARD)],
  ['the head of a page', (db) => getHorseDetailHeader(db, NEXT_CARD, winner.HorseID)],
  ['last places', (db) => summaries.getInfoForRecentResultTab(db, winner.HorseID)],
  ['the record by season', (db) => summaries.getHorseSeasonResult(db, winner.HorseID)],
  ['the record by going', (db) => getRaceHorseTrackConditionResult(db, NEXT_CARD, 0)],
  ['runs at the distance', (db) => statistics.getHorseDistanceResultByRaceID(db, NEXT_CARD)],
  ['ratings', (db) => statistics.getStatRating(db, NEXT_CARD)],
  ['draws', (db) => statistics.getDrawStatistics(db, NEXT_CARD)],
  ['jockeys and draws', (db) => jockeys.getJockeyDrawStatistics(db, NEXT_CARD)],
  ['the rides behind them', (db) => getJockeyDrawRecords(db, NEXT_CARD, winner.HorseID, 50)],
  ['jockeys and horses', (db) => jockeys.getJockeyHorseStatistics(db, NEXT_CARD)],
  ['jockeys and trainers', (db) => jockeys.getJockeyTrainerResults(db, NEXT_CARD, 'recent')],
  [
    'a jockey for a trainer',
    (db) => getRecentJockeyTrainerCooperationSummary(db, winner.JockeyID, winner.TrainerID),
  ],
  [
    'a jockey for a trainer, as the server counts',
    (db) => summaries.getInfoForJockeyTrainerTab(db, winner.JockeyID, winner.TrainerID),
  ],
  ['relatives', relatives],
  ['pairs of jockeys', (db) => pairs.getQuinellaJockeyCombo(db, winner.Season, NEXT_CARD)],
  [
    'the races of a pair',
    (db) => getQuinellaComboRecords(db, NEXT_CARD, [winner.JockeyID, winner.Second], true, 50),
  ],
  ['who leads the season', leaders],
  ['the board of jockeys', async (db) => getJockeyRides(db, ...(await tomorrow(db)))],
  ['the board of trainers', async (db) => getTrainerEntry(db, ...(await tomorrow(db)))],
  ['the calendar', (db) => getRaceOfToday(db, winner.HorseID)],
])('tells nothing of a hidden day by %s', async (_, query) => {
  const known = await query(before);
  // The spread makes a new object around the same connection, so hiddenDay applies to this one
  // call and db itself stays unhidden for the next line.
  expect(await query({ ...db, hiddenDay: today })).toEqual(known);
  // This guards against an empty proof: a query that never touches today's results would pass the
  // check above without hiding anything. A case added to the table must therefore depend on what
  // happened today, through the winner, the second or the card.
  expect(await query(db)).not.toEqual(known);
});
