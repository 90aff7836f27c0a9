import { RACING_TABLES } from '#protocol/schema/index';
import { trackTypeOf, type Distance } from './courses';
import type { Horse } from './horses';
import type { Random } from './random';
import type { FileWriter, Messages, RowValues } from './writer';
import { ANCESTOR_NAMES } from './words/horses';
import { CUPS } from './words/races';

interface Ancestor {
  id: number;
  sire: number | null;
  dam: number | null;
  /** What the offspring inherit, in pounds. */
  quality: number;
  country: string;
  born: number;
  male: boolean;
}

const COUNTRIES = ['IRE', 'GB', 'USA', 'AUS', 'NZ', 'FR', 'JPN'];

/** Three generations of ancestors. A few stallions sire most runners, so that every pedigree has relatives. */
export class Stud {
  readonly ancestors: Ancestor[] = [];
  private readonly familyStep: number;
  private readonly sires: Ancestor[];
  private readonly dams: Ancestor[];

  constructor(random: Random, horses: number) {
    this.familyStep = Math.floor(horses / 18);
    const oldest = [this.generation(random, 24, true, 1988), this.generation(random, 30, false, 1988)];
    const middle = [
      this.generation(random, 32, true, 2000, oldest),
      this.generation(random, 60, false, 2000, oldest),
    ];
    this.sires = this.generation(random, 42, true, 2011, middle);
    this.dams = this.generation(random, Math.min(420, Math.ceil(horses / 2.6)), false, 2011, middle);
  }

  foal(random: Random, index: number): { sire: number; dam: number; quality: number } {
    // One pair has eighteen foals, so that somebody's table of full brothers and sisters is long.
    const shared = index % this.familyStep === 0;
    const sire = shared ? this.sires[0] : this.sires[Math.floor(random.next() ** 1.5 * this.sires.length)];
    const dam = shared ? this.dams[0] : random.pick(this.dams);
    return { sire: sire.id, dam: dam.id, quality: (sire.quality + dam.quality) / 2 };
  }

  get(id: number): Ancestor {
    return this.ancestors[id - 1];
  }

  private generation(
    random: Random,
    count: number,
    male: boolean,
    born: number,
    parents?: Ancestor[][],
  ): Ancestor[] {
    return Array.from({ length: count }, () => {
      const [sire, dam] = [parents && random.pick(parents[0]), parents && random.pick(parents[1])];
      const ancestor = {
        id: this.ancestors.length + 1,
        sire: sire?.id ?? null,
        dam: dam?.id ?? null,
        quality: random.around(6),
        country: random.pick(COUNTRIES),
        born: born + random.int(0, 7),
        male,
      };
      this.ancestors.push(ancestor);
      return ancestor;
    });
  }
}

const BANDS = ['Sprint', 'Short', 'Miler', 'Long'];

/** Wins, places and defeats of every horse on each kind of track, for the tables of relatives. */
export class Progeny {
  private readonly counts = new Map<number, RowValues>();

  add(horse: Horse, distance: Distance, going: number, place: number): void {
    const letter = place > 3 ? 'L' : 'WQP'[place - 1];
    const key = horse.id * 4 + trackTypeOf(distance);
    let row = this.counts.get(key);
    if (!row) this.counts.set(key, (row = {}));
    const { metres } = distance;
    const band = BANDS[metres <= 1000 ? 0 : metres <= 1200 ? 1 : metres <= 1650 ? 2 : 3];
    const ground = goingGroup(going);
    for (const column of [`${band}_${letter}`, ...(ground ? [`${ground}_${letter}`] : [])]) {
      row[column] = Number(row[column] ?? 0) + 1;
    }
  }

  write(writer: FileWriter, messages: Messages, stud: Stud, horses: readonly Horse[]): void {
    for (const [key, counts] of this.counts) {
      const horse = horses[(key >> 2) - 1];
      const row = {
        HorseID: horse.id,
        HorseNameMsgID: messages.id(horse.name),
        RaceCourse: key & 3,
        HorseRating: horse.rating,
        Retired: 0,
        ...counts,
      };
      const pair = (id: number | null) => (id ? [stud.get(id).sire, stud.get(id).dam] : [null, null]);
      const parents = [horse.sire, horse.dam];
      const grandparents = parents.map(pair);
      const greatGrandparents = grandparents.flat().map(pair);
      // An ancestor pair stands for each branch of the family, whichever the user opens.
      writer.insert(RACING_TABLES.SireDamResult, { ...row, SireID: parents[0], DamID: parents[1] });
      for (const [SireID, DamID] of grandparents) {
        writer.insert(RACING_TABLES.GrandSireDamResult, { ...row, SireID, DamID });
      }
      for (const [SireID, DamID] of greatGrandparents) {
        writer.insert(RACING_TABLES.GreatGrandSireDamResult, { ...row, SireID, DamID });
      }
    }
  }
}

export function writeAncestors(writer: FileWriter, messages: Messages, random: Random, stud: Stud): void {
  // The names read as well the other way round, which makes enough of them for the whole stud book.
  const names = random.shuffled([
    ...ANCESTOR_NAMES,
    ...ANCESTOR_NAMES.map(([chinese, english]) => {
      return [chinese.slice(2) + chinese.slice(0, 2), english.split(' ').reverse().join(' ')] as const;
    }),
  ]);
  stud.ancestors.forEach((ancestor, i) =>
    writer.insert(RACING_TABLES.Ancestor, {
      ID: ancestor.id,
      NameMsgID: messages.id(names[i]),
      Country: ancestor.country,
      YearOfBirth: ancestor.born,
      SireID: ancestor.sire,
      DamID: ancestor.dam,
      G1Winners: ancestor.male ? random.weighted([[0, 3], [-1, 2], [random.int(1, 12), 5]]) : null, // prettier-ignore
      StakeWinners: ancestor.male ? random.weighted([[-1, 1], [random.int(2, 60), 5]]) : null, // prettier-ignore
    }),
  );
}

/** What the horse's sire won. */
export function writeMajorVictories(
  writer: FileWriter,
  messages: Messages,
  stud: Stud,
  horses: readonly Horse[],
): void {
  for (const horse of horses) {
    const { id, quality } = stud.get(horse.sire);
    const wins = Math.max(0, Math.min(4, Math.round(quality / 2)));
    for (let i = 0; i < wins; i++) {
      writer.insert(RACING_TABLES.MajorVictory, {
        HorseID: horse.id,
        Seq: i,
        TopRaceNameMsgID: messages.id(CUPS[(id * 5 + i) % CUPS.length]),
        GroupLevel: (id + i) % 4 || -1,
      });
    }
  }
}

/** The going columns of those tables. */
function goingGroup(going: number): string | null {
  if (going <= 2) return 'GoodFirm';
  if (going <= 7) return 'YieldHeavy';
  if (going >= 9 && going <= 11) return 'Dry';
  return [8, 12, 16].includes(going) ? 'Wet' : null;
}
