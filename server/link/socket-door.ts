import { type IncomingMessage, type Server } from 'node:http';
import { type Duplex } from 'node:stream';
import { WebSocket, WebSocketServer } from 'ws';
import { isAccountClosed } from '../accounts/accounts';
import { type AppServer } from '../app-server';
import { answer, parseEvent } from '../commands/dispatch';
import { type Session } from '../commands/handler';
import { sessionOf } from './require-sign-in';
import { sayGoodbye } from './sockets';

/** The longest voice memo and the longest day of change records fit. */
const MAX_MESSAGE = 12_000_000;
const BAD_DATA = 1007;
/** Bytes. Odds go out at half their size, pages of the change log at a tenth; short messages gain nothing. */
const PACKED_FROM = 1024;

/** Opens the web socket's door: "/s<version>/<user id>/<web secret>". */
export function openSocketDoor(http: Server, server: AppServer): void {
  const door = new WebSocketServer({
    noServer: true,
    maxPayload: MAX_MESSAGE,
    perMessageDeflate: { threshold: PACKED_FROM },
  });
  http.on('upgrade', (request: IncomingMessage, stream: Duplex, head: Buffer) => {
    stream.on('error', () => stream.destroy());
    const signIn = signInOf(request.url ?? '');
    if (!signIn || server.sockets.refusing) {
      stream.end('HTTP/1.1 404 Not Found\r\nConnection: close\r\nContent-Length: 0\r\n\r\n');
      return;
    }
    door.handleUpgrade(request, stream, head, (socket) => {
      socket.on('error', () => socket.terminate());
      const session = sessionOf(server, signIn.userId, signIn.secret);
      if (session) serve(socket, session);
      else tellEnd(socket, server, signIn.userId);
    });
  });
}

function serve(socket: WebSocket, session: Session): void {
  const { sockets } = session.server;
  sockets.add(socket, session.userId);
  socket.on('message', (data, isBinary) => {
    // It was told to close, and need not obey at once.
    if (socket.readyState !== WebSocket.OPEN) return;
    const event = isBinary ? undefined : parseEvent(String(data));
    if (!event) return socket.close(BAD_DATA, 'not a command');
    sockets.whenWorking(() => {
      if (session.isOver()) return tellEnd(socket, session.server, String(session.userId));
      void answer(event, session).then((reply) => sockets.send(socket, reply));
    });
  });
}

function tellEnd(socket: WebSocket, { db }: AppServer, userId: string): void {
  sayGoodbye(socket, { isAccountClosed: isAccountClosed(db, userId) });
}

function signInOf(url: string): { userId: string; secret: string } | undefined {
  const [, userId, secret] = /^\/s[\w.-]*\/([^/?]+)\/([^/?]+)$/.exec(url) ?? [];
  try {
    return userId && secret
      ? { userId: decodeURIComponent(userId), secret: decodeURIComponent(secret) }
      : undefined;
  } catch {
    return undefined;
  }
}
