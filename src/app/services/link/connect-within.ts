import { filter, firstValueFrom, timeout, type Observable } from 'rxjs';

interface Connectable {
  readonly connectionStatusSubject: Observable<boolean>;
  connectWS(): void;
}

/** Milliseconds that a screen waits for the socket. */
const CONNECT_WAIT = 5000;

/** Connects anew and waits for it. After a time-out the socket goes on trying. */
export async function connectWithin(server: Connectable, wait = CONNECT_WAIT): Promise<boolean> {
  server.connectWS();
  const open$ = server.connectionStatusSubject.pipe(filter(Boolean), timeout(wait));
  return firstValueFrom(open$).catch(() => Promise.reject('Connect web socket timeout'));
}
