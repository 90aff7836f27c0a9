import { type RaceCardHorse } from '#app/model/race-card-horse';
import { type RaceCourseDisplayed } from '#app/model/race-course-displayed';
import { Util } from '#app/util/util';

export type RaceHistory = RaceCardHorse['RaceHistory'];

const MISSING = '--';
/** Stands for the row's own horse. */
const OWN = '▲';
const PLACES = ['First', 'Second', 'Third'] as const;

/** The last run, ready to show. */
export interface LastRun {
  days: string;
  /** Translation key that follows the number of days. */
  daysUnit: string;
  isTrial: boolean;
  course: RaceCourseDisplayed | null;
  distance: string;
  jockey: string;
  shortJockey: string;
  weight: string;
  trainer: string;
  rating: string;
  draw: string;
  comment: string;
  /** For who has the room. */
  fullComment: string;
  /** The running positions up to the last one, which is the place that the horse took. */
  before: string;
  position: string;
  /** Rich text. */
  margin: string;
  firstThree: Placed[];
  /** The evening before, five minutes before the start, and at the off. */
  odds: string[];
  finalOdds: string;
  oddsMark: string;
}

/** Who shared the place; none is empty. */
interface Placed {
  place: number;
  names: string;
  isDeadHeat: boolean;
}

/** Null for a horse that never ran. */
export function describeLastRun(
  run: RaceHistory | null | undefined,
  horseID: number | string | undefined,
  viewMode: unknown,
): LastRun | null {
  if (!run || run.IsRaceHistory === undefined) return null;
  const isTrial = run.IsRaceHistory === 0;
  const days = run.LastRaceDaysPassed;
  const positions = text(run.FormattedRunOrder).split(/\s+/);
  const isShort = isTrial && days != null && viewMode == null;
  const daysUnit = isShort ? 'numOfDaysBeforeShort' : 'numOfDaysBeforeDetailView';
  return {
    days: text(days) || MISSING,
    daysUnit: Number(days) === 1 ? 'oneDayBefore' : daysUnit,
    isTrial,
    course: run.raceCourseDisplayed ?? null,
    distance: (run.LastRaceDistance && run.raceCourseDisplayed?.raceDistanceDisplayed) || MISSING,
    jockey: run.LastJockeyFullName || run.LastJockeyAbbv || MISSING,
    shortJockey: run.LastJockeyAbbv || run.LastJockeyFullName || MISSING,
    weight: text(run.LastWeight),
    trainer: text(run.TrainerNameAbbv),
    rating: (run.LastHorseRating ?? 0) < 0 ? '' : text(run.LastHorseRating),
    draw: Util.getDrawUnicode(run.LastDraw) || MISSING,
    comment: run.ShortComment || text(run.RawComment),
    fullComment: run.RawComment || text(run.ShortComment),
    before: positions.slice(0, -1).join(' '),
    position: positions.at(-1) || MISSING,
    margin: text(run.FormattedLastLoseLength),
    firstThree: PLACES.map((place, i) => ({
      place: i + 1,
      names: namesAt(run, place, horseID),
      isDeadHeat: run[`${place}2HorseID`] != null,
    })).filter(({ names }) => names),
    odds: (['PrevNight', 'Last5Min', ''] as const).map(
      (time) => run[`Formatted${time}WinningOdds`] ?? MISSING,
    ),
    finalOdds: `${(run.LastWinningOdds ?? 0) > 0 ? '' : MISSING}${text(run.FormattedWinningOdds)}`,
    oddsMark: Util.oddsMarkOf({ ColourCode: run.WinningOddsColour }),
  };
}

/** One horse, or two in a dead heat. */
function namesAt(
  run: RaceHistory,
  place: (typeof PLACES)[number],
  horseID: number | string | undefined,
): string {
  return ([1, 2] as const)
    .map((nth) => {
      const id = run[`${place}${nth}HorseID`];
      if (id == null) return '';
      return String(id) === String(horseID) ? OWN : text(run[`${place}${nth}HorseName`]);
    })
    .filter(Boolean)
    .join('=');
}

const text = (value: unknown) => (value == null ? '' : String(value));
