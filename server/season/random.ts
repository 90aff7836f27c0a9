/** Random numbers that repeat for the same seed, so that a season can be made again to the last digit. */
export class Random {
  private state: number;

  constructor(private readonly seed: number) {
    this.state = seed >>> 0;
  }

  /** A stream of its own for one subject: what is drawn there never shifts what is drawn elsewhere. */
  fork(subject: string | number): Random {
    let hash = this.seed ^ 0x9e3779b9;
    for (const char of String(subject)) hash = Math.imul(hash ^ char.charCodeAt(0), 0x01000193);
    return new Random(hash ^ (hash >>> 15));
  }

  /** From 0 up to, never reaching, 1. */
  next(): number {
    this.state = (this.state + 0x6d2b79f5) >>> 0;
    let t = this.state;
    t = Math.imul(t ^ (t >>> 15), t | 1);
    t ^= t + Math.imul(t ^ (t >>> 7), t | 61);
    return ((t ^ (t >>> 14)) >>> 0) / 4294967296;
  }

  /** A whole number, both ends included. */
  int(from: number, to: number): number {
    return from + Math.floor(this.next() * (to - from + 1));
  }

  chance(probability: number): boolean {
    return this.next() < probability;
  }

  pick<T>(list: readonly T[]): T {
    return list[Math.floor(this.next() * list.length)];
  }

  /** One of the values, each as often as its weight says. */
  weighted<T>(choices: readonly (readonly [T, number])[]): T {
    return choices[this.weightedPlace(choices.length, (i) => choices[i][1])][0];
  }

  /** A place in the list, each as often as its weight says. */
  weightedIndex(weights: readonly number[]): number {
    return this.weightedPlace(weights.length, (i) => weights[i]);
  }

  private weightedPlace(count: number, weightOf: (place: number) => number): number {
    let total = 0;
    for (let i = 0; i < count; i++) total += weightOf(i);
    let left = this.next() * total;
    for (let i = 0; i < count; i++) if ((left -= weightOf(i)) < 0) return i;
    // Rounding may leave a crumb behind the last weight.
    let last = count - 1;
    while (weightOf(last) <= 0) last--;
    return last;
  }

  /** Around 0, two thirds of the values within one `spread`. */
  around(spread: number): number {
    return (this.next() + this.next() + this.next() + this.next() - 2) * 1.732 * spread;
  }

  shuffled<T>(list: readonly T[]): T[] {
    const result = [...list];
    for (let i = result.length - 1; i > 0; i--) {
      const j = this.int(0, i);
      [result[i], result[j]] = [result[j], result[i]];
    }
    return result;
  }
}
