import { type HorseFormRecord } from '#app/model/horse-form-record';
import { type JockeyTrainerRecord } from '#app/providers/data/racing-data/queries/horse-summaries';
import { FIRM_TURF, YIELDING_TURF } from '#app/util/enums/going';
import { hasStarted } from '#app/util/helpers/placing';

/** How often a horse started, won, came second and third, and was behind those. */
export interface Tally {
  /** Translation key. */
  label: string;
  starts: number;
  firsts: number;
  seconds: number;
  thirds: number;
  others: number;
}

export interface HorseRecord {
  /** The latest first. */
  seasons: Tally[];
  total: Tally;
  /** The three kinds of track that most races are run on, and any other that the horse has been to. */
  tracks: Tally[];
  /** On turf, firm and yielding. */
  goings: Tally[];
  /** With today's jockey. */
  jockey: Tally;
}

/** What today's jockey has done for the trainer this season, on all horses. */
export function cooperationOf(record: JockeyTrainerRecord): Tally {
  const { firstPosCount: firsts, secondPosCount: seconds, thirdPosCount: thirds, loseCount: others } = record;
  const starts = firsts + seconds + thirds + others;
  return { label: 'jockeyForTrainer', starts, firsts, seconds, thirds, others };
}

const GOINGS = [
  { label: 'firmTurf', from: FIRM_TURF[0], to: FIRM_TURF[1] },
  { label: 'yieldingTurf', from: YIELDING_TURF[0], to: YIELDING_TURF[1] },
];

const TRACKS = ['ShaTinTurfTrack', 'AllWeatherTrack', 'HappyValleyTurfTrack'];

/** A horse that was withdrawn has not started, and a void race counts for nobody. */
export function recordOf(races: readonly HorseFormRecord[], jockeyId: number | null): HorseRecord {
  const runs = races.filter(({ FinishPlace, Censored }) => !Censored && hasStarted(FinishPlace));
  const tally = (label: string, counted: readonly HorseFormRecord[]): Tally => {
    const [firsts, seconds, thirds] = [1, 2, 3].map(
      (place) => counted.filter(({ FinishPlace }) => FinishPlace === place).length,
    ) as [number, number, number];
    const starts = counted.length;
    return { label, starts, firsts, seconds, thirds, others: starts - firsts - seconds - thirds };
  };
  const tallies = (labels: Iterable<string>, by: 'SeasonDisplay' | 'trackDisplayed') =>
    [...new Set(labels)].map((label) =>
      tally(
        label,
        runs.filter((run) => run[by] === label),
      ),
    );
  return {
    seasons: tallies(
      runs.map((run) => run.SeasonDisplay),
      'SeasonDisplay',
    ),
    total: tally('total', runs),
    tracks: tallies([...TRACKS, ...runs.map((run) => run.trackDisplayed)], 'trackDisplayed'),
    goings: GOINGS.map(({ label, from, to }) =>
      tally(
        label,
        runs.filter(({ TrackCondition: going }) => going >= from && going <= to),
      ),
    ),
    jockey: tally(
      'jockey',
      runs.filter(({ JockeyID }) => JockeyID === jockeyId),
    ),
  };
}
