import { HORSES_WITH_RACING_ALERT } from '#app/util/constants/sql/racing-alerts';
import { type HORSE_FAV_TYPE } from '#app/util/enums/preferences';
import { Util } from '#app/util/util';

// What statistics with a row a runner have in common.

/** What every row says of its runner. */
export interface StatisticsRow {
  RaceID: number;
  HorseID: number;
  /** Below 0 on a reserve. */
  HorseNum: number;
  DisplayHorseNum: string;
  Scratched: number;
  HorseTW: string;
  HorseCN: string;
  HorseEN: string;
  JockeyTW: string | null;
  JockeyCN: string | null;
  JockeyEN: string | null;
  HasRacingAlert: number;
  /** The user's mark; null on a horse without one. */
  Type: HORSE_FAV_TYPE | null;
  Color: number | null;
}

/** Whoever left the gates has run, also without a place. */
export const STARTED = Util.inSql.hasStarted('Past.FinishPlace');
/** Of those who have run: behind the first three, or without a place. */
export const BEHIND = `NOT ${Util.inSql.isPlaced('FinishPlace')}`;

export const runnerOf = (scratched = 'Runner.Scratched') => `
  Runner.RaceID, Runner.HorseID, Runner.HorseNum, ${scratched} AS Scratched,
  HorseText.ZH_TW AS HorseTW, HorseText.ZH_CN AS HorseCN, HorseText.EN AS HorseEN,
  JockeyText.ZH_TW AS JockeyTW, JockeyText.ZH_CN AS JockeyCN, JockeyText.EN AS JockeyEN,
  Runner.HorseID IN (${HORSES_WITH_RACING_ALERT}) AS HasRacingAlert, Mark.Type, Mark.Color`;

export const runnersOf = (table = 'RaceHorse') => `
  FROM ${table} Runner
  JOIN Horse ON Horse.ID = Runner.HorseID
  LEFT JOIN Message HorseText ON HorseText.ID = Horse.HorseNameMsgID
  LEFT JOIN Jockey ON Jockey.ID = Runner.JockeyID
  LEFT JOIN Message JockeyText ON JockeyText.ID = Jockey.JockeyNameMsgID
  LEFT JOIN HorsePreferences Mark ON Mark.RaceID = Runner.RaceID AND Mark.HorseID = Runner.HorseID`;

/** What a `StatisticsRow` says, and of whom. */
export const RUNNER = runnerOf();
export const RUNNERS = runnersOf();

export const orZero = (count: string) => `coalesce(Record.${count}, 0) AS ${count}`;

export function withNumbers<T extends StatisticsRow>(rows: T[]): T[] {
  for (const row of rows) Util.setDisplayHorseNum(row);
  return rows;
}

export const percentage = (count: number | null, total: number | null) =>
  total ? Math.round(((count ?? 0) / total) * 100) : null;

/** First, second and third places of so many starts, and what they make in whole percent; null without a start. */
export interface PlaceCounts {
  FirstPosCount: number;
  SecondPosCount: number;
  ThirdPosCount: number;
  RaceCount: number;
  WinPercentage: number | null;
  PlacePercentage: number | null;
}

export function withRates<T extends PlaceCounts>(row: T): T {
  const { FirstPosCount, SecondPosCount, ThirdPosCount, RaceCount } = row;
  return {
    ...row,
    WinPercentage: percentage(FirstPosCount, RaceCount),
    PlacePercentage: percentage(FirstPosCount + SecondPosCount + ThirdPosCount, RaceCount),
  };
}
