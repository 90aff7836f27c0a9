import type { TrackType } from './courses';
import { addDays, daysBetween } from './clock';
import type { Random } from './random';
import { HORSE_NAMES } from './words/horses';
import { OWNER_COUNT, TRAINERS } from './words/people';
import type { Stud } from './pedigree';

export interface LastRun {
  raceId: number;
  day: string;
  place: number;
  jockey: number;
  raceClass: number;
  deadHeatForThird: boolean;
}

/** A day on which the horse raced or ran a trial, for its training calendar. */
export interface Outing {
  day: string;
  course: number;
  metres: number;
  /** Code of course and distance, of races that count in the horse's record. */
  distance?: number;
  jockey: number;
  /** Race number, or batch of a trial. */
  number: number;
  raceId?: number;
  trialId?: number;
  withdrawn?: boolean;
}

export interface Horse {
  id: number;
  name: readonly [chinese: string, english: string];
  code: string;
  born: string;
  sex: number;
  /** First and last day in Hong Kong. */
  arrived: string;
  leaves: string;
  /** From when on it may race: newcomers settle in and run trials first. */
  fit: string;
  /** In pounds, as ratings are; what the horse can do at its best. */
  ability: number;
  /** Metres. */
  bestTrip: number;
  /** Pounds gained or lost on each kind of track. */
  likes: Record<TrackType, number>;
  /** 0 leads, 1 comes from behind. */
  style: number;
  /** -1 before the first run. */
  rating: number;
  lowest: number;
  highest: number;
  trainer: number;
  owner: number;
  sire: number;
  dam: number;
  country: number;
  /** How the horse was imported, 1 to 3. */
  importType: number;
  bodyWeight: number;
  gear: string[];
  /** What it wears besides: at work since a day, and in races after so many runs. */
  tried?: { code: string; since: string; runs: number };
  runs: number;
  wins: number;
  last?: LastRun;
  outings: Outing[];
}

/** Where it likes to run, as the race card marks it. */
export const styleOf = ({ style }: Horse): 'pace' | 'offPace' | 'closer' =>
  style < 0.3 ? 'pace' : style < 0.65 ? 'offPace' : 'closer';

export const ageOn = (horse: Horse, day: string): number => Math.floor(daysBetween(horse.born, day) / 365.25);

export const GEAR = ['B', 'TT', 'H', 'V', 'CP', 'XB', 'SR', 'P', 'E'];

/** Days that a horse races in Hong Kong, more or less. */
const STAY = 1150;

/**
 * All horses that are in training at some time between the two days. As many come as leave, so that about
 * `stabled` are there on any day. Those that are known stay as they are, and the newcomers join them.
 */
export function buyHorses(
  random: Random,
  stud: Stud,
  stabled: number,
  first: string,
  today: string,
  known: readonly Horse[] = [],
): Horse[] {
  const names = random.shuffled(HORSE_NAMES);
  const horses = [...known];
  const taken = new Set(known.map(({ name }) => name[1]));
  for (let i = known.at(-1)?.id ?? 0; ; i++) {
    const own = random.fork(i);
    const arrived =
      i < stabled
        ? addDays(first, -own.int(30, 900))
        : addDays(first, Math.floor((i - stabled + own.next()) * (STAY / stabled)));
    if (arrived >= today) return horses;
    // After some years the names come round again: the first of them are free by then.
    let place = i;
    while (taken.has(names[place % names.length][1]) && place < i + names.length) place++;
    const name = names[place % names.length];
    taken.add(name[1]);
    horses.push(buy(own, stud, i, name, arrived, i < stabled));
  }
}

function buy(
  random: Random,
  stud: Stud,
  index: number,
  name: Horse['name'],
  arrived: string,
  isOld: boolean,
): Horse {
  const country = random.weighted(WEIGHTED_COUNTRIES);
  const family = stud.foal(random, index);
  const ability = Math.max(18, Math.min(128, 55 + family.quality + random.around(15)));
  // The southern hemisphere foals in August and later, the northern in spring.
  const birthYear = Number(arrived.slice(0, 4)) - (isOld ? random.int(3, 4) : 3);
  const birthMonth = country < 2 ? random.pick(['08', '09', '10', '11']) : random.pick(['02', '03', '04']);
  const rating = isOld ? Math.round(Math.max(20, ability + random.around(5))) : -1;
  return {
    id: index + 1,
    name,
    code: codeOf(index, arrived),
    born: `${birthYear}-${birthMonth}-${String(random.int(10, 28))}`,
    sex: random.weighted([[0, 92], [3, 4], [2, 2], [4, 1], [5, 1]]), // prettier-ignore
    arrived,
    fit: addDays(arrived, random.int(50, 110)),
    leaves: addDays(arrived, Math.max(isOld ? 950 : 400, Math.round(STAY + random.around(260)))),
    ability,
    bestTrip: random.weighted([[1050, 1], [1200, 4], [1400, 3], [1600, 3], [1800, 2], [2200, 1]]), // prettier-ignore
    likes: { 0: random.around(2), 1: random.around(2.5), 2: random.around(3.5) },
    style: random.next(),
    rating,
    lowest: rating,
    highest: rating,
    trainer: random.int(0, TRAINERS.length - 1),
    owner: random.int(0, OWNER_COUNT - 1),
    sire: family.sire,
    dam: family.dam,
    country,
    importType: random.weighted([[1, 5], [2, 4], [3, 1]]), // prettier-ignore
    bodyWeight: random.int(1000, 1230),
    gear: random.shuffled(GEAR).slice(0, random.weighted([[0, 4], [1, 5], [2, 3], [3, 1], [4, 0.4]])), // prettier-ignore
    runs: 0,
    wins: 0,
    outings: [],
  };
}

/** At work and in trials, where nobody tells what is new. */
export function gearOn({ gear, tried }: Horse, day: string): string[] {
  return tried && tried.since <= day ? [...gear, tried.code] : gear;
}

/** 0 in training, 1 retired, 2 deregistered. */
export const retiredOn = (horse: Horse, day: string): number =>
  horse.leaves > day ? 0 : horse.id % 5 ? 1 : 2;

const WEIGHTED_COUNTRIES = [[0, 45], [1, 22], [2, 14], [3, 9], [4, 5], [5, 3], [6, 2]] as const; // prettier-ignore

/** A letter for the year of import and three digits. */
function codeOf(index: number, arrived: string): string {
  const letter = String.fromCharCode(65 + ((Number(arrived.slice(0, 4)) + 1) % 26));
  return letter + String((index * 7 + 13) % 1000).padStart(3, '0');
}
