import { firstValueFrom, from, of, timeout } from 'rxjs';

/** What the work resolves with, or undefined when that takes longer. Late work goes on unheard. */
export function inTime<T>(work: Promise<T>, milliseconds: number): Promise<T | undefined> {
  return firstValueFrom(from(work).pipe(timeout({ first: milliseconds, with: () => of(undefined) })));
}
