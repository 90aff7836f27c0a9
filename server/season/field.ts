import { addDays } from './clock';
import { HAPPY_VALLEY, trackTypeOf, type Distance } from './courses';
import { ageOn, GEAR, type Horse } from './horses';
import { runnerIdOf } from './ids';
import type { Random } from './random';
import { JOCKEYS, TRAINERS } from './words/people';

/** A race before it is run. */
export interface RacePlan {
  id: number;
  number: number;
  start: string;
  /** Code of the class, and its number from 1 to 5; 99 for griffins. */
  classCode: number;
  raceClass: number;
  distance: Distance;
  rail: number;
  going: number;
  keyRace: boolean;
  name: readonly [string, string];
}

export interface Runner {
  id: number;
  horse: Horse;
  number: number;
  /** Order of a horse that waits for a place in the field; it has no number yet. */
  reserve?: number;
  draw: number;
  weight: number;
  allowance: number;
  jockey: number;
  rating: number;
  bodyWeight: number;
  gear: string[];
  /** Pounds by which it beats, or falls short of, the average winner of such a race. */
  merit: number;
}

export const isHandicap = (race: Pick<RacePlan, 'classCode'>): boolean =>
  race.classCode >= 6 && race.classCode <= 10;

/** The first `size` horses run, the others wait. Ids go on from one to the next. */
export function declareAll(random: Random, race: RacePlan, horses: readonly Horse[], size: number): Runner[] {
  const runners = declare(random, race, horses.slice(0, size), runnerIdOf(race.id, 0));
  const jockeys = runners.map(({ jockey }) => jockey);
  const waiting = declare(random, race, horses.slice(size), runnerIdOf(race.id, size), jockeys);
  return [
    ...runners,
    ...waiting.map((runner, i) => ({ ...runner, number: -(i + 1), reserve: i + 1, draw: 0 })),
  ];
}

/** Gives the horses their numbers, weights, draws and jockeys. */
function declare(
  random: Random,
  race: RacePlan,
  horses: readonly Horse[],
  firstId: number,
  bookedJockeys: readonly number[] = [],
): Runner[] {
  const handicap = isHandicap(race);
  const rated = horses
    .map((horse) => ({ horse, rating: horse.rating < 0 ? 52 : horse.rating }))
    .sort((a, b) => b.rating - a.rating || a.horse.id - b.horse.id);
  const day = race.start.slice(0, 10);
  const top = rated[0]?.rating ?? 0;
  const draws = random.shuffled(rated.map((_, i) => i + 1));
  const jockeys = book(random, rated, handicap, bookedJockeys);

  return rated.map(({ horse, rating }, i) => {
    const jockey = jockeys[i];
    const allowance = handicap ? JOCKEYS[jockey].allowance : 0;
    const burden = handicap
      ? Math.max(113, 135 - (top - rating))
      : 126 - ([2, 4].includes(horse.sex) ? 4 : 0);
    const weight = Math.max(103, burden - allowance);
    const draw = draws[i];
    const spared = handicap ? 135 - (top - rating) - weight : 0;
    return {
      id: firstId + i,
      horse,
      number: i + 1,
      draw,
      weight,
      allowance,
      jockey,
      rating: horse.rating,
      bodyWeight: Math.round(horse.bodyWeight + random.around(9)),
      gear: wornGear(random, horse, day),
      merit:
        form(horse, race, day) -
        (handicap ? rating : 95) +
        spared +
        JOCKEYS[jockey].skill +
        TRAINERS[horse.trainer].skill -
        (draw - 1) * (race.distance.course === HAPPY_VALLEY ? 0.28 : 0.14),
    };
  });
}

/** What the horse is worth that day, over that trip and on that track. */
function form(horse: Horse, race: RacePlan, day: string): number {
  const age = ageOn(horse, day);
  const prime = age < 4 ? -3 : age > 7 ? -2.5 * (age - 7) : 0;
  const trip = (Math.abs(horse.bestTrip - race.distance.metres) / 100) * 0.9;
  return horse.ability + prime - trip + horse.likes[trackTypeOf(race.distance)];
}

/** How often each jockey is asked. */
const DEMAND = JOCKEYS.map(({ skill }) => Math.exp(skill * 0.55));

/** Better jockeys find better mounts, and most stay with a horse that they know. */
function book(
  random: Random,
  runners: readonly { horse: Horse; rating: number }[],
  handicap: boolean,
  booked: readonly number[],
): number[] {
  const demand = [...DEMAND];
  for (const jockey of booked) demand[jockey] = 0;
  const result = new Array<number>(runners.length).fill(0);
  const byChance = runners
    .map(({ horse, rating }, i) => ({ horse, i, chance: horse.ability - (handicap ? rating : 0) }))
    .sort((a, b) => b.chance - a.chance);
  for (const { horse, i } of byChance) {
    const known = horse.last?.jockey;
    const jockey =
      known !== undefined && demand[known] && random.chance(0.5) ? known : random.weightedIndex(demand);
    demand[jockey] = 0;
    result[i] = jockey;
  }
  return result;
}

/** So many days a horse works in something new before it races in it. */
const USED_TO_IT = 21;

/** As the race card marks it: "B-" comes off for the day, "B1" is worn for the first time. */
function wornGear(random: Random, horse: Horse, day: string): string[] {
  const isNewcomer = horse.rating < 0;
  const gear = horse.gear.map((code) => {
    const isOff = random.chance(0.04);
    return isNewcomer ? `${code}1` : isOff ? `${code}-` : code;
  });
  const own = random.fork(`gear of ${horse.id}`);
  if (!isNewcomer && !horse.tried && own.chance(0.06)) {
    const code = own.pick(GEAR.filter((one) => !horse.gear.includes(one)));
    horse.tried = { code, since: addDays(day, -USED_TO_IT), runs: horse.runs };
  }
  const { tried } = horse;
  // In front, as rows have room for three.
  return tried ? [tried.code + (tried.runs === horse.runs ? '1' : ''), ...gear] : gear;
}
