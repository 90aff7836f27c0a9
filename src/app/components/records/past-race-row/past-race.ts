import { type HorseFormRecord } from '#app/model/horse-form-record';
import { Constants } from '#app/util/constants';
import { RaceClassShort } from '#app/util/enums/race';
import { TrackCondition, TrackConditionAbbv, TrackConditionShort } from '#app/util/enums/going';
import { type Placing, placingOf } from '#app/util/helpers/placing';
import { Util } from '#app/util/util';

/** What a form line prints in place of a figure that there is none of. */
export const MISSING = '--';
/** A row has room for these; the enlarged record shows all. */
const MOST_GEAR = 3;

/** What a row and the enlarged record say of a past race beyond the texts of the record itself. */
export interface PastRace extends Placing {
  /** Shared it with another horse. */
  isDeadHeat: boolean;
  /** Translation keys. */
  going: string;
  raceClass: string;
  draw: string;
  gear: string;
  positions: string;
  lastPosition: string;
  oddsMark: string;
  /** All but the last one, which is told apart. */
  sections: string[];
  lastSection: string;
  /** There is a replay, and a photo of the finish. */
  hasFilm: boolean;
  /** Translation key of the days since the last race, or for a first race since the last trial. */
  since: string;
  days: number;
  comment: string;
}

export function describePastRace(record: HorseFormRecord): PastRace {
  const { FinishPlace: code, Censored, selfSectionNum, selfSectionTimeList: times } = record;
  const { DaysBetweenPreviousRaceDate: lastRace, daysBetweenFirstWorkoutDate: lastTrial } = record;
  const placing = placingOf(code, Censored > 0);
  const own = record.displayTopThreeHorses.indexOf(Constants.CHAR_TRIANGLE);
  return {
    ...placing,
    isDeadHeat: !!placing.finishPlace && !!record.displayDeadHeat[own],
    going: goingOf(record.TrackCondition),
    raceClass: RaceClassShort[record.Class] ?? '',
    draw: drawOf(record.Draw),
    gear: mainGear(record.alHorseGear).join(' '),
    positions: record.runningPositionExceptLast.trim().replace(/\s+/g, ' '),
    lastPosition: record.lastRunningPosition > 0 ? String(record.lastRunningPosition) : '',
    oddsMark: Util.oddsMarkOf({ ColourCode: record.computedWinningOddsColour ?? 0 }),
    sections: times.filter((_, i) => i !== selfSectionNum - 1),
    lastSection: times[selfSectionNum - 1] ?? '',
    hasFilm: placing.hasRun && !!record.VideoUrl,
    since: lastRace ? 'daysOnly' : lastTrial < 0 ? '' : 'daysAfterTrial',
    days: lastRace || lastTrial,
    comment: record.shortCommentList.filter(Boolean).join(Constants.isEnglish() ? ', ' : '，'),
  };
}

/** Translation key. The rare ones have no abbreviation. */
export function goingOf(going: number): string {
  const names =
    going < TrackCondition.TrackCondition_Not_Available ? TrackConditionAbbv : TrackConditionShort;
  return names[going] ?? '';
}

/** Ringed in Chinese. */
export function drawOf(draw?: number | null): string {
  if (!draw || draw < 0) return MISSING;
  return Constants.isEnglish() ? `(${draw})` : Util.getDrawUnicode(draw);
}

/** Gear that was taken off, marked by "-", gives way first. */
export function mainGear(gear: readonly string[]): string[] {
  if (gear.length <= MOST_GEAR) return [...gear];
  const isOff = (item: string) => item.includes('-');
  return [...gear.filter((item) => !isOff(item)), ...gear.filter(isOff)].slice(0, MOST_GEAR);
}
