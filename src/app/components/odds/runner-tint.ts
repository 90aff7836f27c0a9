import { inject } from '@angular/core';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { Util } from '#app/util/util';

/** Gives the style class of the user's mark on a runner; both numbers from 1. */
export function runnerTint(): (raceNum: number, horseNum: string | undefined) => string {
  const odds = inject(OddsChangeProvider);
  return (raceNum, horseNum) => Util.tintOf(odds.raceHorseNames[raceNum - 1]?.[Number(horseNum) - 1]);
}
