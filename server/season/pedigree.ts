import { countPlaces, PEDIGREE_COLUMNS, placesToCount } from '#protocol/pedigree-counts';
import { createIndexes, RACING_TABLES, type Table } from '#protocol/schema/index';
import { placedAt } from './card';
import { retiredOn, type Horse } from './horses';
import type { DayLog } from './log';
import type { Random } from './random';
import type { CardRace } from './today';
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
    const oldest = [this.generation(random, 24, true, 1980), this.generation(random, 30, false, 1980)];
    const middle = [
      this.generation(random, 32, true, 1991, oldest),
      this.generation(random, 60, false, 1991, oldest),
    ];
    this.sires = this.generation(random, 42, true, 2002, middle);
    this.dams = this.generation(random, Math.min(420, Math.ceil(horses / 2.6)), false, 2002, middle);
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

/**
 * Wins, places and defeats of every horse on each kind of track, for the tables of relatives. The ancestors must be
 * there. Each result renews what it has changed.
 */
export function writeProgeny(
  writer: FileWriter,
  messages: Messages,
  horses: readonly Horse[],
  today: string,
  log: DayLog,
  races: readonly CardRace[],
): void {
  const known = new Map(horses.map((horse) => [horse.id, horse]));
  for (const [key, counts] of countResults(writer, today)) {
    const horse = known.get(key >> 2)!;
    const row: RowValues = {
      HorseID: horse.id,
      HorseNameMsgID: messages.id(horse.name),
      RaceCourse: key & 3,
      HorseRating: horse.rating,
      Retired: retiredOn(horse, today),
      SireID: horse.sire,
      DamID: horse.dam,
    };
    PEDIGREE_COLUMNS.forEach((column, i) => (row[column] = counts[i]));
    writer.insert(RACING_TABLES.SireDamResult, row);
  }
  for (const [from, to] of GENERATIONS) writer.rows += writer.run(copyOneGenerationUp(from, to));

  // Results that are out by now are looked up in them at once.
  for (const table of TABLES) createIndexes(table).forEach((sql) => writer.run(sql));
  for (const race of races.filter(({ isVoid }) => !isVoid))
    for (const statement of renewalsAfter(race))
      log.addText(placedAt(race), race.plan.number, 'result', statement);
}

const { SireDamResult, GrandSireDamResult, GreatGrandSireDamResult } = RACING_TABLES;
const TABLES = [SireDamResult, GrandSireDamResult, GreatGrandSireDamResult];
const GENERATIONS = [
  [SireDamResult, GrandSireDamResult],
  [GrandSireDamResult, GreatGrandSireDamResult],
] as const;

/** By horse and kind of track, in the order of the columns. */
function countResults(writer: FileWriter, today: string): Map<number, Uint8Array> {
  const all = new Map<number, Uint8Array>();
  const places = writer.all(placesToCount('RaceDateTime < ?'), [today]) as unknown as Record<
    'HorseID' | 'TrackType' | 'ByDistance' | 'ByGoing',
    number
  >[];
  for (const { HorseID, TrackType, ByDistance, ByGoing } of places) {
    const key = HorseID * 4 + TrackType;
    const counts = all.get(key) ?? new Uint8Array(PEDIGREE_COLUMNS.length);
    all.set(key, counts);
    counts[ByDistance]++;
    if (ByGoing !== null) counts[ByGoing]++;
  }
  return all;
}

/** Counts the runners of a race anew, whatever the device knows of them by then: results may come in any order. */
function renewalsAfter({ runners }: CardRace): string[] {
  const ofRace = `HorseID IN (${runners.map(({ horse }) => horse.id).join()})`;
  const columns = ['HorseID', 'RaceCourse', ...PEDIGREE_COLUMNS].join(', ');
  const ofHorse = 'HorseNameMsgID, HorseRating, Retired, SireID, DamID';
  return [
    ...TABLES.map(({ name }) => `DELETE FROM ${name} WHERE ${ofRace}`),
    `INSERT INTO ${SireDamResult.name} (${columns}, ${ofHorse})
      SELECT Counted.*, ${ofHorse} FROM (${countPlaces(ofRace)}) Counted JOIN Horse ON Horse.ID = HorseID`,
    ...GENERATIONS.map(([from, to]) => copyOneGenerationUp(from, to, ofRace)),
  ];
}

/** Each row twice, under the parents of its sire and those of its dam: whichever branch the user opens. */
function copyOneGenerationUp(from: Table, to: Table, condition = 'TRUE'): string {
  const columns = to.columns.map(({ name }) => name);
  const values = columns.map(
    (name) => `${name === 'SireID' || name === 'DamID' ? 'parent' : 'result'}.${name}`,
  );
  return `INSERT INTO ${to.name} (${columns.join(', ')})
    SELECT ${values.join(', ')} FROM ${from.name} result
    CROSS JOIN (SELECT 0 AS isDam UNION ALL SELECT 1)
    LEFT JOIN Ancestor parent ON parent.ID = iif(isDam, result.DamID, result.SireID)
    WHERE ${condition} ORDER BY result.rowid, isDam`;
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
