import { firstValueFrom, from, of, timeout } from 'rxjs';

/** What the work resolves with, or undefined when that takes longer. Late work goes on unheard. */
export function inTime<T>(work: Promise<T>, milliseconds: number): Promise<T | undefined> {
  return firstValueFrom(from(work).pipe(timeout({ first: milliseconds, with: () => of(undefined) })));
}

/** What the work comes to. Once the signal is given it rejects with its reason, and late work goes on unheard. */
export function unlessAborted<T>(work: Promise<T>, signal: AbortSignal): Promise<T> {
  return new Promise((resolve, reject) => {
    const abort = () => reject(signal.reason);
    if (signal.aborted) abort();
    signal.addEventListener('abort', abort);
    void work.then(resolve, reject).finally(() => signal.removeEventListener('abort', abort));
  });
}
