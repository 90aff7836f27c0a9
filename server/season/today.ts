import { MINUTE, addDays, wallTime } from './clock';
import { type SampleClock } from './start-times';
import { DISTANCES } from './courses';
import { declareAll, type RacePlan, type Runner } from './field';
import type { History } from './history';
import type { Horse } from './horses';
import { raceIdOf } from './ids';
import { Paddock } from './paddock';
import { quote, type Quote, withFavourites } from './prices-and-dividends';
import type { Random } from './random';
import type { DeclaredRace } from './state';
import { runRace, type RaceResult } from './run';
import { CUPS, HANDICAPS, PLATES } from './words/races';

/** A runner on the card of today: who it is, and what happens to it before the start. */
export interface CardRunner extends Runner {
  quote: Quote;
  /** Withdrawn at this time, milliseconds since the epoch. */
  scratched?: number;
  /** A reserve waits under a negative number; when it comes in, it gets `number` at this time. */
  comesIn?: number;
  /** Withdrawn so early that another runner has its number now. */
  gone?: boolean;
}

export interface CardRace {
  plan: RacePlan;
  start: number;
  runners: CardRunner[];
  result: RaceResult;
  isVoid: boolean;
}

/** What is known of a race when its card comes out: nobody has bet on it yet. */
export interface PublishedRace {
  plan: RacePlan;
  runners: readonly PublishedRunner[];
}
export type PublishedRunner = Omit<CardRunner, 'quote'>;

interface Slot {
  classCode: number;
  raceClass: number;
  distance: number;
  size: number;
  reserves?: number;
  keyRace?: boolean;
  isVoid?: boolean;
}

const HANDICAP = { classCode: 9, raceClass: 4 };

/** Races at Sha Tin, so composed that every screen has something to show. The last is for the longest days alone. */
const CARD: Slot[] = [
  { classCode: 10, raceClass: 5, distance: 1, size: 12 },
  { classCode: 9, raceClass: 4, distance: 15, size: 11 },
  { classCode: 9, raceClass: 4, distance: 2, size: 14, reserves: 4 },
  { classCode: 12, raceClass: 99, distance: 0, size: 9 },
  { classCode: 9, raceClass: 4, distance: 3, size: 14, reserves: 2, keyRace: true },
  { classCode: 8, raceClass: 3, distance: 14, size: 12, reserves: 1 },
  { classCode: 3, raceClass: 1, distance: 3, size: 8, keyRace: true },
  { classCode: 8, raceClass: 3, distance: 1, size: 14, reserves: 2, keyRace: true },
  { classCode: 7, raceClass: 2, distance: 2, size: 9, isVoid: true },
  { classCode: 8, raceClass: 3, distance: 4, size: 5 },
  { classCode: 9, raceClass: 4, distance: 2, size: 14, reserves: 2 },
];

export const RACES_TODAY = 10;
/** With fewer horses that have never run, there is no race for them. */
const NOVICES = 6;

/** The card that came out on an earlier sample day is run as it says, at the hours of this one. */
export function holdDeclared(random: Random, card: readonly DeclaredRace[], clock: SampleClock): CardRace[] {
  return card.map(({ race, runners }, i) =>
    draw(random.fork(i), { ...race, start: wallTime(clock.starts[i]) }, clock.starts[i], runners),
  );
}

export function planToday(
  random: Random,
  history: History,
  clock: SampleClock,
  entered: ReadonlySet<Horse>,
): CardRace[] {
  // Whoever is entered for the coming meeting rests today, and newcomers are needed for the griffin race.
  const paddock = new Paddock(history.readyOn(clock.day, entered, 3, addDays(clock.day, 40)));
  const hasNovices = paddock.novices() >= NOVICES;
  return CARD.slice(0, clock.starts.length).map((one, i) => {
    const slot = one.raceClass === 99 && !hasNovices ? { ...one, ...HANDICAP } : one;
    const plan = planOf(slot, i, raceIdOf(clock.day, i + 1, true), wallTime(clock.starts[i]));
    const chosen = paddock.fill(random, plan, slot.size + (slot.reserves ?? 0));
    const declared = declareAll(random, plan, chosen, slot.size);
    return draw(random, plan, clock.starts[i], declared, slot.isVoid);
  });
}

function planOf(slot: Slot, index: number, id: number, start: string): RacePlan {
  const distance = DISTANCES[slot.distance];
  const name = (slot.raceClass === 99 ? PLATES : slot.classCode < 6 ? CUPS : HANDICAPS)[index * 2 + 1];
  return {
    id,
    number: index + 1,
    start,
    classCode: slot.classCode,
    raceClass: slot.raceClass,
    distance,
    rail: distance.allWeather ? 0 : 5,
    going: distance.allWeather ? 10 : 2,
    keyRace: slot.keyRace ?? false,
    // A sponsor's title, to see what a long name does to the screen.
    name: index === 7 ? [`港九新界單車徑之友會四十周年紀念${name[0]}`, `Friends of the Cycle Tracks 40th Anniversary ${name[1]}`] : name, // prettier-ignore
  };
}

function draw(
  random: Random,
  plan: RacePlan,
  start: number,
  declared: readonly Runner[],
  isVoid = false,
): CardRace {
  const quotes = quote(random, declared);
  const runners: CardRunner[] = declared.map((runner, i) => ({ ...runner, quote: quotes[i] }));
  changesOf(plan.number, start, runners);

  const starters = runners.filter(({ scratched, number, comesIn }) => !scratched && (number > 0 || comesIn));
  // Who was withdrawn may have been the first choice.
  withFavourites(starters.map((runner) => runner.quote));
  const result = runRace(random, plan, starters, plan.number === 2 ? { deadHeat: 3 } : {});
  return { plan, start, runners, result, isVoid };
}

/** Who is withdrawn or comes in as a reserve. */
function changesOf(race: number, start: number, runners: CardRunner[]): void {
  const of = (number: number) => runners.find((runner) => runner.number === number);
  const withdraw = (number: number, minutes: number) => {
    const runner = of(number);
    if (runner) runner.scratched = start - minutes * MINUTE;
  };
  const replace = (number: number, minutes: number) => {
    const [out, reserve] = [of(number), of(-1)];
    if (!out || !reserve) return;
    Object.assign(out, { scratched: start - minutes * MINUTE, gone: true });
    Object.assign(reserve, { number, draw: out.draw, comesIn: start - minutes * MINUTE });
  };
  if (race === 3) {
    [2, 9, 11, 13].forEach((number) => withdraw(number, 200));
    replace(6, 240);
  }
  if (race === 5) withdraw(4, 25);
  if (race === 8) replace(10, 50);
  if (race === 9) withdraw(3, 60);
}
