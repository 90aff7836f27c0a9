import { type RaceCardHorse } from '#app/model/race-card-horse';
import { HorseFinesseGrade } from '#app/util/enums/index';
import { type PriorityIcon } from '#app/util/helpers/mark-icons';
import { Constants } from '#app/util/constants';
import { Util } from '#app/util/util';

/** Data of an inline picture of the newer kind, which fills its whole square. */
const NEW_RACE_COLOUR = 'data:image/gif;base64,iVBOR';
const GEAR_IN_LINE = 3;
const ICONS_IN_COLUMN = 3;
const MISSING = '--';

/** What a row says of its horse, ready to show: worked out when the horse arrives, not on each pass. */
export interface RunnerTexts {
  age: number;
  raceColour: string;
  isNewRaceColour: boolean;
  /** In Chinese one entry a character, so that a name of two fills the width of four. */
  nameParts: string[];
  /** About how wide the name is, in letters as wide as they are high. */
  nameWidth: number;
  /** Ringed in Chinese; a dash without one. */
  draw: string;
  jockey: string;
  /** Needs smaller letters. */
  isLongJockey: boolean;
  /** "-3", or empty. */
  allowance: string;
  hasRating: boolean;
  rating: string;
  /** Empty when the rating is the same. */
  ratingChange: string;
  ratingIcon: string;
  /** Null until the horse has been weighed. */
  horseWeight: number | null;
  gear: string;
  moreGear: string;
  grade: string;
  /** Empty without a grade. */
  gradeIcon: string;
  icons: PriorityIcon[][];
  /** A race or a trial. */
  hasRun: boolean;
  /** Reserves have none, and those of a scratched runner are gone. */
  hasOdds: boolean;
  result: Result | null;
}

export interface Result {
  /** Medal of the first four. */
  medal?: string;
  /** The place, or why there is none. */
  text: string;
}

const RATING_ICONS = ['down', 'avg', 'up'].map((trend) => `./assets/imgs/ico-rating-trend-${trend}.svg`);

export function describeRunner(horse: RaceCardHorse, isEnglish: boolean): RunnerTexts {
  const raceColour = Util.getRaceColour(horse.RaceColour);
  const gear = horse.HorseGearList ?? [];
  const rating = horse.HorseRating ?? -1;
  const grade = horse.AlertTotalGrade ? HorseFinesseGrade[horse.AlertTotalGrade]! : '';
  return {
    age: Util.getHorseAge(horse.DateOfBirth),
    raceColour,
    isNewRaceColour: raceColour.startsWith(NEW_RACE_COLOUR),
    nameParts: isEnglish ? [horse.HorseName] : [...horse.HorseName],
    nameWidth: isEnglish ? widthOf(horse.HorseName) : horse.HorseName.length,
    draw: String((isEnglish ? horse.Draw : Util.getDrawUnicode(horse.Draw)) || '-'),
    jockey: horse.JockeyName || MISSING,
    isLongJockey: (horse.JockeyName?.length ?? 0) > (isEnglish ? 13 : 4),
    allowance: horse.Allowance ? `-${horse.Allowance}` : '',
    hasRating: rating >= 0,
    rating: rating < 0 ? MISSING : horse.DisplayHorseRating,
    ratingChange: rating < 0 || Number(horse.RatingChange) === 0 ? '' : horse.RatingChange,
    ratingIcon: RATING_ICONS[(horse.RatingTrend ?? 0) + 1]!,
    horseWeight: horse.HorseWeight || null,
    gear: gear.slice(0, GEAR_IN_LINE).join(' '),
    moreGear: gear.slice(GEAR_IN_LINE).join(' '),
    grade,
    gradeIcon: grade && `./assets/imgs/grade-${grade}.svg`,
    icons: Util.getHorsePriorityImageSrc(horse, ICONS_IN_COLUMN) ?? [],
    hasRun: horse.RaceHistory?.IsRaceHistory !== undefined,
    hasOdds: horse.HorseNum > 0 && horse.Scratched !== 1,
    // The stamp says it of a scratched runner.
    result: horse.Scratched === 1 ? null : describeResult(horse.FinishPlace),
  };
}

/** Of Latin letters. The browser would have to lay out each row twice to tell. */
export function widthOf(name: string): number {
  const slim = name.match(/[fijlrtI' ]/g)?.length ?? 0;
  const broad = name.match(/[mwMW]/g)?.length ?? 0;
  return (name.length * 51 - slim * 24 + broad * 23) / 100;
}

/** Null before the result is known. */
function describeResult(finishPlace: number | null): Result | null {
  const text = Util.resultOf(finishPlace);
  return text ? { medal: Constants.raceMedalImages[finishPlace! - 1], text } : null;
}
