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

function keyOf(password: string, salt: Buffer, cost: number): Promise<Buffer> {
  return derive(password, salt, KEY_BYTES, { N: cost, r: 8, p: 1, maxmem: cost * 8 * 256 });
}
