/*
 * Checks the tables that are built from the command list: numbers must not clash, and a reply's
 * code is looked up, not reckoned.
 */
import { expect, it } from 'vitest';
import { CODES, replyCodeOf, WS_CODES_KEY_MAP } from './commands';

it('gives every code its own number and a payload key', () => {
  const numbers = Object.values(CODES);
  // Two names with one number would leave the set smaller than the list.
  expect(new Set(numbers).size).toBe(numbers.length);
  expect(numbers.filter((code) => !WS_CODES_KEY_MAP[code])).toEqual([]);
});

it('answers final odds under their own code and the alert feed under its swapped name', () => {
  expect(replyCodeOf(CODES.WS_CODE_BROADCAST_FINAL)).toBe(CODES.WS_CODE_BROADCAST_FINAL);
  expect(replyCodeOf(CODES.WS_CODE_GET_RACE_HORSE_ALERT_RESPONSE)).toBe(
    CODES.WS_CODE_GET_RACE_HORSE_ALERT_REQUEST,
  );
  expect(replyCodeOf(7)).toBeUndefined();
});
