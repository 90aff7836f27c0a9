import { createServer, type IncomingMessage, type RequestListener, type Server } from 'node:http';
import { type Socket } from 'node:net';
import { getRequestListener } from '@hono/node-server';
import { DOWNLOADS } from '#protocol/downloads';
import { LIMITS } from '../limits';

/**
 * Milliseconds that a connection stays open between two requests. Longer than a device without a socket is silent: what
 * it sends in the moment in which the server hangs up would be lost.
 */
const IDLE = 90_000;
/**
 * Whoever takes nothing of an answer for so long is gone. Node looks when the time has passed, and again after as long if
 * they took something in it. Web sockets find out by themselves.
 */
const STUCK = 120_000;
/** So long a whole request may take to arrive. */
const ARRIVAL = 300_000;
/** A member's backup or memo takes longer on a weak line; whoever is none is refused at once. */
const UPLOAD = 3_600_000;
const UPLOADS = [DOWNLOADS.userFileUpload, DOWNLOADS.voiceMemos];
/** Whoever is still there so long after the server began to close is cut off. */
const FAREWELL = 2_000;

/** What listens behind all doors. */
export function createHttpServer(fetch: Parameters<typeof getRequestListener>[0]): {
  http: Server;
  close(): Promise<void>;
} {
  const http = createServer(inTurn(getRequestListener(fetch)));
  http.keepAliveTimeout = IDLE;
  http.timeout = STUCK;
  http.requestTimeout = UPLOAD;
  http.on('request', limitArrival);
  // The server's own list leaves out who asked for a web socket.
  const connections = new Set<Socket>();
  http.on('connection', (socket: Socket) => {
    connections.add(socket);
    socket.once('close', () => connections.delete(socket));
  });
  return {
    http,
    async close() {
      const closed = new Promise((resolve) => http.close(resolve));
      http.closeAllConnections();
      const farewell = setTimeout(() => connections.forEach((socket) => socket.destroy()), FAREWELL);
      await closed;
      clearTimeout(farewell);
    },
  };
}

/** Node has one limit for all requests, and it is that of the longest. */
function limitArrival(request: IncomingMessage): void {
  // Nobody reads a body that comes with these, and in crumbs it would leave no time for anybody else. An empty one is fine:
  // some proxies add it to all they pass on.
  if (request.method === 'GET' || request.method === 'HEAD') request.once('data', () => request.destroy());
  if (UPLOADS.some((path) => request.url?.startsWith(path))) return;
  const timer = setTimeout(() => request.complete || request.socket.destroy(), ARRIVAL);
  request.once('close', () => clearTimeout(timer));
}

/**
 * Starts a request when those before it on the same connection are answered. Left to itself, Node starts all at once:
 * their answers then pile up in memory, and never hear that the connection has closed.
 */
function inTurn(listener: RequestListener): RequestListener {
  const waiting = new WeakMap<Socket, number>();
  return async (request, response) => {
    const { socket } = request;
    if (!response.socket) {
      const before = waiting.get(socket) ?? 0;
      if (before === LIMITS.waiting) return void socket.destroy();
      waiting.set(socket, before + 1);
      await new Promise((resolve) => response.once('socket', resolve));
      waiting.set(socket, waiting.get(socket)! - 1);
    }
    // Its turn comes also after the connection has closed, and then nothing tells it so.
    if (!socket.destroyed) listener(request, response);
  };
}
