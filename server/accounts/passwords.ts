import { randomBytes, scrypt, timingSafeEqual } from 'node:crypto';
import { promisify } from 'node:util';

const derive = promisify<string, Buffer, number, { N: number; r: number; p: number; maxmem: number }, Buffer>(
  scrypt,
);
const COST = 2 ** 15;
const KEY_BYTES = 32;

/** Slow on purpose, and off the main thread, so that a sign-in does not hold up anyone's odds. */
export async function hashPassword(password: string): Promise<string> {
  const salt = randomBytes(16);
  const key = await keyOf(password, salt, COST);
  return ['scrypt', COST, salt.toString('base64url'), key.toString('base64url')].join('$');
}

export async function isPassword(password: string, hash: string): Promise<boolean> {
  const [, cost, salt, key] = hash.split('$');
  const expected = Buffer.from(key, 'base64url');
  return timingSafeEqual(await keyOf(password, Buffer.from(salt, 'base64url'), Number(cost)), expected);
}

/** An office, or all customers of a phone company, may share an address and sign in at the same moment. */
const AT_ONCE = 30;
/** By sender, how many wait, and the end of the last one. */
const lines = new Map<string, { length: number; end: Promise<unknown> }>();

/** Whoever comes later would wait for minutes behind somebody who sends hundreds. */
export const hasRoomInLine = (sender: string): boolean => (lines.get(sender)?.length ?? 0) < AT_ONCE;

/** Checks one password of each sender at a time: whoever sends hundreds waits for themselves, and nobody else does. */
export async function isPasswordFrom(sender: string, password: string, hash: string): Promise<boolean> {
  const line = lines.get(sender) ?? { length: 0, end: Promise.resolve() };
  lines.set(sender, line);
  line.length++;
  const check = line.end.then(() => isPassword(password, hash));
  line.end = check.catch(() => {});
  try {
    return await check;
  } finally {
    if (--line.length === 0) lines.delete(sender);
  }
}

/** Of the four threads that also read files and unpack what members send. */
const THREADS = 2;
let busy = 0;
const waiting: (() => void)[] = [];

async function keyOf(password: string, salt: Buffer, cost: number): Promise<Buffer> {
  if (busy < THREADS) busy++;
  else await new Promise<void>((resolve) => waiting.push(resolve));
  try {
    return await derive(password, salt, KEY_BYTES, { N: cost, r: 8, p: 1, maxmem: cost * 8 * 256 });
  } finally {
    const next = waiting.shift();
    if (next) next();
    else busy--;
  }
}
