import { type Mare, type PedigreePair, type Stallion } from '#app/model/pedigree';
import { HorsePedigreeTab } from '#app/util/enums/index';

/** A place in a family tree of three generations. */
export interface AncestorPlace {
  ancestor?: Stallion | Mare;
  isDam: boolean;
  generation: HorsePedigreeTab;
  /** From the first row of the oldest generation, which has eight. */
  row: number;
  /** The couples that lead through it, one a generation: their offspring are compared. */
  couples: readonly PedigreePair[];
}

/** The sire and all before it, then the dam and hers. Places whose horse nobody knows are there, too. */
export function ancestorsOf(sire?: Stallion | null, dam?: Mare | null): AncestorPlace[] {
  const places: AncestorPlace[] = [];
  const add = (couple: PedigreePair, nearer: readonly PedigreePair[], firstRow: number) => {
    const generation = nearer.length as HorsePedigreeTab;
    const rows = 4 / 2 ** generation;
    [couple.sire, couple.dam].forEach((ancestor, isDam) => {
      const couples = [...nearer, couple];
      const row = firstRow + isDam * rows;
      places.push({ ancestor, isDam: !!isDam, generation, row, couples: ledOn(couples, ancestor) });
      if (generation < OLDEST) add(parentsOf(ancestor), couples, row);
    });
  };
  add({ sire: sire ?? undefined, dam: dam ?? undefined }, [], 0);
  return places;
}

/** Two known ancestors. With one of them alone, nobody can say who is a full relative. */
export function isWhole({ sire, dam }: PedigreePair): boolean {
  return !!sire?.SireID && !!dam?.DamID;
}

const OLDEST = HorsePedigreeTab.GreatGrandSireAndGreatGrandDam;

const parentsOf = (horse?: Stallion | Mare): PedigreePair => ({ sire: horse?.Sire, dam: horse?.Dam });

/** Beyond the horse, the line goes on through its sires. */
function ledOn(couples: PedigreePair[], horse?: Stallion | Mare): PedigreePair[] {
  while (couples.length <= OLDEST) {
    couples = [...couples, parentsOf(horse)];
    horse = horse?.Sire;
  }
  return couples;
}
