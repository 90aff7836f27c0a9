import { type BoardRunner } from '#app/model/board-row';
import { type Sql } from '#app/platform/sqlite/sqlite.types';
import { Constants } from '#app/util/constants';
import { cardHorses } from '#app/util/constants/sql/race-cards';
import { PoolType } from '#app/util/enums/odds';
import { convertOdds } from '#app/util/helpers/odds';
import { setDisplayHorseNum } from '#app/util/helpers/race-labels';
import { getRows, groupRows } from '#app/providers/data/connection/query';
import { type HorsePreference } from '#app/providers/data/user-data/queries/horse-preferences';
import { showPreference } from './card-horses';
import { type Entry } from './races';

export interface MeetingRunner extends BoardRunner {
  JockeyID: number | null;
  TrainerID: number | null;
}

/**
 * All who run at a meeting or are entered for it, by number, then the reserves, the one with the longest wait first. Who
 * was withdrawn is among them, also when a reserve has the number now.
 */
export async function getMeetingRunners(
  sql: Sql,
  races: readonly Entry[],
  isEntryCard: boolean,
  isSuper: boolean,
): Promise<MeetingRunner[]> {
  const [table, card] = isEntryCard
    ? (['EntryHorse', 'EntryID'] as const)
    : (['RaceHorse', 'RaceID'] as const);
  const ofMeeting = `Runner.${card} IN (${idsOf(races)})`;
  const [runners, replaced, marks] = await Promise.all([
    getRows<MeetingRunner>(sql, cardHorses(table, ofMeeting)),
    isEntryCard ? [] : getRows<MeetingRunner>(sql, cardHorses('RaceHorseReplaced', ofMeeting)),
    getRows<HorsePreference>(sql, `SELECT * FROM HorsePreferences WHERE RaceID IN (${idsOf(races)})`),
  ]);
  const numberOf = new Map(races.map(({ RaceID, RaceNum }) => [RaceID, RaceNum]));
  const markOf = new Map(marks.map((mark) => [keyOf(mark), mark]));
  for (const runner of replaced) runner.Scratched = 1;
  for (const runner of [...runners, ...replaced]) {
    setDisplayHorseNum(runner);
    showPreference(runner, markOf.get(keyOf(runner)));
    runner.RaceNum = numberOf.get(runner.RaceID)!;
    // Two characters tell the horses of a race apart. English names are cut where they are drawn.
    runner.ShortHorseName = Constants.isEnglish() ? runner.HorseName : runner.HorseName.slice(0, 2);
  }
  if (isSuper) await addOddsBefore(sql, races, runners);
  return [...runners, ...replaced].sort(byNumber);
}

export const idsOf = (races: readonly Entry[]) => races.map(({ RaceID }) => Number(RaceID)).join(', ');

const keyOf = ({ RaceID, HorseID }: { RaceID: number; HorseID: number }) => `${RaceID}-${HorseID}`;

const byNumber = ({ HorseNum: a }: BoardRunner, { HorseNum: b }: BoardRunner) =>
  Number(a < 0) - Number(b < 0) || a - b;

/** The last five of the readings that the captures mark as those to compare. */
async function addOddsBefore(
  sql: Sql,
  races: readonly Entry[],
  runners: readonly BoardRunner[],
): Promise<void> {
  const rows = await getRows<{ Runner: string; OddValue: number }>(
    sql,
    `SELECT RaceID || '-' || CAST(Horse AS INTEGER) AS Runner, OddValue FROM OvernightOdds
    WHERE RaceID IN (${idsOf(races)}) AND PoolType = ${PoolType.Dividend_Win} AND IsKeyCapture = 1 AND OddValue > 0
    ORDER BY CaptureTime`,
  );
  const ofRunner = groupRows(rows, 'Runner');
  for (const runner of runners) {
    const odds = (ofRunner.get(`${runner.RaceID}-${runner.HorseNum}`) ?? [])
      .slice(-5)
      .map(({ OddValue }) => OddValue);
    runner.Odds = odds.map(convertOdds);
    runner.OddChange = odds.length > 1 ? Math.round((odds.at(-1)! / odds[0]! - 1) * 100) : null;
  }
}
