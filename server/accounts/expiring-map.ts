/** Below this many entries, looking for expired ones is not worth it. */
const FEW = 1000;

/** Keeps each value for its time only, and in memory: strangers can make up any number of keys. */
export class ExpiringMap<Value> {
  private readonly entries = new Map<string, { value: Value; until: number }>();
  private many = FEW;

  constructor(private readonly now: () => number) {}

  get(key: string): Value | undefined {
    const entry = this.entries.get(key);
    return entry && this.now() <= entry.until ? entry.value : undefined;
  }

  /** `life` in milliseconds. */
  set(key: string, value: Value, life: number): void {
    if (this.entries.size >= this.many) this.dropExpired();
    this.entries.set(key, { value, until: this.now() + life });
  }

  delete(key: string): void {
    this.entries.delete(key);
  }

  private dropExpired(): void {
    for (const [key, { until }] of this.entries) if (this.now() > until) this.entries.delete(key);
    this.many = Math.max(FEW, 2 * this.entries.size);
  }
}
