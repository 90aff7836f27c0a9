/*
 * Tries the nickname rules by example: `true` marks an accepted name, and characters that look
 * blank are refused like spaces.
 */
import { expect, it } from 'vitest';
import { isUnacceptableUserName } from './nickname';

it.each([
  ['快馬', true],
  ['Zoë1234567', true],
  ['馬', false],
  ['abcdefghijk', false],
  ['fast horse', false],
  ['快　馬', false],
  ['fast_horse', false],
  ['a\\b', false],
  ['\u200b\u200b\u200b', false],
  ['\u3164\u3164', false],
])('takes "%s" as a nickname: %s', (name, isTaken) => expect(isUnacceptableUserName(name)).toBe(!isTaken));
