import { daysBetween } from './clock';
import { trackTypeOf } from './courses';
import type { RacePlan } from './field';
import type { Horse } from './horses';
import type { Random } from './random';

/** The horses that may run on a day, by the class of their rating. Each race takes its runners out. */
export class Paddock {
  private readonly classes: Horse[][] = [[], [], [], [], [], []];

  constructor(horses: readonly Horse[]) {
    for (const horse of horses) this.classes[classOf(horse)].push(horse);
  }

  /** How many horses each of the classes 1 to 5 has; newcomers start in Class 4. */
  counts(): number[] {
    return this.classes.map((horses) => horses.length);
  }

  stars(): number {
    return this.classes[1].length + this.classes[2].filter(isStar).length;
  }

  novices(): number {
    return this.classes[4].filter(isNovice).length;
  }

  /** Those that are due and like the trip, out of those that suit the race. */
  enter(random: Random, race: RacePlan, size: number): Horse[] {
    const suited = this.suited(race);
    // The owners of some forty horses think of the race at all.
    const step = Math.max(1, Math.floor(suited.length / 40));
    const day = race.start.slice(0, 10);
    const entered: { horse: Horse; wish: number }[] = [];
    for (let i = random.int(0, step - 1); i < suited.length; i += step) {
      const horse = suited[i];
      const rest = horse.last ? Math.min(60, daysBetween(horse.last.day, day)) : 45;
      const trip = Math.abs(horse.bestTrip - race.distance.metres) / 100;
      const liking = horse.likes[trackTypeOf(race.distance)];
      entered.push({ horse, wish: rest / 6 - trip * 2.2 + liking + random.next() * 10 });
    }
    const chosen = entered
      .sort((a, b) => b.wish - a.wish)
      .slice(0, size)
      .map(({ horse }) => horse);
    this.remove(chosen);
    return chosen;
  }

  /** The same, filled up with those whose rating comes nearest when too few suit. */
  fill(random: Random, race: RacePlan, size: number): Horse[] {
    const chosen = this.enter(random, race, size);
    const middle = chosen.reduce((sum, { rating }) => sum + rating, 0) / (chosen.length || 1) || 50;
    const isForNovices = race.raceClass === 99;
    const distance = (horse: Horse) =>
      Math.abs(horse.rating - middle) + (isNovice(horse) === isForNovices ? 0 : 200);
    const others = this.classes
      .flat()
      .sort((a, b) => distance(a) - distance(b))
      .slice(0, size - chosen.length);
    this.remove(others);
    return [...chosen, ...others];
  }

  private suited({ classCode, raceClass }: RacePlan): Horse[] {
    if (raceClass === 99) return this.classes[4].filter(isNovice);
    if (classCode < 6) return [...this.classes[1], ...this.classes[2].filter(isStar)];
    return this.classes[raceClass];
  }

  private remove(chosen: readonly Horse[]): void {
    const gone = new Set(chosen);
    for (const index of new Set(chosen.map(classOf))) {
      this.classes[index] = this.classes[index].filter((horse) => !gone.has(horse));
    }
  }
}

const isStar = ({ rating }: Horse): boolean => rating >= 90;
const isNovice = ({ rating }: Horse): boolean => rating < 0;

function classOf({ rating }: Horse): number {
  return rating < 0 ? 4 : rating <= 40 ? 5 : rating <= 60 ? 4 : rating <= 80 ? 3 : rating <= 98 ? 2 : 1;
}
