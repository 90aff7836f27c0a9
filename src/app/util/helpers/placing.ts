import { hasStarted, placeOf, reasonOf } from '#protocol/placing';
import { ScratchedReason } from '#app/util/enums/race';

export {
  hasLeftGates,
  hasStarted,
  inSql,
  isPlaced,
  placeAbroad,
  placeOf,
  wasWithdrawn,
} from '#protocol/placing';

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
  return {
    place: isVoid ? 'VOID' : resultOf(code) || '--',
    finishPlace: isVoid ? undefined : placeOf(code),
    outcome: isVoid ? 'raceCancelled' : getScratchedReason(code),
    hasRun: !isVoid && hasStarted(code),
  };
}

/** The place, or why there is none; empty before the result. */
export const resultOf = (code: number | null | undefined): string =>
  placeOf(code)?.toString() ?? getScratchedReason(code);

/** Why a runner has no finishing position, as papers print it; also its translation key. Empty where it has one. */
export function getScratchedReason(finishPlace: number | null | undefined): string {
  return ScratchedReason[reasonOf(finishPlace) ?? -1] ?? '';
}
