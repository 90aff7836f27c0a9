import { SIGNED_OUT_CLOSE_CODE } from '#protocol/accounts';
import { BehaviorSubject, Subject } from 'rxjs';

/** Milliseconds. A socket whose traffic is silently dropped stays "open" for minutes: only silence tells. */
const SILENCE = 20_000;
const ANSWER_LIMIT = 10_000;
const CONNECT_LIMIT = 10_000;
const FIRST_RETRY = 500;
const LONGEST_RETRY = 20_000;

const { CONNECTING, OPEN, CLOSED } = { CONNECTING: 0, OPEN: 1, CLOSED: 3 };

/**
 * One address, kept connected: when its socket drops or falls silent, the next one is opened. What a former
 * socket still delivers is ignored.
 */
export class SocketConnection {
  /** Text messages, parsed. They go on through a reconnect and end with `close`. */
  readonly messages$ = new Subject<unknown>();
  /** Binary messages. */
  readonly frames$ = new Subject<Uint8Array>();
  readonly state$ = new BehaviorSubject<number>(CLOSED);
  /** An open socket was lost, and with it the answers that it still owed. */
  readonly lost$ = new Subject<void>();
  /** The server has stopped answering. Sockets that open again prove nothing: it must be heard. */
  readonly isSilent$: BehaviorSubject<boolean>;
  /** Nothing was heard for a while: the server must say something within ten seconds. */
  readonly silent$ = new Subject<void>();
  /** Attempts in a row that led to no working socket. */
  readonly failures$ = new Subject<number>();
  /** The server has ended the sign-in of this address. */
  readonly signedOut$ = new Subject<void>();

  private socket: WebSocket | null = null;
  /** A message has come through: the address and the sign-in are good. */
  hasWorked = false;
  private isWorking = false;
  private failures = 0;
  private reconnecting = true;
  private retryTimer?: ReturnType<typeof setTimeout>;
  private aliveTimer?: ReturnType<typeof setTimeout>;

  constructor(
    private readonly url: string,
    wasSilent = false,
  ) {
    this.isSilent$ = new BehaviorSubject(wasSilent);
  }

  get isOpen(): boolean {
    return this.state$.value === OPEN;
  }

  /** It is looking for the server again. */
  get isReconnecting(): boolean {
    return this.reconnecting && !this.isOpen;
  }

  open(): void {
    clearTimeout(this.retryTimer);
    this.release();
    const socket = new WebSocket(this.url);
    this.socket = socket;
    socket.binaryType = 'arraybuffer';
    socket.onopen = () => this.opened();
    socket.onmessage = ({ data }) => this.received(data);
    socket.onclose = ({ code }) => this.dropped(code);
    this.aliveTimer = setTimeout(() => this.dropped(), CONNECT_LIMIT);
    this.state$.next(CONNECTING);
  }

  stopReconnecting(): void {
    this.reconnecting = false;
    clearTimeout(this.retryTimer);
  }

  send(message: object): void {
    this.socket?.send(JSON.stringify(message));
  }

  close(code: number, reason: string): void {
    this.stopReconnecting();
    this.release(code, reason);
    this.state$.next(CLOSED);
    for (const stream of [this.messages$, this.frames$, this.lost$, this.silent$]) stream.complete();
  }

  private opened(): void {
    this.heard();
    this.state$.next(OPEN);
    if (this.isSilent$.value) this.silent$.next();
  }

  private received(data: unknown): void {
    this.isWorking = this.hasWorked = true;
    this.heard();
    if (this.isSilent$.value) this.isSilent$.next(false);
    if (data instanceof ArrayBuffer) this.frames$.next(new Uint8Array(data));
    else this.messages$.next(parsed(data));
  }

  private heard(): void {
    clearTimeout(this.aliveTimer);
    this.aliveTimer = setTimeout(() => {
      this.aliveTimer = setTimeout(() => {
        this.isSilent$.next(true);
        this.dropped();
      }, ANSWER_LIMIT);
      this.silent$.next();
    }, SILENCE);
  }

  private dropped(code?: number): void {
    const wasOpen = this.isOpen;
    this.failures = this.isWorking ? 0 : this.failures + 1;
    this.isWorking = false;
    this.release();
    this.state$.next(CLOSED);
    if (code === SIGNED_OUT_CLOSE_CODE) this.stopReconnecting();
    if (this.reconnecting) this.retryTimer = setTimeout(() => this.open(), this.pause());
    if (wasOpen) this.lost$.next();
    if (code === SIGNED_OUT_CLOSE_CODE) this.signedOut$.next();
    else this.failures$.next(this.failures);
  }

  /** Lets go of the socket without waiting for it: a dead one may take minutes to say that it has closed. */
  private release(code = 1000, reason = ''): void {
    clearTimeout(this.aliveTimer);
    const socket = this.socket;
    this.socket = null;
    if (!socket) return;
    socket.onopen = socket.onmessage = socket.onclose = null;
    socket.close(code, reason);
  }

  /** Doubles from try to try; the random half keeps the phones apart after the server was away. */
  private pause(): number {
    const longest = Math.min(LONGEST_RETRY, FIRST_RETRY * 2 ** this.failures);
    return longest * (0.5 + Math.random() / 2);
  }
}

function parsed(data: unknown): unknown {
  try {
    return JSON.parse(String(data));
  } catch {
    return null;
  }
}
