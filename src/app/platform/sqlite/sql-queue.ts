/**
 * One queue for all statements of all connections. A statement leaves at once, without waiting for
 * the answers to earlier ones, unless somebody holds the queue.
 */
export class SqlQueue {
  private isHeld = false;
  private readonly waiting: (() => void)[] = [];

  run<T>(send: () => Promise<T>): Promise<T> {
    return this.inTurn(send);
  }

  /** Nobody else's statement runs until `work` has settled. */
  hold<T>(work: () => Promise<T>): Promise<T> {
    return this.inTurn(async () => {
      this.isHeld = true;
      try {
        return await work();
      } finally {
        this.isHeld = false;
        while (!this.isHeld && this.waiting.length) this.waiting.shift()!();
      }
    });
  }

  private inTurn<T>(start: () => Promise<T>): Promise<T> {
    if (!this.isHeld) return start();
    return new Promise((resolve, reject) => {
      this.waiting.push(() => start().then(resolve, reject));
    });
  }
}
