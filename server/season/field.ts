import { daysBetween } from './clock';
import { HAPPY_VALLEY, trackTypeOf, type Distance } from './courses';
import { ageOn, type Horse } from './horses';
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

/** Limits of the ratings by class number. */
const BANDS = [[0, 0], [95, 140], [80, 100], [60, 80], [40, 60], [0, 40]]; // prettier-ignore

export function classOf(rating: number): number {
  return rating < 0 ? 4 : rating <= 40 ? 5 : rating <= 60 ? 4 : rating <= 80 ? 3 : rating <= 98 ? 2 : 1;
}

export function suits(horse: Horse, race: Pick<RacePlan, 'classCode' | 'raceClass'>): boolean {
  if (race.raceClass === 99) return horse.runs < 2 && horse.rating < 55;
  if (!isHandicap(race)) return horse.rating >= 90;
  const [low, high] = BANDS[race.raceClass];
  const rating = horse.rating < 0 ? 52 : horse.rating;
  return rating >= low && rating <= high;
}

/** Picks who runs: horses that are due and like the trip, out of those that suit the race. */
export function chooseHorses(random: Random, ready: readonly Horse[], race: RacePlan, size: number): Horse[] {
  const day = race.start.slice(0, 10);
  return ready
    .filter((horse) => suits(horse, race))
    .map((horse) => {
      const rest = horse.last ? Math.min(60, daysBetween(horse.last.day, day)) : 45;
      const trip = Math.abs(horse.bestTrip - race.distance.metres) / 100;
      return {
        horse,
        wish: rest / 6 - trip * 2.2 + horse.likes[trackTypeOf(race.distance)] + random.around(3),
      };
    })
    .sort((a, b) => b.wish - a.wish)
    .slice(0, size)
    .map(({ horse }) => horse);
}

/** The same, filled up with those whose rating comes nearest when too few suit. */
export function fillRace(random: Random, ready: readonly Horse[], race: RacePlan, size: number): Horse[] {
  const chosen =
    race.classCode < 6
      ? [...ready].sort((a, b) => b.rating - a.rating).slice(0, size)
      : chooseHorses(random, ready, race, size);
  const [low, high] = BANDS[race.raceClass] ?? [-1, -1];
  const distance = ({ rating }: Horse) =>
    Math.abs(rating - (low + high) / 2) + (rating < 0 === (race.raceClass === 99) ? 0 : 200);
  const others = ready.filter((horse) => !chosen.includes(horse)).sort((a, b) => distance(a) - distance(b));
  return [...chosen, ...others.slice(0, size - chosen.length)];
}

/** Gives the horses their numbers, weights, draws and jockeys. */
export function declare(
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
      gear: wornGear(random, horse),
      merit:
        form(horse, race) -
        (handicap ? rating : 95) +
        spared +
        JOCKEYS[jockey].skill +
        TRAINERS[horse.trainer].skill -
        (draw - 1) * (race.distance.course === HAPPY_VALLEY ? 0.28 : 0.14),
    };
  });
}

/** What the horse is worth that day, over that trip and on that track. */
function form(horse: Horse, race: RacePlan): number {
  const age = ageOn(horse, race.start);
  const prime = age < 4 ? -3 : age > 7 ? -2.5 * (age - 7) : 0;
  const trip = (Math.abs(horse.bestTrip - race.distance.metres) / 100) * 0.9;
  return horse.ability + prime - trip + horse.likes[trackTypeOf(race.distance)];
}

/** Better jockeys find better mounts, and most stay with a horse that they know. */
function book(
  random: Random,
  runners: readonly { horse: Horse; rating: number }[],
  handicap: boolean,
  booked: readonly number[],
): number[] {
  const free = new Set(JOCKEYS.keys());
  booked.forEach((jockey) => free.delete(jockey));
  const result = new Array<number>(runners.length).fill(0);
  const byChance = runners
    .map(({ horse, rating }, i) => ({ horse, i, chance: horse.ability - (handicap ? rating : 0) }))
    .sort((a, b) => b.chance - a.chance);
  for (const { horse, i } of byChance) {
    const known = horse.last?.jockey;
    const jockey =
      known !== undefined && free.has(known) && random.chance(0.5)
        ? known
        : random.weighted([...free].map((one) => [one, Math.exp(JOCKEYS[one].skill * 0.55)] as const));
    free.delete(jockey);
    result[i] = jockey;
  }
  return result;
}

/** Now and then an item comes off for the day, which the race card marks with "-". */
function wornGear(random: Random, horse: Horse): string[] {
  return horse.gear.map((code) => (random.chance(0.04) ? `${code}-` : code));
}
