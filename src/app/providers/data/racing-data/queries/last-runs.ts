import { type Row } from '#app/platform/sqlite/sqlite.types';
import { Constants } from '#app/util/constants';
import { type CardKind } from '#app/util/constants/sql/last-runs';
import { Util } from '#app/util/util';
import { type Db, getRows } from '#app/providers/data/connection/query';
import {
  getDisplayRunOrder,
  getLast3RunningPositionExceptLast,
  getLastRunningPosition,
  getLoseLength,
} from './form-records';

/** What the horses of a card did last. */
export interface LastRuns {
  /** The last race; a barrier trial since then does not count. */
  raceOf(horseID: number): Row | undefined;
  /** The record of the last run, race or trial. A horse that never ran has one, too, without a run. */
  historyOf(horse: Row, raceDate: string): Row;
}

export async function getLastRuns(db: Db, kind: CardKind, cardId: number): Promise<LastRuns> {
  const rows = await getRows(db, Constants.SQL_LAST_RUNS(kind), [cardId]);
  const runsOf = (horseID: number) => rows.filter((row) => row['HorseID'] === horseID);
  return {
    raceOf: (horseID) => runsOf(horseID).find((run) => run['IsRaceHistory']),
    historyOf: ({ HorseID, HorseName }, raceDate) => {
      const [run] = runsOf(HorseID).sort((a, b) => (a['RunDateTime'] < b['RunDateTime'] ? 1 : -1));
      return { hasDeadHeats: false, HorseName, ...(run && describe(db, run, raceDate)) };
    },
  };
}

function describe(db: Db, run: Row, raceDate: string): Row {
  const { IsRaceHistory, RunDateTime, RaceCourse, Track, RaceDistance, WinningOdds } = run;
  const days = Util.getDaysBetween(
    Util.createDateFromString(raceDate),
    Util.createDateFromString(RunDateTime),
  );
  return {
    ...run,
    LastRaceDaysPassed: days,
    LastRaceDistance: IsRaceHistory ? Util.metresOfDistance(RaceDistance) : RaceDistance,
    raceCourseDisplayed: Util.getRaceCourseDisplayed(RaceCourse, Track, RaceDistance, !IsRaceHistory),
    LastWeight: run['Weight'],
    LastHorseRating: run['HorseRating'],
    LastDraw: run['Draw'],
    FormattedRunOrder: IsRaceHistory ? runOrder(run) : getDisplayRunOrder(run),
    FormattedLastLoseLength: getLoseLength(db, run['LoseLength']),
    FirstPlaceDeadHeat: deadHeat(run, 'First'),
    SecondPlaceDeadHeat: deadHeat(run, 'Second'),
    ThirdPlaceDeadHeat: deadHeat(run, 'Third'),
    FormattedPrevNightWinningOdds: formatOdds(run['PrevNightWinningOdds']),
    FormattedLast5MinWinningOdds: formatOdds(run['Last5MinWinningOdds']),
    FormattedWinningOdds: formatOdds(WinningOdds),
    LastWinningOdds: WinningOdds ?? 0,
    WinningOddsColour: Util.getWinningOddsColour(
      run['WinningOddsColour'],
      run['Last5MinWinningOdds'],
      WinningOdds,
      run['Censored'],
      run['Scratched'],
    ),
  };
}

/** The last three positions, or as many as the horse has. */
function runOrder(run: Row): string {
  const last = getLastRunningPosition(run);
  const order = `${getLast3RunningPositionExceptLast(run)}${last === -1 ? '' : last}`.trim();
  // The wide gap is for screens that highlight the last position.
  return order.replaceAll(Constants.DOUBLE_SPACE, Constants.SPACE);
}

/** The names of two horses that share a place. */
function deadHeat(run: Row, place: 'First' | 'Second' | 'Third'): string[] | null {
  return run[`${place}2HorseID`] == null ? null : [run[`${place}1HorseName`], run[`${place}2HorseName`]];
}

/** Below 1 there are none. */
const formatOdds = (odds: number | null) => (odds ? Util.convertOddsTruncate(odds) : null);
