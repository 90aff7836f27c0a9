/*
 * Checks a small made season by running SQL over its finished files. That season is made once and
 * its racing file is opened read-only, so the tests can share it; seasons and copies that a test
 * makes for itself go to a scratch folder. One group of queries counts contradictions and must
 * give 0, another counts what screens need and must give more than 0. Other tests chain three
 * later seasons onto the first, try the clock at awkward hours, and replay the day's change log on
 * a copy of the racing file. Several queries name 2026-01-08 outright, so they hold only while the
 * small season is made for that day.
 */
import { copyFileSync, mkdtempSync, readFileSync, readdirSync, rmSync, statSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import sqlite, { type Database } from 'node-sqlite3-wasm';
import { afterAll, beforeAll, describe, expect, it } from 'vitest';
import { RACING_STATEMENTS } from '#protocol/statements';
import { epochOf, wallTime } from './clock';
import { sampleClock } from './start-times';
import { makeSeason } from './make-season';
import { smallSeason, type SmallSeason } from './small-season';
import { unknownCharacters } from './words/simplified';

let season: SmallSeason;
let racing: Database;
let scratch: string;

beforeAll(() => {
  season = smallSeason();
  racing = new sqlite.Database(season.racing, { readOnly: true });
  // A folder with a random ending, so that two runs at the same time do not write into each
  // other's seasons.
  scratch = mkdtempSync(join(tmpdir(), 'season-spec-'));
});
afterAll(() => {
  racing.close();
  rmSync(scratch, { recursive: true });
});

/**
 * Takes the first column of the first row. A query that gives no row yields NaN, which fails both
 * the check for 0 and the check for more than 0; a NULL, such as a SUM over no rows, yields 0.
 * Comparisons come out of SQLite as 1 or 0, so a query may also answer yes or no.
 */
const count = (sql: string, db = racing) => Number(Object.values(db.get(sql) ?? {})[0]);

it('makes files that are whole', () => {
  for (const path of [season.racing, season.user, season.editedUser, season.trackwork, season.server]) {
    const db = new sqlite.Database(path, { readOnly: true });
    // SQLite answers with the single row `ok` when it finds no damage. The path is passed as the
    // message, so that a failure tells which of the files is broken.
    expect(db.get('PRAGMA quick_check'), path).toEqual({ quick_check: 'ok' });
    db.close();
  }
  const edited = new sqlite.Database(season.editedUser, { readOnly: true });
  expect(count('SELECT COUNT(*) FROM ClientDbRecord', edited)).toBe(12);
  edited.close();
});

it('makes the same files for the same seed and moment, other ones for another seed', () => {
  // Makes a short season of four meetings and reads back every file in it, subfolders included, as
  // pairs of relative path and content. Only the seed differs between calls, since the moment is
  // that of the shared season. In latin1 each byte becomes one character, so equal strings mean
  // equal bytes; UTF-8 would turn different invalid bytes into the same replacement character.
  const make = (name: string, seed: number) => {
    const folder = join(scratch, name);
    makeSeason({ folder, now: season.now, seed, meetings: 4 });
    return readdirSync(folder, { recursive: true, encoding: 'utf8' })
      .filter((file) => statSync(join(folder, file)).isFile())
      .map((file) => [file, readFileSync(join(folder, file)).toString('latin1')]);
  };
  const first = new Map(make('a', 1) as [string, string][]);
  // Compared with === first, so that a failure prints the name of the file and not two whole
  // databases.
  for (const [file, content] of make('b', 1)) expect(first.get(file) === content, file).toBe(true);
  expect(new Map(make('c', 2) as [string, string][]).get('Stelbrune.db') === first.get('Stelbrune.db')).toBe(
    false,
  );
});

// Each season here is made from the folder of the one before: the shared season, then 9 January,
// 11 January and 12 February. What a former season has told must still be true in the next.
describe('the season of the next days', () => {
  /** A day later, on the day of the coming meeting, and after a month without a start. */
  const DAYS = ['2026-01-09', '2026-01-11', '2026-02-12'];
  const files: Database[] = [];

  beforeAll(() => {
    // The first link is the folder of the shared season, because `former` names a folder and not a
    // file.
    let former = dirname(season.racing);
    for (const day of DAYS) {
      const folder = join(scratch, day);
      makeSeason({ folder, former, now: epochOf(`${day} 15:00:00`), pictures: false });
      files.push(new sqlite.Database(join(folder, 'Stelbrune.db'), { readOnly: true }));
      // The next day goes on from this one. Without this line all three would start from the
      // shared season, and nothing would show whether a season that was itself continued can be
      // continued again.
      former = folder;
    }
  });
  afterAll(() => files.forEach((file) => file.close()));

  it.each([
    ['runners', `SELECT RaceHorse.ID, RaceID, HorseID FROM RaceHorse JOIN Race ON Race.ID = RaceID
      UNION ALL SELECT ID, RaceID, HorseID FROM RaceHorseReplaced`],
    ['results', `SELECT RaceHorse.ID, FinishPlace, JockeyID, WinningOdds FROM RaceHorse WHERE FinishPlace > 0`],
    ['trials', `SELECT Run.ID, HorseID, FinishPlace FROM BarrierTrialHorse Run JOIN BarrierTrial Trial ON Trial.ID = BarrierTrialID
      WHERE TrialDate > '2025-01-01'`],
    ['injuries', 'SELECT ID, HorseID, InjuryDate FROM HorseInjury'],
    ['races abroad', 'SELECT ID, HorseID, RaceDateTime FROM HorseOverseasDetail'],
    ['horses', 'SELECT Horse.ID, EN, DateOfBirth, RaceColour FROM Horse JOIN Message ON Message.ID = HorseNameMsgID'],
  ])('have the %s of the former ones under the same ids', (_, sql) => {
    // Each file is compared with the one just before it, beginning with the shared season. Rows
    // may be added but none may vanish or change, as a row counts as kept only if all its selected
    // columns are equal. Runners are read from RaceHorse and RaceHorseReplaced together, so one
    // that moves from the first table to the second still counts as kept.
    let former = racing;
    for (const file of files) {
      const now = new Set(file.all(sql).map((row) => JSON.stringify(row)));
      const before = former.all(sql).map((row) => JSON.stringify(row));
      // Without this an empty former table would pass, as there would be nothing to miss.
      expect(before.length).toBeGreaterThan(100);
      expect(before.filter((row) => !now.has(row))).toEqual([]);
      former = file;
    }
  }); // prettier-ignore

  it('have the results of each sample meeting', () => {
    // Races before the given day that are not void and have no dividend in pool 1 with a first
    // horse. Times are compared as text: '2026-01-09' sorts before '2026-01-09 12:30:00', so the
    // races of the day itself are left out, whose results are still to come.
    const unpaid = `SELECT COUNT(*) FROM Race WHERE Censored = 0 AND RaceDateTime < ? AND NOT EXISTS
      (SELECT 1 FROM Dividend WHERE RaceID = Race.ID AND Pool = 1 AND First1HorseID > 0)`;
    const races = 'SELECT COUNT(*) Races FROM Race WHERE DATE(RaceDateTime) = ?';
    files.forEach((file, i) => {
      expect(file.get(unpaid, [DAYS[i]])).toEqual({ 'COUNT(*)': 0 });
      // The sample days up to and including that of this file: the second file, for instance, must
      // hold 8, 9 and 11 January. The smallest number of races decides, so one missing meeting is
      // enough to fail.
      const held = [season.today, ...DAYS.slice(0, i + 1)].map((day) => file.get(races, [day])?.['Races']);
      expect(Math.min(...held.map(Number))).toBeGreaterThan(5);
    });
  });

  it('hold the coming meeting as its entries say', () => {
    // An entry has the id of its later runner plus 20000000: entry 20012345 becomes runner 12345.
    // With that taken off, the entries of the shared season can be compared directly with the
    // runners of 11 January.
    const entered = racing.all('SELECT ID - 20000000 ID, HorseID FROM EntryHorse ORDER BY ID');
    // The file of 11 January, the day for which the entries were made. Horses that gave their
    // number to a reserve are read from RaceHorseReplaced, as they were entered too.
    const runners = files[1].all(`SELECT * FROM (SELECT ID, RaceID, HorseID FROM RaceHorse
      UNION SELECT ID, RaceID, HorseID FROM RaceHorseReplaced) WHERE RaceID IN
      (SELECT ID FROM Race WHERE DATE(RaceDateTime) = '${DAYS[1]}')`);
    expect(runners.map(({ ID, HorseID }) => ({ ID, HorseID }))).toEqual(entered);
    expect(entered.length).toBeGreaterThan(60);
  });
});

/** Each finds rows that contradict each other; there must be none. */
describe('what is written hangs together', () => {
  // Finishers with times of their own. Places from 15 to 20 stand for horses that did not finish,
  // and a finisher without own times has -1 in SelfSectionTime1; either would upset the sums
  // below.
  const started = `FinishPlace BETWEEN 1 AND 14 AND SelfSectionTime1 > 0`;
  // A race may have three to six sections, with NULL in the rest: ifnull adds those as 0, and
  // coalesce from 6 down to 3 finds the last time there is. Sections of 2400, 2200 and 2300 must
  // thus give 6900 in SelfCumulativeTime3. Only two winners can be named, so three level ones
  // count as min(3, 2) = 2, which matches 1 + 1 with First2HorseID set. The query for race 8 is
  // turned round: it compares its count with 0, so it gives 1, and fails, when no such tip is
  // found.
  it.each([
    ['own sections add up to the own time', `SELECT COUNT(*) FROM RaceHorse WHERE ${started} AND SelfSectionTime1 + SelfSectionTime2 + SelfSectionTime3 + ifnull(SelfSectionTime4, 0) + ifnull(SelfSectionTime5, 0) + ifnull(SelfSectionTime6, 0) <> coalesce(SelfCumulativeTime6, SelfCumulativeTime5, SelfCumulativeTime4, SelfCumulativeTime3)`],
    ['the winner has the time of the race', `SELECT COUNT(*) FROM RaceHorse r JOIN Race ON Race.ID = RaceID WHERE ${started} AND FinishPlace = 1 AND coalesce(SelfCumulativeTime6, SelfCumulativeTime5, SelfCumulativeTime4, SelfCumulativeTime3) <> coalesce(CumulativeTime6, CumulativeTime5, CumulativeTime4, CumulativeTime3)`],
    ['a run is told at length and in short, or not yet', 'SELECT COUNT(*) FROM RaceHorse WHERE (RunCommentsMsgID IS NULL) <> (ShortCommentMsgID IS NULL)'],
    ['no section is faster than a horse can run', `SELECT COUNT(*) FROM RaceHorse WHERE ${started} AND min(SelfSectionTime2, SelfSectionTime3) NOT BETWEEN 2050 AND 2900`],
    ['a finished race has one winner, or names two of those in a dead heat', `SELECT COUNT(*) FROM Race JOIN (SELECT RaceID, SUM(FinishPlace = 1) winners FROM RaceHorse GROUP BY RaceID) w ON w.RaceID = Race.ID WHERE First1HorseID IS NOT NULL AND min(winners, 2) <> 1 + (First2HorseID IS NOT NULL)`],
    ['a better place is never behind a worse one', `SELECT COUNT(*) FROM RaceHorse a JOIN RaceHorse b USING (RaceID) WHERE a.FinishPlace < b.FinishPlace AND b.FinishPlace <= 14 AND a.LoseLength > b.LoseLength`],
    ['races of a day are numbered and identified without gaps', `SELECT COUNT(*) FROM (SELECT MAX(ID) - MIN(ID) + 1 ids, MAX(RaceNum) last, COUNT(*) races FROM Race GROUP BY DATE(RaceDateTime)) WHERE ids <> races OR last <> races`],
    ['no horse runs twice on a day', `SELECT COUNT(*) FROM (SELECT 1 FROM RaceHorse JOIN Race ON Race.ID = RaceID GROUP BY HorseID, DATE(RaceDateTime) HAVING COUNT(*) > 1)`],
    ['no jockey rides two horses in a race', `SELECT COUNT(*) FROM (SELECT 1 FROM RaceHorse WHERE HorseNum > 0 AND Scratched = 0 GROUP BY RaceID, JockeyID HAVING COUNT(*) > 1)`],
    ['horses race abroad before they come', `SELECT COUNT(*) FROM HorseOverseasDetail o WHERE RaceDateTime > (SELECT MIN(RaceDateTime) FROM RaceHorse r JOIN Race ON Race.ID = r.RaceID WHERE r.HorseID = o.HorseID)`],
    ['who won abroad, alone or level, was nothing behind', 'SELECT COUNT(*) FROM HorseOverseasDetail WHERE FinishPlace = 1 AND (LoseLength <> 0 OR FinishTime <> FirstHorseFinishTime)'],
    ['every cup is marked as one', 'SELECT COUNT(*) FROM Race WHERE Class < 6 AND KeyRace = 0'],
    ['every text has its three languages', `SELECT COUNT(*) FROM Message WHERE ifnull(ZH_TW, '') = '' OR ifnull(ZH_CN, '') = '' OR ifnull(EN, '') = ''`],
    ['every name is there', `SELECT COUNT(*) FROM Horse LEFT JOIN Message m ON m.ID = HorseNameMsgID WHERE m.ID IS NULL`],
    ['no two horses share a name', `SELECT COUNT(*) - COUNT(DISTINCT HorseNameMsgID) FROM Horse`],
    ['a short name is that of one jockey, and of one trainer', `SELECT SUM(people - names) FROM (
      SELECT COUNT(*) people, COUNT(DISTINCT EN) names FROM Jockey JOIN Message m ON m.ID = JockeyNameAbbrMsgID
      UNION ALL SELECT COUNT(*), COUNT(DISTINCT EN) FROM Trainer JOIN Message m ON m.ID = TrainerNameAbbrMsgID)`],
    ['runners are known horses, jockeys and trainers', `SELECT COUNT(*) FROM RaceHorse r LEFT JOIN Horse h ON h.ID = HorseID LEFT JOIN Jockey j ON j.ID = JockeyID LEFT JOIN Trainer t ON t.ID = r.TrainerID WHERE h.ID IS NULL OR j.ID IS NULL OR t.ID IS NULL`],
    ['much is made of a horse whose number goes to a reserve later', `SELECT COUNT(*) = 0 FROM RacePredictionArticleText t JOIN Race ON Race.ID = t.RaceID WHERE RaceNum = 8 AND 10 IN (Horse1, Horse2, Horse3, Horse4)`],
    ['no tip is for a horse that had left the race before it was written', `SELECT COUNT(*) FROM RacePredictionArticleText t JOIN RaceHorseReplaced o USING (RaceID) WHERE o.HorseNum IN (Horse1, Horse2, Horse3, Horse4)`],
    ['nobody bet on a reserve before it came in', `SELECT COUNT(*) FROM OvernightOdds JOIN RaceHorseReplaced o USING (RaceID) JOIN Race ON Race.ID = RaceID WHERE Horse = o.HorseNum AND CaptureTime < datetime(RaceDateTime, '-4 hours')`],
    ['all favourites are marked, and nobody else', `SELECT COUNT(*) FROM (SELECT WinningOddsColour AS Colour, WinningOdds = MIN(WinningOdds) OVER (PARTITION BY RaceID) AS IsFavourite FROM RaceHorse WHERE FinishPlace <= 20) WHERE Colour <> IsFavourite`],
    ['whoever ran the last section fastest is marked, and nobody else', `SELECT COUNT(*) FROM (SELECT Colour, Last = MIN(Last) OVER (PARTITION BY RaceID) AS IsFastest FROM (
      SELECT RaceID, RaceHorseFastestLastSection AS Colour, coalesce(SelfSectionTime6, SelfSectionTime5, SelfSectionTime4, SelfSectionTime3) AS Last FROM RaceHorse WHERE ${started})) WHERE Colour <> IsFastest`],
    ['pools pay what the last odds said, but where level horses share them', `SELECT COUNT(*) - SUM(Amount = Odd * 10) FROM Race JOIN Dividend d ON d.RaceID = Race.ID
      JOIN lastOdds o ON o.RaceID = d.RaceID AND PoolType = Pool AND Horse = replace(Combination, ',', '-') WHERE coalesce(First2HorseID, Second2HorseID, Third2HorseID) IS NULL`],
    ['every runner on the card has its grades, also one whose number goes to a reserve later', `SELECT COUNT(*) FROM RaceHorse r JOIN Race ON Race.ID = r.RaceID LEFT JOIN RaceHorseAlertGrade g ON g.RaceID = r.RaceID AND g.HorseID = r.HorseID
      WHERE RaceDateTime BETWEEN '2026-01-08' AND '2026-01-08 24' AND g.HorseID IS NULL`],
    ['an alert counts the days since the last run, void or not', `SELECT COUNT(*) FROM RaceHorseAlert a WHERE AlertID = 2 AND CAST(Option1RawMsg AS INTEGER) <> (
      SELECT julianday('2026-01-08') - julianday(DATE(MAX(RaceDateTime))) FROM RaceHorse r JOIN Race p ON p.ID = r.RaceID WHERE r.HorseID = a.HorseID AND p.RaceDateTime < '2026-01-08' AND Scratched = 0 AND HorseNum > 0)`],
    ['an alert counts the gallops on record', `SELECT COUNT(*) FROM RaceHorseAlert a WHERE AlertID = 61 AND Option2RawMsg <> (
      SELECT COUNT(*) FROM Trackwork w WHERE w.HorseID = a.HorseID AND WorkoutDisplayType = 'Gallop' AND WorkoutDate > '2025-12-26')`],
    ['an alert counts the winners of a stable', `SELECT COUNT(*) FROM RaceHorseAlert a JOIN RaceHorse own ON own.ID = a.RaceHorseID WHERE AlertID = 71 AND Option2RawMsg <> (
      SELECT COUNT(*) FROM RaceHorse r JOIN Race p ON p.ID = r.RaceID WHERE r.TrainerID = own.TrainerID AND FinishPlace = 1 AND Season = 10 AND p.RaceDateTime < '2026-01-08')`],
    ['an alert and the head of the horse count the same runs over the distance', `SELECT COUNT(*) FROM RaceHorseAlert a JOIN Race Today ON Today.ID = a.RaceID WHERE AlertID = 35 AND Option1RawMsg <> (
      SELECT COUNT(*) FROM RaceHorse r JOIN Race p ON p.ID = r.RaceID WHERE r.HorseID = a.HorseID AND p.RaceDistance = Today.RaceDistance AND p.RaceDateTime < '2026-01-08' AND FinishPlace <= 20)`],
  ])('%s', (_, sql) => expect(count(sql)).toBe(0)); // prettier-ignore

  it('every text can be written in Simplified Chinese', () => {
    const server = new sqlite.Database(season.server, { readOnly: true });
    // The Traditional texts of both files, and the two text columns of the prediction articles. A
    // new table with Chinese text has to be added here, or its characters go unchecked.
    const all = [
      ...racing.all('SELECT ZH_TW FROM Message'),
      ...server.all('SELECT Name_ZH_TW, Title_ZH_TW, Text_ZH_TW FROM Article'),
      ...server.all('SELECT Text_ZH_TW FROM RunnerComment'),
      ...server.all('SELECT Header_ZH_TW, Text_ZH_TW FROM Notice'),
      ...racing.all('SELECT Description, DayText FROM RacePredictionArticleText'),
    ];
    server.close();
    // Compared with an empty list and not by length, so that a failure prints the characters that
    // are wanting.
    expect(unknownCharacters(JSON.stringify(all))).toEqual([]);
  });

  it.each([
    ['Race', 'Class', 0, 21],
    ['Race', 'Track', 0, 12],
    ['Race', 'RaceDistance', 0, 21],
    ['Race', 'TrackCondition', 0, 16],
    ['Race', 'RaceNum', 1, 11],
    ['Race', 'SeasonRaceNum', 1, 850],
    ['RaceHorse', 'HorseNum', -4, 14],
    ['RaceHorse', 'FinishPlace', 1, 26],
    ['RaceHorse', 'Weight', 103, 135],
    ['RaceHorse', 'HorseRating', -1, 140],
    ['RaceHorse', 'WinningOdds', 11, 990],
    ['Dividend', 'Amount', 100, 1e9],
    ['Trackwork', 'WorkoutTrackID', 1, 18],
  ])('%s.%s stays between %d and %d', (table, column, low, high) => {
    // MIN and MAX pass over NULL, so a runner without a place does not count as out of range. A
    // column with no values at all gives NULL for both and fails, as NULL is not a number to
    // compare.
    const range = racing.get(`SELECT MIN(${column}) low, MAX(${column}) high FROM ${table}`);
    expect(range?.['low']).toBeGreaterThanOrEqual(low);
    expect(range?.['high']).toBeLessThanOrEqual(high);
  });
});

/** What screens and their tests count on finding. */
it.each([
  ['a runner tonight that has won level with two others, and run often', `SELECT COUNT(*) FROM (
    SELECT HorseID, COUNT(*) AS Runs, SUM(FinishPlace = 1 AND 2 < (SELECT SUM(FinishPlace = 1) FROM RaceHorse o WHERE o.RaceID = r.RaceID)) AS Level
    FROM RaceHorse r GROUP BY HorseID) JOIN RaceHorse USING (HorseID) JOIN Race ON Race.ID = RaceID
    WHERE RaceDateTime > '2026-01-08' AND Runs > 15 AND Level > 0`],
  ['a dead heat for third', 'SELECT COUNT(*) FROM Race WHERE Third2HorseID IS NOT NULL'],
  ['a dead heat for first', 'SELECT COUNT(*) FROM Race WHERE First2HorseID IS NOT NULL'],
  ['a horse that did not finish', 'SELECT COUNT(*) FROM RaceHorse WHERE FinishPlace BETWEEN 15 AND 20'],
  ['a finisher without own times', 'SELECT COUNT(*) FROM RaceHorse WHERE FinishPlace < 15 AND SelfSectionTime1 = -1'],
  ['races of three and of six sections', 'SELECT SUM(SectionTime4 IS NULL) AND SUM(SectionTime6 > 0) FROM Race WHERE SectionTime1 > 0'],
  ['an old voided race', `SELECT COUNT(*) FROM Race WHERE Censored > 0 AND RaceDateTime < '2026-01-08'`],
  ['a race at Conghua', 'SELECT COUNT(*) FROM Race WHERE RaceCourse = 2'],
  ['three seasons', 'SELECT COUNT(DISTINCT Season) >= 3 FROM Race'],
  ['a day of trials with three batches', 'SELECT COUNT(*) FROM BarrierTrial WHERE BatchNo = 3'],
  ['trials at Conghua on both tracks', 'SELECT COUNT(DISTINCT IsAllWeather) = 2 FROM BarrierTrial WHERE RaceCourse = 2'],
  ['every kind of workout', 'SELECT COUNT(DISTINCT WorkoutDisplayType) = 7 FROM Trackwork'],
  ['an injury of twelve days ago', `SELECT COUNT(*) FROM HorseInjury WHERE InjuryDate = '2025-12-27 00:00:00'`],
  ['twelve relatives of one pair', 'SELECT MAX(n) >= 12 FROM (SELECT COUNT(*) n FROM SireDamResult WHERE RaceCourse = 0 GROUP BY SireID, DamID)'],
  ['a runner tonight behind ten better offspring of its sire', `SELECT COUNT(*) FROM RaceHorse JOIN Race ON Race.ID = RaceID JOIN SireDamResult own USING (HorseID)
    WHERE RaceDateTime > '2026-01-08' AND own.RaceCourse = 0 AND own.GoodFirm_W + own.GoodFirm_Q + own.GoodFirm_P + own.YieldHeavy_W + own.YieldHeavy_Q + own.YieldHeavy_P = 0
    AND 10 < (SELECT COUNT(*) FROM SireDamResult o WHERE o.SireID = own.SireID AND o.RaceCourse = 0 AND o.GoodFirm_W + o.GoodFirm_Q + o.GoodFirm_P > 0)`],
  ['ten offspring of one sire on one kind of track', 'SELECT COUNT(*) FROM (SELECT 1 FROM SireDamResult GROUP BY SireID, RaceCourse HAVING COUNT(*) = 10)'],
  ['a horse that was withdrawn from its latest race', `SELECT COUNT(*) FROM SireDamResult JOIN RaceHorse r USING (HorseID) WHERE r.Scratched = 1 AND r.RaceID = (SELECT MAX(RaceID) FROM RaceHorse n WHERE n.HorseID = r.HorseID)`],
  ['prices, winners and distances that are known, and that are not', `SELECT MIN(AuctionPrice) = -1 AND MAX(AuctionPrice) > 0 AND SUM(G1Winners = 0) AND SUM(G1Winners = -1) AND SUM(SiblingBestDistanceMin IS NULL AND SiblingBestDistanceMax > 0)
    FROM Horse JOIN Ancestor ON Ancestor.ID = Horse.SireID`],
  ['a runner that took a number over', 'SELECT COUNT(*) FROM RaceHorseReplaced o JOIN RaceHorse n USING (RaceID, HorseNum) WHERE n.IsReplaced = 1'],
  ['griffins today', 'SELECT COUNT(*) FROM Race WHERE Class = 12 AND RaceClass = 99'],
  ['a jockey whose short character stands twice in the name', `SELECT COUNT(*) FROM Jockey JOIN Message n ON n.ID = JockeyNameMsgID JOIN Message a ON a.ID = JockeyNameAbbrMsgID WHERE n.ZH_TW LIKE '%' || a.ZH_TW || '%' || a.ZH_TW || '%'`],
  ['alerts in all three numbers of options', 'SELECT COUNT(*) FROM RaceHorseAlert WHERE Option1MsgID > 0'],
  ['runners that share the highest score for their running style', `SELECT COUNT(*) FROM (
    SELECT RaceID, SUM(Score) AS Total, MAX(SUM(Score)) OVER (PARTITION BY RaceID) AS Highest
    FROM RaceHorseAlert JOIN AlertDefinition USING (AlertID) WHERE AlertGroup = 5 AND AlertType = 'Pro' GROUP BY RaceID, HorseID
    ) WHERE Total = Highest AND Total > 0 GROUP BY RaceID HAVING COUNT(*) > 1`],
  ['a coming meeting on a later day', `SELECT COUNT(*) FROM Entry WHERE RaceDateTime > '2026-01-09'`],
])('holds %s', (_, sql) => expect(count(sql)).toBeGreaterThan(0)); // prettier-ignore

it('lets fast horses win more, at shorter odds', () => {
  // The share of winners among runners at these odds: FinishPlace = 1 is 1 or 0, so its average is
  // the rate. A runner without a place gives NULL, which AVG leaves out, so races still to be run
  // do not lower it.
  const won = (low: number, high: number) =>
    count(`SELECT AVG(FinishPlace = 1) FROM RaceHorse WHERE WinningOdds BETWEEN ${low} AND ${high}`);
  // The bands lie apart and the factor of two leaves room for chance. The check is on the order of
  // the rates, not on their exact values.
  expect(won(11, 40)).toBeGreaterThan(2 * won(70, 150));
  expect(won(70, 150)).toBeGreaterThan(2 * won(300, 990));
});

describe('the sample day', () => {
  // The hours soon after and shortly before midnight are the hard ones, as ten races must fit into
  // the day on both sides of the present moment.
  it.each(['00:20', '04:00', '12:00', '20:40', '23:40'])('lies around %s, all within the day', (time) => {
    const now = epochOf(`2026-12-23 ${time}:00`);
    const { starts, next } = sampleClock(now, 10);
    expect(starts.map((start) => wallTime(start).slice(0, 10))).toEqual(Array(10).fill('2026-12-23'));
    // The copy is sorted, not `starts` itself: sort works in place, and the list would then be
    // compared with itself and always pass.
    expect([...starts].sort((a, b) => a - b)).toEqual(starts);
    expect(new Set(starts).size).toBe(10);
    // `next` counts from 1 as race numbers do, so it must lie from 2 to 9: one race at least has
    // started, and one at least follows the next. With next = 4, starts[2] is past and starts[3]
    // is to come.
    expect(next).toBeGreaterThan(1);
    expect(next).toBeLessThan(10);
    expect(starts[next - 2]).toBeLessThan(now);
    // The next start must be more than one and less than fifteen minutes away, so that there is
    // something to wait for, but not for long.
    expect(starts[next - 1] - now).toBeGreaterThan(60_000);
    expect(starts[next - 1] - now).toBeLessThan(15 * 60_000);
  });

  it('keeps to the day in its last minute', () => {
    // Thirty seconds before midnight no start can be both today and more than a minute ahead. Only
    // the date and ten different starts are asked for here, not the distance to the next race.
    const { starts } = sampleClock(epochOf('2026-12-23 23:59:30'), 10);
    expect(starts.map((start) => wallTime(start).slice(0, 10))).toEqual(Array(10).fill('2026-12-23'));
    expect(new Set(starts).size).toBe(10);
  });

  it('can begin twenty minutes from now', () => {
    const now = epochOf('2026-12-23 15:07:00');
    // The third argument asks for a day that begins with its first race ahead. From 15:07 the
    // first start comes out at 15:25, a full five minutes on the clock and eighteen minutes away.
    expect(wallTime(sampleClock(now, 10, true).starts[0])).toBe('2026-12-23 15:25:00');
  });
});

/** Totals that differ from the runs behind them: of a jockey for a trainer this season, and of a horse on a kind of track. */
const MISCOUNTED = [
  `SELECT COUNT(*) FROM (
    SELECT JockeyID, TrainerID, COUNT(*) AS Rides, SUM(FinishPlace = 1) AS Wins FROM RaceHorse JOIN Race ON Race.ID = RaceID
    WHERE Season = 10 AND FinishPlace <= 20 GROUP BY JockeyID, TrainerID
  ) LEFT JOIN JockeyTrainerResult USING (JockeyID, TrainerID)
  WHERE (Rides, Wins) IS NOT (RaceCurrentSeasonCount, FirstPosCurrentSeasonCount)`,
  ...['SireDamResult', 'GreatGrandSireDamResult'].map(
    (table) => `SELECT COUNT(*) FROM (
      SELECT HorseID, iif(Track, RaceCourse, 2) AS RaceCourse, SUM(FinishPlace = 1) AS Wins, SUM(RaceDistance IN (1, 9, 14) AND FinishPlace > 3) AS Beaten
      FROM RaceHorse JOIN Race ON Race.ID = RaceID WHERE RaceCourse < 2 AND FinishPlace <= 20 GROUP BY 1, 2
    ) LEFT JOIN ${table} USING (HorseID, RaceCourse)
    WHERE (Wins, Beaten) IS NOT (Sprint_W + Short_W + Miler_W + Long_W, Short_L)`,
  ),
];

/** A device that follows the log to the end of the day. */
it('ends the day with every result paid but that of the void race, and the next card out with its pros and cons, also when entries come twice', () => {
  const path = join(scratch, 'device.db');
  // The replay writes, and the shared file must stay as it was made for the other tests.
  copyFileSync(season.racing, path);
  const device = new sqlite.Database(path);
  const server = new sqlite.Database(season.server, { readOnly: true });
  // The entries already published come first, by id, then the planned ones in the order in which
  // they fall due, with the id to settle equal times. Together they are the whole day. The
  // published ones include changes that the racing file already holds.
  const entries = [
    ...server.all('SELECT Mode, Ordinal, Query FROM LogEntry ORDER BY ID'),
    ...server.all('SELECT Mode, Ordinal, Query FROM PlannedEntry ORDER BY DueTime, ID'),
  ] as { Mode: number; Ordinal: number; Query: string }[];
  // One transaction for all entries; otherwise SQLite would commit after each statement, which is
  // far slower.
  device.exec('BEGIN');
  // The whole sequence runs twice, not each entry twice in a row. The second pass thus applies
  // early changes to a file that has already reached the end of the day, and must still end in the
  // same place.
  for (const { Mode, Ordinal, Query } of [...entries, ...entries]) {
    // Mode 0 carries plain SQL. The other modes carry the parameters as a JSON array, and Ordinal
    // picks the statement.
    if (Mode === 0) device.exec(Query);
    else device.run(RACING_STATEMENTS[Ordinal].SQL, JSON.parse(Query));
  }
  device.exec('COMMIT');

  const day = device.all(
    `SELECT RaceNum, Censored, (SELECT COUNT(*) FROM Dividend WHERE RaceID = Race.ID AND Pool = 1) paid,
      (SELECT COUNT(*) FROM RaceHorse WHERE RaceID = Race.ID AND FinishPlace IS NULL AND HorseNum > 0) open
     FROM Race WHERE DATE(RaceDateTime) = '${season.today}'`,
  ) as { RaceNum: number; Censored: number; paid: number; open: number }[];
  expect(day).toHaveLength(10);
  for (const { Censored, paid, open, RaceNum } of day) {
    // In order: dividends in pool 1, numbered runners without a place, and the void mark. Race 9
    // is the void one and pays nothing, yet none of its runners may be left open; each other race
    // has exactly one such dividend.
    expect([paid, open, Censored], `race ${RaceNum}`).toEqual(RaceNum === 9 ? [0, 0, 1] : [1, 0, 0]);
  }
  // Pool 10 spans two races and is kept with the later one. The former is found by ID - 1, which
  // works because the races of a day have ids without gaps. With race 9 void, race 10 must have no
  // such dividend; the first of the two checks makes sure that there are any at all.
  const doubles = 'SELECT COUNT(*) FROM Dividend JOIN Race Former ON Former.ID = RaceID - 1 WHERE Pool = 10';
  expect(count(`${doubles} AND Former.Censored = 0`, device)).toBeGreaterThan(0);
  expect(count(`${doubles} AND Former.Censored > 0`, device)).toBe(0);
  const isTheirs = '(One.JockeyID = Challenge.JockeyID OR One.TrainerID = Challenge.TrainerID)';
  // Works the points out anew from the places: 12 for a first, 6 for a second, 4 for a third, and
  // nothing from a void race. Two wins and a third make 28. SUM over no rows is NULL, which is
  // taken as 0 below.
  const challenge = device.all(
    `SELECT Point, (SELECT SUM((FinishPlace = 1) * 12 + (FinishPlace = 2) * 6 + (FinishPlace = 3) * 4)
       FROM Race JOIN RaceHorse One ON RaceID = Race.ID
       WHERE DATE(RaceDateTime) = RaceDate AND Censored = 0 AND ${isTheirs}) earned
     FROM ChallengePoint Challenge`,
  );
  expect(challenge.map(({ Point }) => Point)).toEqual(challenge.map(({ earned }) => earned ?? 0));
  // These totals must have moved along with the results, and only once although the log ran twice.
  // The queries compare with IS NOT, so a total that is missing altogether, NULL after the LEFT
  // JOIN, counts as a difference too.
  for (const sql of MISCOUNTED) expect(count(sql, device), sql).toBe(0);
  // By the end of the day the entries have given way to the card of the next meeting, whose races
  // are counted next. As text, the day followed by ' 24' sorts after each time of that day and
  // before the following date.
  expect(count('SELECT COUNT(*) FROM Entry', device)).toBe(0);
  expect(
    count(`SELECT COUNT(*) FROM Race WHERE RaceDateTime > '${season.today} 24'`, device),
  ).toBeGreaterThan(5);
  // The grades of the next card are not in the change log but in a table of their own. They are
  // run last, once the runners to whom they belong are there.
  for (const { Query } of server.all('SELECT Query FROM FinesseEntry')) device.exec(String(Query));
  const ungraded = `SELECT COUNT(*) FROM RaceHorse JOIN Race ON Race.ID = RaceID
    LEFT JOIN RaceHorseAlertGrade Grade USING (RaceID, HorseID)
    WHERE RaceDateTime > '${season.today} 24' AND ifnull(AlertTotalGrade, 0) = 0`;
  // The LEFT JOIN keeps runners without a grade row, and ifnull turns both a missing row and a
  // NULL grade into 0, so either case is counted.
  expect(count(ungraded, device)).toBe(0);
  server.close();
  device.close();
});
