/*
 * Checks how long a refused user waits for the next code.
 */
import { expect, it } from 'vitest';
import { secondsToWait } from './account-form.page';

// After 45 of 60 seconds 15 remain; an empty returnInfo parses to NaN and gives 0.
it.each([
  [{ code: '300006', returnInfo: '45' }, 15],
  [{ code: '300006', returnInfo: '60' }, 0],
  [{ code: '300006', returnInfo: '' }, 0],
  [{ code: '300009', returnInfo: '45' }, 0],
  ['<html>Bad gateway</html>', 0],
])('after the refusal %o a code can be had in %i seconds', (body, seconds) => {
  const _body = typeof body === 'string' ? body : JSON.stringify(body);
  expect(secondsToWait({ status: 429, _body })).toBe(seconds);
});
