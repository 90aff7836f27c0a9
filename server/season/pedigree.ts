import { inSql } from '#protocol/placing';
import { RACING_TABLES, type Table } from '#protocol/schema/index';
import { CONGHUA, DISTANCES, trackTypeOf } from './courses';
import { retiredOn, type Horse } from './horses';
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

/** Groups of the count columns, each with four results. */
const GROUPS = ['Sprint', 'Short', 'Miler', 'Long', 'GoodFirm', 'YieldHeavy', 'Dry', 'Wet'];
const COLUMNS = GROUPS.flatMap((group) => ['W', 'Q', 'P', 'L'].map((result) => `${group}_${result}`));

/** Wins, places and defeats of every horse on each kind of track, for the tables of relatives. The ancestors must be there. */
export function writeProgeny(
  writer: FileWriter,
  messages: Messages,
  horses: readonly Horse[],
  today: string,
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
    COLUMNS.forEach((column, i) => (row[column] = counts[i]));
    writer.insert(RACING_TABLES.SireDamResult, row);
  }
  const { SireDamResult, GrandSireDamResult, GreatGrandSireDamResult } = RACING_TABLES;
  copyOneGenerationUp(writer, SireDamResult, GrandSireDamResult);
  copyOneGenerationUp(writer, GrandSireDamResult, GreatGrandSireDamResult);
}

/** By horse and kind of track, in the order of `COLUMNS`. */
function countResults(writer: FileWriter, today: string): Map<number, Uint8Array> {
  const all = new Map<number, Uint8Array>();
  const runs = writer.all(
    `SELECT HorseID, RaceDistance, TrackCondition, FinishPlace FROM RaceHorse Run JOIN Race ON Race.ID = RaceID
    WHERE RaceDateTime < ? AND ${inSql.hasPlace('FinishPlace')} ORDER BY Run.rowid`,
    [today],
  ) as unknown as Record<'HorseID' | 'RaceDistance' | 'TrackCondition' | 'FinishPlace', number>[];
  for (const { HorseID, RaceDistance, TrackCondition, FinishPlace } of runs) {
    const distance = DISTANCES[RaceDistance];
    // The tables know three kinds of track, and Conghua is none of them.
    if (distance.course === CONGHUA) continue;
    const key = HorseID * 4 + trackTypeOf(distance);
    const counts = all.get(key) ?? new Uint8Array(COLUMNS.length);
    all.set(key, counts);
    const { metres } = distance;
    const band = metres <= 1000 ? 0 : metres <= 1200 ? 1 : metres <= 1650 ? 2 : 3;
    const ground = goingGroup(TrackCondition);
    const result = Math.min(FinishPlace, 4) - 1;
    counts[band * 4 + result]++;
    if (ground > 0) counts[ground * 4 + result]++;
  }
  return all;
}

/** Each row twice, under the parents of its sire and those of its dam: whichever branch the user opens. */
function copyOneGenerationUp(writer: FileWriter, from: Table, to: Table): void {
  const columns = to.columns.map(({ name }) => name);
  const values = columns.map(
    (name) => `${name === 'SireID' || name === 'DamID' ? 'parent' : 'result'}.${name}`,
  );
  writer.rows += writer.run(`INSERT INTO ${to.name} (${columns.join(', ')})
    SELECT ${values.join(', ')} FROM ${from.name} result
    CROSS JOIN (SELECT 0 AS isDam UNION ALL SELECT 1)
    LEFT JOIN Ancestor parent ON parent.ID = iif(isDam, result.DamID, result.SireID)
    ORDER BY result.rowid, isDam`);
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

/** Place in `GROUPS` of the columns for that ground; 0 when it has none. */
function goingGroup(going: number): number {
  if (going <= 2) return 4;
  if (going <= 7) return 5;
  if (going >= 9 && going <= 11) return 6;
  return [8, 12, 16].includes(going) ? 7 : 0;
}
