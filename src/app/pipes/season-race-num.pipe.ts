import { Pipe, type PipeTransform } from '@angular/core';

/** A voided race keeps its place in the season but shows no number. */
@Pipe({ name: 'seasonRaceNum' })
export class SeasonRaceNumPipe implements PipeTransform {
  transform<T>(seasonRaceNum: T, cancelled?: unknown): T | '--' {
    return Number(cancelled) > 0 ? '--' : seasonRaceNum;
  }
}
