import { getScratchedReason } from './race-labels';

const LAST_PLACE = 14;
/** Outcomes of horses that left the gates. */
const STARTED = ['DISQ', 'DNF', 'FE', 'PU', 'UR'];

/** How a horse came home. */
export interface Placing {
  /** The place, or the code of an outcome that is none, as papers print it. */
  place: string;
  /** 1 to 14; nothing for an outcome. */
  finishPlace?: number;
  /** Translation key of what happened in place of a finish: withdrawn, fell, race void. */
  outcome: string;
  /** It was in the race from the start, whatever became of it. */
  hasRun: boolean;
}

/** Reads a `FinishPlace`, which holds places and other outcomes; null before there is a result. */
export function placingOf(code: number | null | undefined, isVoid: boolean): Placing {
  const finishPlace = !isVoid && code && code <= LAST_PLACE ? code : undefined;
  const reason = getScratchedReason(code ?? 0);
  return {
    place: isVoid ? 'VOID' : finishPlace ? String(finishPlace) : reason || '--',
    finishPlace,
    outcome: isVoid ? 'raceCancelled' : reason,
    hasRun: !isVoid && (!!finishPlace || STARTED.includes(reason)),
  };
}
