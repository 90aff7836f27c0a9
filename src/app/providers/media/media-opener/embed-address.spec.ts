/*
 * Runs a table of addresses through `embedAddressOf` and compares the whole result, so a row
 * passes only with the exact player address or with an empty string.
 */
import { expect, it } from 'vitest';
import { embedAddressOf } from './embed-address';

const SITE = 'https://www.youtube.com';
/**
 * A start is written even when the address gives none, or one that the time pattern can't read, as
 * in the `90s"onload=x` row: both become 0. For 1m30s the sum is 1 * 60 + 30 = 90.
 */
const player = (id: string, start = 0) => `${SITE}/embed/${id}?autoplay=1&playsinline=1&start=${start}`;

it.each([
  [`${SITE}/watch?v=aB3-_x9`, player('aB3-_x9')],
  ['http://www.youtube.com/watch?v=aB3', player('aB3')],
  [`${SITE}/watch?v=aB3&t=90s`, player('aB3', 90)],
  [`${SITE}/watch?t=1m30s&v=aB3&list=x`, player('aB3', 90)],
  [`${SITE}/embed/aB3?start=15`, player('aB3', 15)],
  [`${SITE}/watch?v=aB3&t=90s"onload=x`, player('aB3')],

  // Only looks like the site's.
  ['https://www.youtube.com.example.org/watch?v=aB3', ''],
  ['https://example.org/www.youtube.com/watch?v=aB3', ''],
  ['https://www.youtube.com@example.org/watch?v=aB3', ''],
  ['https://www.youtube.com:8443/watch?v=aB3', ''],
  ['javascript:alert(1)//www.youtube.com/watch?v=aB3', ''],

  // No id, or more than one.
  [`${SITE}/watch?v=aB3"><script>x()</script>`, ''],
  [`${SITE}/watch?v=../redirect`, ''],
  [`${SITE}/watch?v=`, ''],
  [`${SITE}/embed/aB3%2F..%2Fx`, ''],
  [`${SITE}/redirect?q=https://example.org&v=aB3`, ''],
  ['no address', ''],
  [null, ''],
])('%s plays in the frame as "%s"', (address, expected) => {
  expect(embedAddressOf(address)).toBe(expected);
});
