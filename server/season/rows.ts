/*
 * Turns races and runners into column values, both for the card before a race and for the result
 * after it. outcomeOf condenses one performance into an Outcome, which runnerRow merges with the
 * runner's card data; raceRow does the same for the race with an optional result. Until a result
 * exists, the columns that depend on it are mostly undefined, and flags such as Scratched are 0.
 */
import { hearsay, incident, inShort } from './comments';
import { seasonOf } from './clock';
import type { RacePlan, Runner } from './field';
import { styleOf } from './horses';
import type { Quote } from './prices-and-dividends';
import type { Random } from './random';
import type { Performance, RaceResult } from './run';
import type { Messages, RowValues } from './writer';

/** The race's whole row; what the card lacks is filled in by the result. */
export function raceRow(race: RacePlan, messages: Messages, result?: RaceResult): RowValues {
  const { distance, going } = race;
  // Such turf gets a reading that rises with the going: 2 gives 2.4 + 0.34, written as 2.74.
  // All-weather races carry the fixed Clegg figure in its place.
  const isMeasured = !distance.allWeather && going !== 15;
  const placed = result && placedHorses(result);
  return {
    ID: race.id,
    RaceNum: race.number,
    RaceDateTime: race.start,
    Season: seasonOf(race.start),
    Class: race.classCode,
    RaceClass: race.raceClass,
    Track: race.rail,
    RaceDistance: distance.code,
    RaceCourse: distance.course,
    KeyRace: race.keyRace ? 1 : 0,
    FinishPhoto: undefined,
    TrackCondition: going,
    PenetrometerReading: isMeasured ? (2.4 + going * 0.17).toFixed(2) : null,
    CleggHammerReading: distance.allWeather ? '85' : null,
    SeasonRaceNum: undefined,
    Censored: 0,
    RaceNameMsgID: messages.id(race.name),
    RaceCommentMsgID: undefined,
    SectionTime: result?.sections,
    CumulativeTime: result?.cumulative,
    PaceColour: result?.pace,
    First1HorseID: placed?.[0][0],
    First2HorseID: placed?.[0][1],
    Second1HorseID: placed?.[1][0],
    Second2HorseID: placed?.[1][1],
    Third1HorseID: placed?.[2][0],
    Third2HorseID: placed?.[2][1],
  };
}

/** Who came first, second and third; two horses share a place in a dead heat. */
function placedHorses({ performances }: RaceResult): number[][] {
  // A dead heat for first gives [[a, b], [], [c]], so both Second columns stay undefined. Places
  // beyond third find no list, and the optional call drops them.
  const placed: number[][] = [[], [], []];
  for (const { place, runner } of performances) placed[place - 1]?.push(runner.horse.id);
  return placed;
}

/** What the result says of a runner. */
export interface Outcome {
  place: number;
  margin: number;
  calls?: readonly number[];
  /**
   * Holds UNTIMED, not an empty list, when the horse has no times.
   */
  sections: readonly number[];
  cumulative?: readonly number[];
  /**
   * The last section against the leaders': 0 for about level, 1 for faster, 2 for slower.
   */
  pace?: number;
  isFastest?: boolean;
  comments?: number | null;
  shortComment?: number | null;
  incident?: number | null;
  /**
   * outcomeOf leaves this unset, so runners that go through it get Scratched 0.
   */
  isWithdrawn?: boolean;
}

/** The runner's whole row; before the race it has no outcome. */
export function runnerRow(race: RacePlan, runner: Runner, quote?: Quote, outcome?: Outcome): RowValues {
  const { horse } = runner;
  // Must still be the run before this race, or ClassChange would compare the race with itself.
  // From class 4 to class 3 gives 1, from 3 to 4 gives -1, and a first run gives 0.
  const { last } = horse;
  const style = styleOf(horse);
  // A reserve has no draw and carries its order as a negative number, so second reserve is -2 and
  // cannot clash with a runner's number. Final and five-minute odds wait for an outcome, while the
  // previous night's odds appear as soon as there is a quote.
  return {
    ID: runner.id,
    RaceID: race.id,
    HorseID: horse.id,
    HorseNum: runner.reserve ? -runner.reserve : runner.number,
    StandByOrder: runner.reserve,
    FinishPlace: outcome?.place,
    Scratched: outcome?.isWithdrawn ? 1 : 0,
    TrackworkRating: (horse.id + race.id) % 4,
    JockeyID: runner.jockey + 1,
    TrainerID: horse.trainer + 1,
    Draw: runner.reserve ? null : runner.draw,
    Weight: runner.weight,
    Allowance: runner.allowance,
    HorseRating: runner.rating,
    HorseWeight: runner.bodyWeight,
    HorseGear: runner.gear.join('/') || null,
    RunOrder: outcome?.calls,
    LoseLength: outcome?.margin,
    SelfSectionTime: outcome?.sections,
    SelfCumulativeTime: outcome?.cumulative,
    PaceColour: outcome?.pace,
    RaceHorseFastestLastSection: outcome?.isFastest ? 1 : 0,
    WinningOdds: outcome && quote?.win,
    WinningOddsColour: outcome && quote?.favourite ? 1 : 0,
    Last5MinWinningOdds: outcome && quote?.fiveMinutes,
    PrevNightWinningOdds: quote?.night,
    RunCommentsMsgID: outcome?.comments,
    ShortCommentMsgID: outcome?.shortComment,
    RaceIncidentMsgID: outcome?.incident,
    ClassChange: last ? Math.sign(last.raceClass - race.raceClass) : 0,
    IsPace: style === 'pace' ? 1 : 0,
    IsOffPace: style === 'offPace' ? 1 : 0,
    IsCloser: style === 'closer' ? 1 : 0,
  };
}

export function outcomeOf(
  random: Random,
  messages: Messages,
  result: RaceResult,
  performance: Performance,
): Outcome {
  const { runner, sections, cumulative, calls, place, margin } = performance;
  // Undefined for a horse that did not finish, whose sections are empty; its pace then becomes 0
  // and it is never the fastest.
  const last = sections[sections.length - 1];
  // Taken from the best time at each call, which different horses may have set, so perhaps nobody
  // ran this exact section.
  const leader = result.sections[result.sections.length - 1];
  // The fields are evaluated in order, and hearsay, chance and incident share one random stream,
  // so reordering them would change the drawn texts. For pace, 2300 against a leading 2340 is 40
  // faster and gives 1, while a gap under 25 counts as level.
  return {
    place,
    margin,
    calls,
    sections: sections.length ? sections : UNTIMED,
    cumulative,
    pace: !last || Math.abs(last - leader) < 25 ? 0 : last < leader ? 1 : 2,
    isFastest: last === result.fastest,
    comments: hearsay(random, messages, performance, result.performances.length),
    shortComment: inShort(messages, performance, result.performances.length),
    incident: random.chance(0.28) ? incident(random, messages, runner.horse) : null,
  };
}

/** The mark of a horse without times of its own. */
export const UNTIMED = [-1];
