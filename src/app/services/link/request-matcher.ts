import { CODES, WS_CODES_KEY_MAP, type CommandReply, type EventEnvelope } from '#protocol/commands';
import { filter, map, merge, Observable, take, takeUntil, timer } from 'rxjs';
import {
  CLIENT_ERROR_CODE_ACCESS_DENIED,
  CLIENT_ERROR_CODE_INVALID_MAPPING,
  CLIENT_ERROR_CODE_INVALID_RESPONSE,
  CLIENT_ERROR_CODE_WEB_SOCKET_NOT_READY,
} from '#app/util/constants/server-values';
import { type SocketConnection } from './socket-connection';

/** Milliseconds that a request waits for its reply. */
export const REQUEST_LIMIT = 30_000;

/**
 * Sends a request and yields its reply, or nothing when the time is over or the connection was closed on
 * purpose. Replies may come in any order: each wait takes its own.
 */
export function requestReply(
  connection: SocketConnection,
  request: EventEnvelope,
  reqId: number,
  respCmd: number,
): Observable<CommandReply> {
  const reply$ = connection.messages$.pipe(
    map(clientEventOf),
    filter((event) => isDenied(event) || (event.command === respCmd && event.reqId === reqId)),
    map((event) => payloadOf(event, respCmd)),
  );
  const lost$ = connection.lost$.pipe(
    map((): CommandReply => {
      throw new Error(CLIENT_ERROR_CODE_WEB_SOCKET_NOT_READY);
    }),
  );
  return new Observable((observer) => {
    const wait = merge(reply$, lost$)
      .pipe(take(1), takeUntil(timer(REQUEST_LIMIT)))
      .subscribe(observer);
    // The watch stands before the request leaves, so that no answer can be faster.
    connection.send(request);
    return wait;
  });
}

/** The event inside an envelope. Throws what an unreadable message stands for. */
export function clientEventOf(message: unknown) {
  const event = (message as EventEnvelope | null)?.clientEvent;
  if (!event) throw new Error(CLIENT_ERROR_CODE_INVALID_RESPONSE);
  return event;
}

/** The whole message as text, when the server reports a failure with it. */
export function throwServerError(event: EventEnvelope['clientEvent']): void {
  if ('Error' in event) throw new Error(JSON.stringify({ clientEvent: event }));
}

function isDenied(event: EventEnvelope['clientEvent']): boolean {
  return event.command === CODES.WS_CODE_ACCESS_DENIED;
}

function payloadOf(event: EventEnvelope['clientEvent'], respCmd: number): CommandReply {
  throwServerError(event);
  if (isDenied(event)) throw new Error(CLIENT_ERROR_CODE_ACCESS_DENIED);
  const payload = event[WS_CODES_KEY_MAP[respCmd]];
  if (!payload) throw new Error(CLIENT_ERROR_CODE_INVALID_MAPPING);
  return payload as CommandReply;
}
