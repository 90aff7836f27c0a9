import { randomBytes, randomInt, timingSafeEqual } from 'node:crypto';
import { ACTIVATION_CODE_LENGTH, ACTIVATION_CODE_LIFE, ACTIVATION_CODE_WAIT } from '#protocol/accounts';
import { GuessLimit } from './guess-limit';

const CODE_LIFE = ACTIVATION_CODE_LIFE * 1000;
const TOKEN_LIFE = 10 * 60_000;
const TRIES = 5;

interface Pending {
  code: string;
  sentAt: number;
  triesLeft: number;
}

/**
 * Codes that prove a phone, and the tokens given for them. They live in memory alone: a restart makes
 * the user ask for a new code, and nothing secret lies on the disk.
 */
export class ActivationCodes {
  private readonly codes = new Map<string, Pending>();
  private readonly tokens = new Map<string, { token: string; givenAt: number }>();
  /** Of the number, whatever codes it is sent: else each new one would bring five more guesses. */
  private readonly guesses: GuessLimit;

  constructor(private readonly now: () => number) {
    this.guesses = new GuessLimit(now);
  }

  /** Seconds since the last code for this number, when a new one may not be sent yet. */
  secondsSinceLast(phone: string): number | undefined {
    const pending = this.codes.get(phone);
    const seconds = pending ? Math.floor((this.now() - pending.sentAt) / 1000) : Infinity;
    return seconds < ACTIVATION_CODE_WAIT ? seconds : undefined;
  }

  create(phone: string): string {
    this.forgetExpired();
    const code = String(randomInt(10 ** ACTIVATION_CODE_LENGTH)).padStart(ACTIVATION_CODE_LENGTH, '0');
    this.codes.set(phone, { code, sentAt: this.now(), triesLeft: TRIES });
    return code;
  }

  verify(phone: string, code: string): { token: string } | 'codeWrong' | 'codeExpired' | 'tooManyGuesses' {
    const pending = this.codes.get(phone);
    if (!pending || pending.triesLeft === 0 || this.now() - pending.sentAt > CODE_LIFE) return 'codeExpired';
    if (!this.guesses.begin(phone)) return 'tooManyGuesses';
    pending.triesLeft--;
    if (!same(code, pending.code)) return 'codeWrong';
    this.guesses.forget(phone);
    pending.triesLeft = 0;
    const token = randomBytes(32).toString('base64url');
    this.tokens.set(phone, { token, givenAt: this.now() });
    return { token };
  }

  /** True once for each token, and only for the number that it was given for. */
  redeem(phone: string, token: string): boolean {
    const given = this.tokens.get(phone);
    if (!given || this.now() - given.givenAt > TOKEN_LIFE || !same(token, given.token)) return false;
    return this.tokens.delete(phone);
  }

  private forgetExpired(): void {
    for (const [phone, { sentAt }] of this.codes) {
      if (this.now() - sentAt > CODE_LIFE) this.codes.delete(phone);
    }
    for (const [phone, { givenAt }] of this.tokens) {
      if (this.now() - givenAt > TOKEN_LIFE) this.tokens.delete(phone);
    }
  }
}

function same(given: string, expected: string): boolean {
  const [a, b] = [Buffer.from(given), Buffer.from(expected)];
  return a.length === b.length && timingSafeEqual(a, b);
}
