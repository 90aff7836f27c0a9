import { WebSocket } from 'ws';
import { SIGNED_OUT_CLOSE_CODE, type EndOfSignIn } from '#protocol/accounts';
import { CODES, WS_CODES_KEY_MAP, type ClientEvent, type CodeName } from '#protocol/commands';

/** How the link misbehaves on demand: messages wait, vanish, or nobody gets in. */
export type Fault = 'none' | 'paused' | 'silent' | 'refused';

const HEARTBEAT = 30_000;
/** Someone this far behind will not catch up; the app reconnects and asks afresh. */
const MAX_BACKLOG = 8_000_000;

/** The open sockets of all signed-in users. */
export class Sockets {
  private readonly users = new Map<WebSocket, number>();
  private readonly alive = new WeakSet<WebSocket>();
  private readonly heartbeat = setInterval(() => this.dropDead(), HEARTBEAT).unref();
  private waiting: (() => void)[] = [];
  private fault: Fault = 'none';

  get refusing(): boolean {
    return this.fault === 'refused';
  }

  add(socket: WebSocket, userId: number): void {
    this.users.set(socket, userId);
    this.alive.add(socket);
    socket.on('pong', () => this.alive.add(socket));
    socket.on('close', () => this.users.delete(socket));
  }

  send(socket: WebSocket, event: ClientEvent): void {
    this.deliver(socket, JSON.stringify({ clientEvent: event }));
  }

  broadcast(code: CodeName, payload: object): void {
    const command = CODES[code];
    const text = JSON.stringify({ clientEvent: { command, [WS_CODES_KEY_MAP[command]]: payload } });
    for (const socket of this.users.keys()) this.deliver(socket, text);
  }

  broadcastFrame(frame: Uint8Array): void {
    for (const socket of this.users.keys()) this.deliver(socket, frame);
  }

  /** Tells every device on which the user is connected that the sign-in has ended. */
  signOut(userId: number, isAccountClosed = false): void {
    for (const [socket, id] of this.users) if (id === userId) sayGoodbye(socket, { isAccountClosed });
  }

  setFault(fault: Fault): void {
    this.fault = fault;
    if (fault === 'refused') this.breakAll();
    if (fault !== 'none') return;
    const waiting = this.waiting;
    this.waiting = [];
    for (const resume of waiting) resume();
  }

  /** Runs `work` now, once the link goes on, or never, as the present fault has it. */
  whenWorking(work: () => void): void {
    if (this.fault === 'none') work();
    else if (this.fault === 'paused') this.waiting.push(work);
  }

  /** Cuts every connection without a closing word, as a lost network does. */
  breakAll(): void {
    for (const socket of this.users.keys()) socket.terminate();
  }

  close(): void {
    clearInterval(this.heartbeat);
    this.waiting = [];
    for (const socket of this.users.keys()) socket.close(1001, 'server stops');
    // A client that is gone never answers the closing word.
    setTimeout(() => this.breakAll(), 300).unref();
  }

  private deliver(socket: WebSocket, data: string | Uint8Array): void {
    this.whenWorking(() => {
      if (socket.readyState !== WebSocket.OPEN) return;
      if (socket.bufferedAmount > MAX_BACKLOG) socket.terminate();
      else socket.send(data);
    });
  }

  private dropDead(): void {
    for (const socket of this.users.keys()) {
      if (!this.alive.delete(socket)) socket.terminate();
      else socket.ping();
    }
  }
}

export function sayGoodbye(socket: WebSocket, end: EndOfSignIn): void {
  const command = CODES.WS_CODE_FORCE_LOGOUT;
  socket.send(JSON.stringify({ clientEvent: { command, [WS_CODES_KEY_MAP[command]]: end } }));
  socket.close(SIGNED_OUT_CLOSE_CODE, 'signed out');
}
