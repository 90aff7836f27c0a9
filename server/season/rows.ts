import { hearsay, incident } from './comments';
import { seasonOf } from './clock';
import type { RacePlan, Runner } from './field';
import type { Quote } from './odds';
import type { Random } from './random';
import type { Performance, RaceResult } from './run';
import type { Messages, RowValues } from './writer';

/** The race as it stands on the card. */
export function raceRow(race: RacePlan, messages: Messages): RowValues {
  const { distance, going } = race;
  const measured = !distance.allWeather && going !== 15;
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
    TrackCondition: going,
    PenetrometerReading: measured ? (2.4 + going * 0.17).toFixed(2) : null,
    CleggHammerReading: distance.allWeather ? '85' : null,
    RaceNameMsgID: messages.id(race.name),
  };
}

/** What the result adds to it. */
export function raceResultRow(result: RaceResult): RowValues {
  const at = (place: number) =>
    result.performances.filter((one) => one.place === place).map(({ runner }) => runner.horse.id);
  const [first, second, third] = [at(1), at(2), at(3)];
  return {
    SectionTime: result.sections,
    CumulativeTime: result.cumulative,
    PaceColour: result.pace,
    First1HorseID: first[0] ?? null,
    First2HorseID: first[1] ?? null,
    Second1HorseID: second[0] ?? null,
    Second2HorseID: second[1] ?? null,
    Third1HorseID: third[0] ?? null,
    Third2HorseID: third[1] ?? null,
  };
}

export function runnerRow(race: RacePlan, runner: Runner, quote?: Quote): RowValues {
  const { horse } = runner;
  return {
    ID: runner.id,
    RaceID: race.id,
    HorseID: horse.id,
    HorseNum: runner.number,
    JockeyID: runner.jockey + 1,
    TrainerID: horse.trainer + 1,
    Draw: runner.draw,
    Weight: runner.weight,
    Allowance: runner.allowance,
    HorseRating: runner.rating,
    HorseWeight: runner.bodyWeight,
    HorseGear: runner.gear.join('/') || null,
    TrackworkRating: (horse.id + race.id) % 4,
    IsPace: horse.style < 0.3 ? 1 : 0,
    IsOffPace: horse.style >= 0.3 && horse.style < 0.65 ? 1 : 0,
    IsCloser: horse.style >= 0.65 ? 1 : 0,
    ClassChange: horse.last ? Math.sign(horse.last.raceClass - race.raceClass) : 0,
    PrevNightWinningOdds: quote?.night,
  };
}

export function runnerResultRow(
  random: Random,
  messages: Messages,
  result: RaceResult,
  performance: Performance,
  quote: Quote,
): RowValues {
  const { runner, sections, cumulative, calls, place, margin } = performance;
  const last = sections[sections.length - 1];
  const fastest = Math.min(
    ...result.performances.map((one) => one.sections[one.sections.length - 1] ?? 99999),
  );
  const leader = result.sections[result.sections.length - 1];
  return {
    FinishPlace: place,
    LoseLength: margin,
    RunOrder: [...calls, -1, -1, -1, -1, -1, -1],
    SelfSectionTime: sections.length ? sections : [-1],
    SelfCumulativeTime: cumulative,
    PaceColour: !last || Math.abs(last - leader) < 25 ? 0 : last < leader ? 1 : 2,
    RaceHorseFastestLastSection:
      last === fastest && result.performances.find((one) => one.sections.at(-1) === fastest) === performance
        ? 1
        : 0,
    WinningOdds: quote.win,
    WinningOddsColour: quote.favourite ? 1 : 0,
    Last5MinWinningOdds: quote.fiveMinutes,
    RunCommentsMsgID: hearsay(random, messages, performance, result.performances.length),
    RaceIncidentMsgID: random.chance(0.28) ? incident(random, messages, runner.horse) : null,
  };
}
