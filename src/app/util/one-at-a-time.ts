import { BehaviorSubject } from 'rxjs';

/**
 * A job that never runs beside itself. Whoever asks for it during a run gets one more, which has all that changed
 * until then; however many ask, one is enough:
 *
 *     private readonly reading = new OneAtATime(() => this.read());
 *     reload = () => this.reading.run();
 */
export class OneAtATime {
  private last: Promise<unknown> = Promise.resolve();
  private next?: Promise<void>;
  /** How many have not begun yet. */
  readonly waiting = new BehaviorSubject(0);

  constructor(private readonly job: () => Promise<void>) {}

  /** Settles with the first run that begins after this call. */
  run(): Promise<void> {
    this.next ??= this.inTurn(() => {
      this.next = undefined;
      return this.job();
    });
    return this.next;
  }

  /** Other work that must not run beside the job. */
  inTurn<T>(work: () => Promise<T>): Promise<T> {
    this.waiting.next(this.waiting.value + 1);
    const turn = this.last.then(() => {
      this.waiting.next(this.waiting.value - 1);
      return work();
    });
    this.last = turn.catch(() => {});
    return turn;
  }
}
