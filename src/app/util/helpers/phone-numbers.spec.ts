/*
 * Pins down how full phone numbers are split, written for reading and checked. Each table row is
 * one test, with the expected result last.
 */
import { expect, it } from 'vitest';
import { formatPhoneNumber, phonePrefixes, splitPhoneNumber, validatePhoneNumber } from './phone-numbers';

it('offers 26 countries, Hong Kong first', () => {
  const codes = phonePrefixes().map(({ countryCode }) => countryCode);
  expect([codes.length, codes[0], codes.at(-1)]).toEqual([26, '852', '84']);
});

// Three digits are tried as a code before two, and one is the fallback: 14165550123 starts with
// neither a known 141 nor 14, so its code is 1.
it.each([
  ['85255500001', '852', '55500001'],
  ['8613800138000', '86', '13800138000'],
  ['14165550123', '1', '4165550123'],
  ['821055500001', '82', '1055500001'],
  ['351915550001', '351', '915550001'],
])('splits %s after its country code', (full, countryCode, phoneNum) => {
  expect(splitPhoneNumber(full)).toEqual({ countryCode, phoneNum });
});

it.each([
  ['852', '55500001', '+852 5550 0001'],
  ['86', '13800138000', '+86 13800138000'],
  [null, '55500001', '+5550 0001'],
])('writes %s and %s as %s', (countryCode, phoneNum, text) => {
  expect(formatPhoneNumber(countryCode, phoneNum)).toBe(text);
});

// 44 has no pattern of its own, so 5 to 13 digits pass and the hyphen in 79-11 fails.
it.each([
  ['852', '91234567', ''],
  ['852', '9123456', 'phoneNumberInvalid'],
  ['86', '13912345678', ''],
  ['44', '7911123456', ''],
  ['44', '79-11', 'phoneNumberInvalid'],
  ['852', '', 'phoneNumberMissing'],
])('checks the number %s %s', (code, number, message) => {
  expect(validatePhoneNumber(code, number)).toBe(message);
});
