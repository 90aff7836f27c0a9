/** Wrong guesses in a row before the first wait. */
const FREE_GUESSES = 5;
const FIRST_WAIT = 30_000;
const LONGEST_WAIT = 15 * 60_000;

/**
 * Makes guessing slow: codes and first passwords have only six digits. After five wrong guesses in a row a number
 * waits half a minute, then twice as long after each further one, but never more than a quarter of an hour.
 */
export class GuessLimit {
  private readonly guesses = new Map<string, { count: number; waitsUntil: number }>();

  constructor(private readonly now: () => number) {}

  /** Counts a guess, before it is compared: those sent all at once must not overtake the count. */
  begin(phone: string): boolean {
    const { count, waitsUntil } = this.guesses.get(phone) ?? { count: 0, waitsUntil: 0 };
    if (this.now() < waitsUntil) return false;
    const over = count + 1 - FREE_GUESSES;
    const wait = over < 0 ? 0 : Math.min(FIRST_WAIT * 2 ** over, LONGEST_WAIT);
    this.guesses.set(phone, { count: count + 1, waitsUntil: this.now() + wait });
    return true;
  }

  /** The owner has shown up. */
  forget(phone: string): void {
    this.guesses.delete(phone);
  }
}
