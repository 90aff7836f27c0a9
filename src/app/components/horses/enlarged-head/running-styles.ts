import { type HorseHeader } from '#app/model/horse-header';

/** Where a horse likes to run; `label` is a translation key. */
export const RUNNING_STYLES = [
  { field: 'IsPace', icon: 'assets/imgs/ico-tactic-front.svg', label: 'runsInFront' },
  { field: 'IsOffPace', icon: 'assets/imgs/ico-tactic-middle.svg', label: 'runsBehindLeaders' },
  { field: 'IsCloser', icon: 'assets/imgs/ico-tactic-rare.svg', label: 'runsFromBehind' },
] as const;

export const runningStylesOf = (horse: HorseHeader) => RUNNING_STYLES.filter(({ field }) => horse[field]);
