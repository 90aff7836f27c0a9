import { type IncomingMessage, type Server } from 'node:http';
import { type Socket } from 'node:net';
import { WebSocket, WebSocketServer } from 'ws';
import { isAccountClosed } from '../accounts/accounts';
import { type AppServer } from '../app-server';
import { answer } from '../commands/dispatch';
import { type Session } from '../commands/handler';
import { parseEvent } from '../commands/parse-event';
import { LIMITS } from '../limits';
import { cut } from './cut';
import { sessionOf } from './require-sign-in';
import { sayGoodbye } from './sockets';
import { inTurn } from './turns';

const BAD_DATA = 1007;
/** Bytes that a message takes while it waits, besides what it says. */
const EVENT = 1_000;

/** Opens the web socket's door: "/s<version>/<user id>/<web secret>". */
export function openSocketDoor(http: Server, server: AppServer): void {
  const members = doorFor({ maxPayload: LIMITS.message });
  // They are told that they are signed out, and may ignore it for a while. A message in thousands of pieces takes a hundred
  // times its length; members may send such, since browsers cut up long ones.
  const strangers = doorFor({ maxPayload: LIMITS.stranger, maxFragments: 10 });
  http.on('upgrade', (request: IncomingMessage, stream: Socket, head: Buffer) => {
    stream.on('error', () => stream.destroy());
    const signIn = signInOf(request.url ?? '');
    if (!signIn || server.sockets.refusing) {
      // Ended alone, it would stay open until the other side hangs up too.
      stream.end('HTTP/1.1 404 Not Found\r\nConnection: close\r\nContent-Length: 0\r\n\r\n', () =>
        stream.destroy(),
      );
      return;
    }
    attempt(stream, () => {
      const session = sessionOf(server, signIn.userId, signIn.secret);
      const door = session ? members : strangers;
      door.handleUpgrade(request, stream, head, (socket) => {
        // A stranger has no answers to leave behind, and must hear the end of the sign-in.
        socket.on('error', () => (session ? cut(stream) : socket.terminate()));
        if (session) serve(socket, stream, session);
        else tellEnd(socket, server, signIn.userId);
      });
    });
  });
}

function doorFor(limits: { maxPayload: number; maxFragments?: number }): WebSocketServer {
  return new WebSocketServer({
    ...limits,
    noServer: true,
    // Whoever sends a thousand commands at once lets others have their turn in between.
    allowSynchronousEvents: false,
    // Each `Message` is packed by itself.
    perMessageDeflate: { serverNoContextTakeover: true },
  });
}

function serve(socket: WebSocket, stream: Socket, session: Session): void {
  const { server, userId } = session;
  server.sockets.add(socket, { userId, stream });
  let unanswered = 0;
  let isUnderstood = true;
  /** Room for two of the longest, as requests have. What else is sent waits with the sender. */
  const hold = (bytes: number) => {
    unanswered += bytes;
    if (unanswered > 2 * LIMITS.message) socket.pause();
    else if (socket.isPaused) socket.resume();
  };
  socket.on('message', (data, isBinary) => {
    // It was told to close, and need not obey at once.
    if (socket.readyState !== WebSocket.OPEN) return;
    // A short one is a view into all that came along with it.
    const bytes = EVENT + (data as Buffer).buffer.byteLength;
    server.sockets.whenWorking(() => {
      hold(bytes);
      const done = inTurn(String(userId), async () => {
        // Whoever has sent what is no command is not listened to any more.
        if (!isUnderstood) return;
        if (session.isOver()) return tellEnd(socket, server, String(userId));
        const event = isBinary ? undefined : parseEvent(String(data));
        isUnderstood = !!event;
        if (!event) return socket.close(BAD_DATA, 'not a command');
        const reply = await answer(event, session);
        server.sockets.send(socket, reply.text);
      });
      attempt(stream, () => done.finally(() => hold(-bytes)));
    });
  });
}

/** Nobody waits for what a socket sets going: a failure there ends this connection alone. */
function attempt(stream: Socket, work: () => void | Promise<void>): void {
  new Promise<void>((resolve) => resolve(work())).catch((error: unknown) => {
    console.error('A connection failed:', error);
    stream.destroy();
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
