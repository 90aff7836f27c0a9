import { type PedigreeHorseInfo, type Sire } from '#app/model/pedigree';
import { PedigreeGrowth } from '#app/util/enums/index';

export interface Fact {
  /** Key of its name. */
  label: string;
  value: string | number;
  /** Key of what follows the value at once. */
  unit?: string;
  /** How many in a hundred of the offspring win over that distance. */
  winners?: number;
}

export interface FactGroup {
  /** Key of its heading. */
  heading: string;
  facts: Fact[];
}

/** Where a horse comes from, what it was made for, and what was paid for it. */
export function factsOf(info: PedigreeHorseInfo | null): FactGroup[] {
  if (!info) return [];
  const { PedigreeMinDistance: min, PedigreeMaxDistance: max, PedigreeGrowthRaw: growth } = info;
  const prices: Fact[] = [
    { label: 'yearlingPrice', value: info.YearlingPrice },
    { label: 'twoYearOldPrice', value: info.TwoYearOldPrice },
    { label: 'auctionPrice', value: info.AuctionPrice },
  ];
  return [
    {
      heading: 'horseInfo',
      facts: [
        { label: 'countryOfOrigin', value: info.CountryOfOrigin ?? MISSING },
        { label: 'horseColour', value: info.HorseColour ?? MISSING },
        { label: 'importType', value: info.ImportType ?? MISSING },
      ],
    },
    {
      heading: 'pedigreeHighlights',
      facts: [
        { label: 'pedigreeGrowth', value: '', unit: PedigreeGrowth[growth ?? -1] },
        min && max
          ? { label: 'pedigreeDistance', value: between(min, max), unit: 'meter' }
          : { label: 'pedigreeDistance', value: MISSING },
        { label: 'pedigreeTrackAffinity', value: info.PedigreeTrackAffnity || MISSING },
      ],
    },
    {
      heading: 'purchasePrice',
      facts: prices
        .filter(({ value }) => value !== -1)
        .map(({ label, value }) => ({ label, value: `$${value.toLocaleString('en')}` })),
    },
  ].filter(({ facts }) => facts.length);
}

/** What the offspring of a horse's sire do. */
export function offspringOf(sire: Sire | null): Fact[] {
  const count = (label: string, value = -1): Fact => ({
    label,
    value,
    unit: value === 1 ? 'horseUnitOne' : 'horseUnit',
  });
  const counts = [
    count('g1Winners', sire?.G1Winners ?? undefined),
    count('noOfStakesWinners', sire?.StakeWinners ?? undefined),
  ];
  return [bestDistance(sire), ...counts.filter(({ value }) => value !== -1)];
}

const MISSING = '--';

/** With blanks that do not break. */
const between = (min: number, max: number) => (min === max ? min : `${min}\u00a0-\u00a0${max}`);

function bestDistance(sire: Sire | null): Fact {
  const label = 'siblingBestDistance';
  const { SiblingBestDistanceMin: min, SiblingBestDistanceMax: max } = sire ?? {};
  if (!min && !max) return { label, value: '', unit: 'noData' };
  const value = min && max ? between(min, max) : (min ?? max)!;
  return { label, value, unit: 'meter', winners: sire!.SiblingBestDistanceWinnerPercent ?? undefined };
}
