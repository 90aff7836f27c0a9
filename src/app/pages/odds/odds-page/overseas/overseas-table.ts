import { CLOUD_DATA_FREQUENT_DATA_POOLTYPE, CLOUD_DATA_REALTIME_DATA_START } from '#protocol/odds-marks';
import {
  type TimeCell,
  type TimedRunner,
  type TimeRow,
} from '#app/components/odds/scrolling-time-grid/time-table';
import {
  type OverseasHorse,
  type OverseasItem,
  type RawValue,
} from '#app/providers/odds/odds-engine/odds-in-memory';

/** Column of what has come since the last half minute. */
export const NOW = 'now';

/** Seconds from the start, negative before it. */
export type OverseasTime = number | typeof NOW;

/** How the markets abroad rate a runner to win and for a place, from 0 to 3, as a cell. */
export type Signs = (win: number, place: number, item?: OverseasItem) => TimeCell;

/**
 * The moments that have a column, the newest first. All runners count: one alone may lack a moment. Between the half
 * minutes there are more, which the next column sums up and which a few users see at once.
 */
export function overseasTimes(horses: readonly OverseasHorse[], isLive: boolean): OverseasTime[] {
  const items = horses.flatMap(({ data }) => data).filter(isListed);
  const times = [...new Set(items.map(({ timeInSeconds }) => timeInSeconds))].sort((a, b) => b - a);
  const isNearStart = times.includes(CLOUD_DATA_REALTIME_DATA_START) && !times.includes(0);
  return isLive && isNearStart ? [NOW, ...times] : times;
}

/** A runner who lacks a moment has a dash there: an empty cell is a rating too. */
export function overseasRows(
  times: readonly OverseasTime[],
  runners: readonly TimedRunner[],
  horses: readonly OverseasHorse[],
  signs: Signs,
): TimeRow[] {
  return runners.filter(Boolean).map((runner) => {
    const horse = horses.find(({ num }) => num === runner.HorseNum);
    const cells = new Map<OverseasTime, TimeCell>(times.map((time) => [time, MISSED]));
    for (const item of horse?.data.filter(isListed) ?? []) {
      const [win, place] = ratingsOf(item);
      cells.set(item.timeInSeconds, signs(win, place, item));
    }
    if (horse?.Realtime && times[0] === NOW) cells.set(NOW, signs(horse.Realtime.w, horse.Realtime.p));
    return { runner, cells };
  });
}

/** For whoever looks for a fault: what the ratings were made of, a line a pool, as far as the item tells it. Rich text. */
export function rawValuesOf(item: OverseasItem): string {
  const lines = (['w', 'p'] as const).map((pool) => {
    const of = (value: RawValue) => item[`${pool}${value}`] ?? '';
    const [score, adjustment] = [of('HorseScore'), of('Adjustment')];
    const range = `${of('BidPercentage')}:${of('AskPercentage')}`;
    const isKnown = `${score}${adjustment}${range}` !== ':';
    return isKnown ? `<sub>${pool}</sub>${score}<sup>${adjustment}(${range})</sup>` : '';
  });
  return lines.filter(Boolean).join('<br>');
}

const MISSED: TimeCell = { text: '-' };

function isListed({ wVersion }: OverseasItem): boolean {
  return wVersion !== CLOUD_DATA_FREQUENT_DATA_POOLTYPE;
}

/** In the last two minutes the highest since the column before. */
function ratingsOf({ isRegular, replaced_w, replaced_p, w, p }: OverseasItem): [win: number, place: number] {
  return isRegular ? [replaced_w!, replaced_p!] : [w, p];
}
