import { type BehaviorSubject, filter, firstValueFrom, take, timeout } from 'rxjs';

/** Milliseconds that a check waits for an open socket. */
const CONNECT_WAIT = 20_000;

/** What the check reads and switches. */
export interface CheckedLink {
  isConnectedToWebSocket: boolean;
  readonly isOffline: BehaviorSubject<boolean>;
  readonly connectionStatusSubject: BehaviorSubject<boolean>;
  readonly paused: boolean;
  connectWS(): void;
}

/**
 * Decides between socket and REST. In REST mode it looks for the socket again every two minutes; the only
 * other way back is a socket that opens by itself.
 */
export class ConnectionCheck {
  interval = 120_000;
  job: ReturnType<typeof setInterval> | null = null;
  private running: Promise<void> | null = null;

  constructor(
    private readonly link: CheckedLink,
    private readonly modeChecked: (isSocketMode: boolean, hasChanged: boolean) => void,
  ) {}

  start(): void {
    this.stop();
    if (!this.link.isConnectedToWebSocket) this.job = setInterval(() => void this.run(), this.interval);
  }

  stop(): void {
    if (this.job !== null) clearInterval(this.job);
    this.job = null;
  }

  /** One check; whoever asks while it runs gets the same one. */
  run(): Promise<void> {
    this.running ??= this.check().finally(() => (this.running = null));
    return this.running;
  }

  async connect(): Promise<true> {
    const { connectionStatusSubject } = this.link;
    if (!connectionStatusSubject.value) this.link.connectWS();
    const open$ = connectionStatusSubject.pipe(filter(Boolean), take(1), timeout(CONNECT_WAIT));
    return firstValueFrom(open$).then(
      () => true as const,
      () => Promise.reject(new Error('Connect web socket timeout')),
    );
  }

  private async check(): Promise<void> {
    const before = this.link.isConnectedToWebSocket;
    try {
      await this.connect();
      this.link.isConnectedToWebSocket = true;
    } catch {
      // Without a network REST would fail too, and the socket comes back with it. In the background nobody looks for it.
      const { isOffline, paused } = this.link;
      if (!isOffline.value && !paused) this.link.isConnectedToWebSocket = false;
    }
    const now = this.link.isConnectedToWebSocket;
    this.modeChecked(now, now !== before);
  }
}
