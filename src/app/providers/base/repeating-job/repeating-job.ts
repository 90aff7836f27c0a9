/** A wait that can be ended early: it then resolves at once. */
export interface CancelableSleep<T> extends Promise<T | { canceled: true }> {
  cancel(): void;
}

export function makeCancelableSleep<T>(promise: Promise<T>): CancelableSleep<T> {
  let cancel!: () => void;
  const canceled = new Promise<{ canceled: true }>((resolve) => (cancel = () => resolve({ canceled: true })));
  return Object.assign(Promise.race([promise, canceled]), { cancel });
}

/**
 * Does its work at once and again after each pause, until it is stopped. The work never overlaps itself, also
 * when the job is stopped and started while it is under way.
 */
export class RepeatingJob {
  private run = 0;
  private sleep?: CancelableSleep<void>;
  private working: Promise<void> = Promise.resolve();

  constructor(
    private readonly work: () => Promise<unknown>,
    /** Milliseconds until the next time, asked after each one. */
    private readonly pause: () => number,
  ) {}

  isStarted = false;
  /** When the next pass begins, in milliseconds; nothing during one. */
  dueAt?: number;

  start(): void {
    this.stop();
    this.isStarted = true;
    void this.repeat(++this.run);
  }

  /** Work that is under way is not broken off. */
  stop(): void {
    this.isStarted = false;
    this.dueAt = undefined;
    this.run++;
    this.sleep?.cancel();
  }

  private async repeat(run: number): Promise<void> {
    await this.working;
    while (run === this.run) {
      this.dueAt = undefined;
      this.working = this.work().then(
        () => {},
        // What ends the work may have stopped the job too.
        (error) => {
          if (run === this.run) console.error('[RepeatingJob]', error);
        },
      );
      await this.working;
      if (run !== this.run) return;
      let timer: ReturnType<typeof setTimeout> | undefined;
      const pause = this.pause();
      this.dueAt = Date.now() + pause;
      this.sleep = makeCancelableSleep(new Promise((wake) => (timer = setTimeout(wake, pause))));
      await this.sleep;
      clearTimeout(timer);
    }
  }
}
