import { ExpiringMap } from './expiring-map';

/** So much at once for each key, and one more after every `pause` milliseconds. */
export class Allowance {
  /** When nothing of it will be missing any more. */
  private readonly fullAt: ExpiringMap<number>;

  constructor(
    private readonly now: () => number,
    private readonly size: number,
    private readonly pause: number,
  ) {
    this.fullAt = new ExpiringMap(now);
  }

  /** Milliseconds until the next may be taken. */
  waitOf(key: string): number {
    return Math.max(0, this.missing(key) - (this.size - 1) * this.pause);
  }

  take(key: string): void {
    this.setMissing(key, this.missing(key) + this.pause);
  }

  giveBack(key: string): void {
    this.setMissing(key, this.missing(key) - this.pause);
  }

  refill(key: string): void {
    this.fullAt.delete(key);
  }

  private missing(key: string): number {
    return (this.fullAt.get(key) ?? this.now()) - this.now();
  }

  private setMissing(key: string, missing: number): void {
    this.fullAt.set(key, this.now() + missing, missing);
  }
}
