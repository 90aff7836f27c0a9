import { Pipe, type PipeTransform } from '@angular/core';

type Lookup<Rest extends unknown[], Icons> = (horseNumber: number, ...rest: Rest) => Icons;

/** Runs a tip screen's own lookup of overseas odds icons only when the horse, the race or the odds list changes. */
@Pipe({ name: 'getHorseOverseasData' })
export class GetHorseOverseasDataPipe implements PipeTransform {
  /** `rest`: frequent-user flag, odds service, race id, race number, overseas odds list. */
  transform<Rest extends unknown[], Icons>(
    horseNumber: number,
    getHorseOverseasDataFunction: Lookup<Rest, Icons>,
    ...rest: Rest
  ): Icons {
    return getHorseOverseasDataFunction(horseNumber, ...rest);
  }
}
