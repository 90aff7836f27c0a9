/*
 * Pins down the texts, numbers and file names that odds, pairs of runners, bet money, margins,
 * times and recommendations turn into. Several cases sit where a format changes, such as 99 and
 * 100 tenths. The translator is a stub that returns its key, so the expected margin words are
 * keys.
 */
import { expect, it } from 'vitest';
import { convert2FractionFormat, change2OneDecimal, numberSign } from './numbers';
import { formatBetMoney } from './bet-money';
import { convertOdds, convertOddsTruncate, getFormattedOdd, getQpIdx } from './odds';
import { getCloudDataIconFromMainSource, getFlareIcons, getOddsImage } from './overseas-recommendations';

it.each([
  [45, 4.5, '4.5'],
  [50, 5, '5.0'],
  [99, 9.9, '9.9'],
  [100, 10, '10'],
  [127, 12, '12'],
  [0, 0, '0.0'],
])('shows odds of %i tenths as %s', (tenths, number, text) => {
  expect([convertOdds(tenths), convertOddsTruncate(tenths)]).toEqual([number, text]);
});

it('cuts odds off without losing a tenth to arithmetic', () => {
  expect([5.25, 9.99, 10, 12.7, 5, null].map(getFormattedOdd)).toEqual([5.2, 9.9, 10, 12, '5.0', null]);
  for (let tenths = 1; tenths < 100; tenths++) {
    // Whole odds are skipped because they come back as text, such as '5.0', and would not equal
    // the number.
    if (tenths % 10) expect(getFormattedOdd(tenths / 10)).toBe(tenths / 10);
  }
});

it('gives every pair of runners a place of its own, in either order', () => {
  const runners = 14;
  const places: number[] = [];
  for (let a = 1; a <= runners; a++)
    for (let b = a + 1; b <= runners; b++) {
      // With 14 runners, 1-2 is at 0, 1-14 at 12 and 2-3 at 13, which is 1 × 26 / 2 + 3 - 2 - 1.
      places.push(getQpIdx(a, b, runners));
      expect(getQpIdx(b, a, runners)).toBe(places.at(-1));
    }
  // 14 × 13 / 2 makes 91 pairs. Equality with 0 to 90 in loop order rules out gaps and duplicates.
  expect(places).toEqual(Array.from({ length: 91 }, (_, i) => i));
});

it('shows bet money of every unit in ten-thousands', () => {
  expect([
    formatBetMoney(95_000, 'dollars'),
    formatBetMoney(95, 'thousands'),
    formatBetMoney(9.5, 'tenThousands'),
    formatBetMoney(1234, 'thousands'),
  ]).toEqual(['9.5', '9.5', '9.5', '123']);
});

const keys = { instant: (key: string) => key };

// Up to 37 hundredths a word wins, so 25 is a neck and not ¼. 1275 is 51 quarters: 12 whole and 3
// left.
it.each([
  [0, ''],
  [5, 'Margin_Nose'],
  [10, 'Margin_ShortHead'],
  [20, 'Margin_Head'],
  [25, 'Margin_Neck'],
  [50, '½'],
  [100, '1'],
  [225, '2¼'],
  [1275, '12¾'],
])('calls a margin of %i hundredths %s', (margin, text) => {
  expect(convert2FractionFormat(margin, keys)).toBe(text);
});

it('writes signs and shorter times', () => {
  expect([numberSign(3), numberSign(-3), numberSign(0), numberSign(-3, false), numberSign(0, false)]).toEqual(
    ['+3', '-3', '0', '-', null],
  );
  expect(['(23.45)', '1:23.45', '23', null].map(change2OneDecimal)).toEqual(['(23.4)', '1:23.4', '23', '']);
});

it('names the picture of a recommendation', () => {
  expect([
    getOddsImage(0, false, 1),
    getOddsImage(1, true, 0, true),
    getOddsImage(3, true, 1, false, true),
    getOddsImage(undefined, true),
    getOddsImage(4, true),
  ]).toEqual([
    'place-not-recommended-keyrace.svg',
    'win.svg',
    'win-most-recommended-keyrace-fav.svg',
    'blank-short.svg',
    undefined,
  ]);
  const races = [{ raceId: 7, horses: [{ num: 2, Realtime: { w: 2, p: 4 } }, { num: 3 }] }];
  expect(getCloudDataIconFromMainSource(races, 7, 2).wImage).toBe('assets/imgs/win-recommended.svg');
  const none = { wImage: null, pImage: null };
  // Horse 2 has a place level of 4, which has no picture, so getFlareIcons drops its win picture
  // too. Horse 3 has no Realtime at all.
  expect([getFlareIcons(7, 2, races), getCloudDataIconFromMainSource(races, 7, 3)]).toEqual([none, none]);
});
