import { type HorseHeader } from '#app/model/horse-header';
import { Constants } from '#app/util/constants';
import { placesInStarts } from '#app/util/helpers/race-labels';
import { Util } from '#app/util/util';

const MISSING = '--';

/** One figure of a horse with its name, ready to show. */
export interface Figure {
  /** Key of its name. */
  label: string;
  value: string;
  /** Key of the unit; none without a value. */
  unit?: string;
  /** Against the last race, as "+3"; empty when nothing changed. */
  change: string;
  /** Key of a word in place of a change. */
  word?: string;
}

export type FigureName =
  'draw' | 'weight' | 'allowance' | 'rating' | 'range' | 'body' | 'gear' | 'career' | 'distance';

/** What the head of the page, its enlarged panel and "more" say of a horse in figures: the same everywhere. */
export function figuresOf(horse: HorseHeader): Record<FigureName, Figure> {
  const rating = horse.HorseRating ?? -1;
  const { LowestRating: lowest, HighestRating: highest, HorseGearList: gear } = horse;
  const isNew = lowest === -1 && highest === -1;
  // Those of its last race would pass for today's.
  const { Draw, Weight, Allowance } = horse.NoComingRace
    ? { Draw: null, Weight: null, Allowance: null }
    : horse;
  const hasRange = rating >= 0 && horse.DisplayHorseRating !== MISSING && lowest >= 0 && highest >= 0;
  return {
    draw: figure('rowDraw', drawOf(Draw)),
    weight: figure('rowWeight', positive(Weight), horse.JockeyWeightDifferent, 'pound'),
    allowance: figure('allowance', Allowance ? `-${Allowance}` : MISSING),
    rating: {
      ...figure('rowRating', rating < 0 ? MISSING : String(rating), horse.RatingChange),
      word: isNew ? 'newHorseRating' : undefined,
    },
    range: figure('ratingRange', hasRange ? `${lowest}-${highest}` : MISSING),
    body: figure('rowBody', positive(horse.HorseWeight), horse.HorseWeightDifferent, 'pound'),
    gear: figure('rowGear', gear?.length ? gear.join(' ') : MISSING),
    career: figure('pastSeasonResult', record(horse, 'Horse')),
    distance: figure('sameRaceDistance', record(horse, 'HorseDistance')),
  };
}

function figure(label: string, value: string, change?: string | null, unit?: string): Figure {
  if (value === MISSING) return { label, value, change: '' };
  // "+0", "0" and "--" all say that there is nothing to tell.
  return { label, value, unit, change: Number(change) ? change! : '' };
}

const positive = (value: number | null) => (value && value > 0 ? String(value) : MISSING);

/** Ringed in Chinese. */
function drawOf(draw: number | null): string {
  if (!draw || draw < 0) return MISSING;
  return String(Constants.isEnglish() ? draw : Util.getDrawUnicode(draw));
}

const PLACES = ['FirstPos', 'SecondPos', 'ThirdPos', 'Lose'] as const;
type Scope = 'Horse' | 'HorseDistance';

/** Firsts, seconds, thirds, and the runs behind them: of the whole career, or at the distance of the race. */
export const placesOf = (horse: HorseHeader, scope: Scope): (number | null)[] =>
  PLACES.map((place) => horse[`${scope}${place}Count`] ?? null);

function record(horse: HorseHeader, prefix: Scope): string {
  const starts = horse[`${prefix}RaceCount`];
  if (starts == null) return MISSING;
  return placesInStarts(placesOf(horse, prefix).slice(0, 3), starts);
}
