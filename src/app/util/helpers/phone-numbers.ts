import { PhonePrefixShort } from '#app/util/enums/device';

/** A country that a phone number can belong to. */
export interface PhonePrefix {
  /** Also the key of the text that names it. */
  label: string;
  /** The calling code's digits. */
  countryCode: string;
}

/** In the order in which they are offered. */
export function phonePrefixes(): PhonePrefix[] {
  return Object.entries(PhonePrefixShort).map(([label, countryCode]) => ({ label, countryCode }));
}

/** A full number, such as 85291234567, as calling code and local number. */
export function splitPhoneNumber(fullNumber: string): { countryCode: string; phoneNum: string } {
  const codes: readonly string[] = Object.values(PhonePrefixShort);
  const length = [3, 2].find((digits) => codes.includes(fullNumber.slice(0, digits))) ?? 1;
  return { countryCode: fullNumber.slice(0, length), phoneNum: fullNumber.slice(length) };
}

/** For reading: +852 5550 0001. What is not known is left out. */
export function formatPhoneNumber(countryCode: string | null, phoneNum: string | null): string {
  const prefix = `+${countryCode ?? ''}`;
  if (phoneNum === null) return prefix;
  const gap = phoneNum.length <= 8 ? ' ' : '';
  return `${prefix}${countryCode ? ' ' : ''}${phoneNum.slice(0, 4)}${gap}${phoneNum.slice(4)}`;
}

/** The same for a full number, such as 85255500001; empty without one. */
export function readablePhoneNumber(fullNumber: string | null): string {
  if (!fullNumber) return '';
  const { countryCode, phoneNum } = splitPhoneNumber(fullNumber);
  return formatPhoneNumber(countryCode, phoneNum);
}

/** Mobile numbers of the places that most members live in; elsewhere any number of a possible length will do. */
const PHONE_NUMBERS: Readonly<Record<string, RegExp>> = {
  '852': /^[4-9]\d{7}$/,
  '853': /^6\d{7}$/,
  '86': /^1\d{10}$/,
};

/** Empty for a number that can be dialled, else the translation key of what is wrong with it. */
export function validatePhoneNumber(countryCode: string, phoneNumber?: string | number | null): string {
  const number = String(phoneNumber ?? '').trim();
  if (!number) return 'phoneNumberMissing';
  return (PHONE_NUMBERS[countryCode] ?? /^\d{5,13}$/).test(number) ? '' : 'phoneNumberInvalid';
}
