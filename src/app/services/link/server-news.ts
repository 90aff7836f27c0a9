import { CODES, WS_CODES_KEY_MAP, type ClientEvent } from '#protocol/commands';
import { filter, map, type Observable } from 'rxjs';
import { clientEventOf, throwServerError } from './request-matcher';
import { type SocketConnection } from './socket-connection';

export interface Broadcast {
  command: number;
  result: unknown;
}

/** What the server says unasked under the given codes. An unreadable message, or one with "Error", ends the stream. */
export function broadcasts(
  connection: SocketConnection,
  codes: readonly number[] | null,
): Observable<Broadcast> {
  return connection.messages$.pipe(
    filter(() => codes !== null),
    map(clientEventOf),
    filter((event) => !!codes?.includes(event.command) && !isReply(event)),
    map((event) => {
      throwServerError(event);
      return { command: event.command, result: event[WS_CODES_KEY_MAP[event.command]] };
    }),
  );
}

/** Final odds are asked for and broadcast under one code; an answer is for the one who asked. */
function isReply({ command, reqId }: ClientEvent): boolean {
  return command === CODES.WS_CODE_BROADCAST_FINAL && reqId !== undefined;
}
