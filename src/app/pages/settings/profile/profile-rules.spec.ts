/*
 * Tries the e-mail rule on addresses at its edges: dots, hyphens, endings, spaces and length.
 */
import { expect, it } from 'vitest';
import { EMAIL_LENGTH } from '#protocol/accounts';
import { isUnacceptableUserEmail } from './profile-rules';

// The flag says "accepted", the function "refused", hence the negation. "a@" and ".com" take 6
// characters, so the last two rows are exactly EMAIL_LENGTH and one more.
it.each([
  ['a.b-c_d@racing-hk.example.com', true],
  ['a..b@example.com', false],
  ['-a@example.com', false],
  ['a-@example.com', false],
  ['a@example', false],
  ['a@example.c0m', false],
  ['a@.example.com', false],
  ['a@example.com ', false],
  [`a@${'b'.repeat(EMAIL_LENGTH - 6)}.com`, true],
  [`a@${'b'.repeat(EMAIL_LENGTH - 5)}.com`, false],
])('takes "%s" as an e-mail address: %s', (email, isTaken) =>
  expect(isUnacceptableUserEmail(email)).toBe(!isTaken),
);
