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

/** By sender, the end of what waits. */
const lines = new Map<string, Promise<unknown>>();

/** Checks one password of each sender at a time: whoever sends hundreds waits for themselves, and nobody else does. */
export async function isPasswordFrom(sender: string, password: string, hash: string): Promise<boolean> {
  const before = Promise.resolve(lines.get(sender)).catch(() => {});
  const check = before.then(() => isPassword(password, hash));
  lines.set(sender, check);
  try {
    return await check;
  } finally {
    if (lines.get(sender) === check) lines.delete(sender);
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
