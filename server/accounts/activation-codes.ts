import { randomBytes, randomInt, timingSafeEqual } from 'node:crypto';
import { ACTIVATION_CODE_LENGTH, ACTIVATION_CODE_LIFE } from '#protocol/accounts';
import { ExpiringMap } from './expiring-map';
import { GuessLimit } from './guess-limit';

const CODE_LIFE = ACTIVATION_CODE_LIFE * 1000;
const TOKEN_LIFE = 10 * 60_000;

/**
 * Codes that prove a phone, and the tokens given for them. They live in memory alone: a restart makes
 * the user ask for a new code, and nothing secret lies on the disk.
 */
export class ActivationCodes {
  private readonly codes: ExpiringMap<string>;
  private readonly tokens: ExpiringMap<string>;
  private readonly guesses: GuessLimit;

  constructor(now: () => number) {
    this.codes = new ExpiringMap(now);
    this.tokens = new ExpiringMap(now);
    this.guesses = new GuessLimit(now);
  }

  /** As long as a code is good, it is sent again: a stranger who asks for one must not spoil the owner's. */
  create(phone: string): string {
    const code = this.codes.get(phone) ?? drawCode();
    this.codes.set(phone, code, CODE_LIFE);
    return code;
  }

  verify(
    phone: string,
    code: string,
    sender: string,
  ): { token: string } | 'codeWrong' | 'codeExpired' | 'tooManyGuesses' {
    const expected = this.codes.get(phone);
    if (expected === undefined) return 'codeExpired';
    if (!this.guesses.begin(phone, sender)) return 'tooManyGuesses';
    if (!same(code, expected)) return 'codeWrong';
    this.guesses.forget(phone, sender);
    this.codes.delete(phone);
    const token = randomBytes(32).toString('base64url');
    this.tokens.set(phone, token, TOKEN_LIFE);
    return { token };
  }

  /** True once for each token, and only for the number that it was given for. */
  redeem(phone: string, token: string): boolean {
    const given = this.tokens.get(phone);
    if (given === undefined || !same(token, given)) return false;
    this.tokens.delete(phone);
    return true;
  }
}

const drawCode = () => String(randomInt(10 ** ACTIVATION_CODE_LENGTH)).padStart(ACTIVATION_CODE_LENGTH, '0');

function same(given: string, expected: string): boolean {
  const [a, b] = [Buffer.from(given), Buffer.from(expected)];
  return a.length === b.length && timingSafeEqual(a, b);
}
