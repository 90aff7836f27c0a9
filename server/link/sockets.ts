import { type Socket } from 'node:net';
import { WebSocket } from 'ws';
import { SIGNED_OUT_CLOSE_CODE, type EndOfSignIn } from '#protocol/accounts';
import { CODES, WS_CODES_KEY_MAP, type CodeName } from '#protocol/commands';
import { LIMITS } from '../limits';
import { cut } from './cut';
import { Message } from './message';

/** How the link misbehaves on demand: messages wait, vanish, or nobody gets in. */
export type Fault = 'none' | 'paused' | 'silent' | 'refused';

const HEARTBEAT = 30_000;

interface Link {
  userId: number;
  /** What carries the socket. */
  stream: Socket;
}

/** The open sockets of all signed-in users. */
export class Sockets {
  private readonly links = new Map<WebSocket, Link>();
  private readonly alive = new WeakSet<WebSocket>();
  private readonly heartbeat = setInterval(() => this.dropDead(), HEARTBEAT).unref();
  private waiting: (() => void)[] = [];
  private fault: Fault = 'none';

  get refusing(): boolean {
    return this.fault === 'refused';
  }

  add(socket: WebSocket, link: Link): void {
    this.links.set(socket, link);
    this.alive.add(socket);
    // Not its pongs alone: on a weak line, they wait for minutes behind a memo that it sends.
    link.stream.on('data', () => this.alive.add(socket));
    socket.on('close', () => this.links.delete(socket));
    for (const former of this.socketsOf(link.userId).slice(0, -LIMITS.sockets))
      cut(this.links.get(former)!.stream);
  }

  send(socket: WebSocket, text: string): void {
    this.deliver(socket, new Message(text));
  }

  broadcast(code: CodeName, payload: object): void {
    const command = CODES[code];
    const event = { command, [WS_CODES_KEY_MAP[command]]: payload };
    this.deliverToAll(new Message(JSON.stringify({ clientEvent: event })));
  }

  broadcastFrame(frame: Uint8Array): void {
    this.deliverToAll(new Message(frame));
  }

  /** Tells every device on which the user is connected that the sign-in has ended. */
  signOut(userId: number, isAccountClosed = false): void {
    for (const socket of this.socketsOf(userId)) sayGoodbye(socket, { isAccountClosed });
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
    for (const socket of this.links.keys()) socket.terminate();
  }

  close(): void {
    clearInterval(this.heartbeat);
    this.waiting = [];
    for (const socket of this.links.keys()) socket.close(1001, 'server stops');
    // A client that is gone never answers the closing word.
    setTimeout(() => this.breakAll(), 300).unref();
  }

  /** Oldest first. */
  private socketsOf(userId: number): WebSocket[] {
    return [...this.links].flatMap(([socket, link]) => (link.userId === userId ? socket : []));
  }

  private deliverToAll(message: Message): void {
    for (const socket of this.links.keys()) this.deliver(socket, message);
  }

  private deliver(socket: WebSocket, message: Message): void {
    this.whenWorking(() => {
      const stream = this.links.get(socket)?.stream;
      if (!stream || socket.readyState !== WebSocket.OPEN) return;
      // Someone this far behind will not catch up; the app connects again and asks afresh.
      if (socket.bufferedAmount > LIMITS.backlog) cut(stream);
      else stream.write(message.bytesFor(socket));
    });
  }

  private dropDead(): void {
    for (const [socket, { stream }] of this.links) {
      if (!this.alive.delete(socket)) cut(stream);
      else socket.ping();
    }
  }
}

export function sayGoodbye(socket: WebSocket, end: EndOfSignIn): void {
  const command = CODES.WS_CODE_FORCE_LOGOUT;
  socket.send(JSON.stringify({ clientEvent: { command, [WS_CODES_KEY_MAP[command]]: end } }));
  socket.close(SIGNED_OUT_CLOSE_CODE, 'signed out');
}
