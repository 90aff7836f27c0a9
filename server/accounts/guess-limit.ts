import { Allowance } from './allowance';
import { ExpiringMap } from './expiring-map';

/** Wrong guesses in a row before the first wait. */
const FREE_GUESSES = 5;
const FIRST_WAIT = 30_000;
const LONGEST_WAIT = 15 * 60_000;
const DAY = 24 * 60 * 60_000;

/** Wrong guesses at one number from everywhere, and after how long it has one more. */
const GUESSES_OF_ALL = 100;
const NEXT_OF_ALL = 6 * 60_000;

/**
 * Makes guessing slow: codes and first passwords have only six digits. After five wrong guesses in a row at a number
 * the sender waits half a minute, then twice as long after each further one, but never more than a quarter of an hour.
 * Others are let in meanwhile, the owner above all. Only who guesses from many addresses at once comes to the limit
 * of the number itself: two or three senders never do.
 */
export class GuessLimit {
  private readonly guesses: ExpiringMap<{ count: number; waitsUntil: number }>;
  private readonly ofAll: Allowance;

  constructor(private readonly now: () => number) {
    this.guesses = new ExpiringMap(now);
    this.ofAll = new Allowance(now, GUESSES_OF_ALL, NEXT_OF_ALL);
  }

  /** Counts a guess, before it is compared: those sent all at once must not overtake the count. */
  begin(phone: string, sender: string): boolean {
    const key = `${phone} ${sender}`;
    const { count, waitsUntil } = this.guesses.get(key) ?? { count: 0, waitsUntil: 0 };
    if (this.now() < waitsUntil || this.ofAll.waitOf(phone)) return false;
    const over = count + 1 - FREE_GUESSES;
    const wait = over < 0 ? 0 : Math.min(FIRST_WAIT * 2 ** over, LONGEST_WAIT);
    this.guesses.set(key, { count: count + 1, waitsUntil: this.now() + wait }, DAY);
    this.ofAll.take(phone);
    return true;
  }

  /** The owner has shown up. */
  forget(phone: string, sender: string): void {
    this.guesses.delete(`${phone} ${sender}`);
    this.ofAll.refill(phone);
  }
}
