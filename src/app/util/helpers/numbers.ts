import type { Translator } from './service-types';
import { ShortMargin } from '#app/util/enums/race';

/** Fills a number's text up to at least this many decimals. */
export function formatRoundedNumber2Decimals(amount: string, decimalPlace: number): string {
  const [whole, decimals = ''] = amount.split('.');
  return `${whole}.${decimals.padEnd(decimalPlace, '0')}`;
}

/** Takes the last decimal off a time, also one in brackets: tablets show tenths. */
export function change2OneDecimal(sTime: string | null | undefined): string {
  if (!sTime) return '';
  if (!sTime.includes('.')) return sTime;
  return sTime.includes(')') ? `${sTime.slice(0, -2)})` : sTime.slice(0, -1);
}

export function numberSign(digit: number, includeNumber = true): string | null {
  if (includeNumber) return `${digit > 0 ? '+' : ''}${digit}`;
  return digit === 0 ? null : digit > 0 ? '+' : '-';
}

/** Goes in front of an absolute value. */
export function getSign(n: number): string {
  return n < 0 ? '-' : '';
}

export function reverseIntegerSign(n: number): number {
  // Minus zero would show its sign.
  return n === 0 ? 0 : -n;
}

/** Longest margins, in hundredths of a length, that have a word of their own. */
const SHORT_MARGINS = [
  { upTo: 5, word: ShortMargin.Margin_Nose },
  { upTo: 10, word: ShortMargin.Margin_ShortHead },
  { upTo: 20, word: ShortMargin.Margin_Head },
  { upTo: 37, word: ShortMargin.Margin_Neck },
] as const;

/**
 * A margin in hundredths of a length as it is called: a nose, a neck, then quarters (225 is 2¼). Without words the
 * shortest margins are quarters, too. No margin at all gives an empty text.
 */
export function convert2FractionFormat(
  margin: number,
  translateService: Translator,
  withWords = true,
): string {
  if (margin <= 0) return '';
  const short = withWords && SHORT_MARGINS.find(({ upTo }) => margin <= upTo);
  if (short) return translateService.instant(ShortMargin[short.word]!);
  const quarters = Math.max(1, Math.round(margin / 25));
  const whole = Math.floor(quarters / 4);
  return `${whole || ''}${['', '¼', '½', '¾'][quarters % 4]}`;
}
