/*
 * Runs both rules over examples; they answer "unacceptable", so the expected value is turned
 * round.
 */
import { expect, it } from 'vitest';
import { isUnacceptableUserEmail, isUnacceptableUserName } from './profile-rules';

// Ten characters still pass and eleven do not, just as two pass and one does not. The wide blank
// between the Chinese characters counts as a blank, too.
it.each([
  ['快馬', true],
  ['Zoë1234567', true],
  ['馬', false],
  ['abcdefghijk', false],
  ['fast horse', false],
  ['快　馬', false],
  ['fast_horse', false],
  ['a\\b', false],
])('takes "%s" as a nickname: %s', (name, isTaken) => expect(isUnacceptableUserName(name)).toBe(!isTaken));

it.each([
  ['a.b-c_d@racing-hk.example.com', true],
  ['a..b@example.com', false],
  ['-a@example.com', false],
  ['a-@example.com', false],
  ['a@example', false],
  ['a@example.c0m', false],
  ['a@.example.com', false],
  ['a@example.com ', false],
])('takes "%s" as an e-mail address: %s', (email, isTaken) =>
  expect(isUnacceptableUserEmail(email)).toBe(!isTaken),
);
