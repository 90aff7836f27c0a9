/*
 * Runs the pan and tap listeners side by side on one row and checks that a gesture counts for one
 * of them at most.
 */
import { expect, it } from 'vitest';
import { listenForPans } from './pans';
import { listenForTaps } from './taps';

// With a slack of 10, (3, -4) is 5 px away and still a tap. (-30, 4) goes mostly sideways and
// pans; (2, 14) goes mostly down, so the later -40 no longer counts.
it.each([
  ['a tap with an unsteady finger', [[3, -4]], 'tap'],
  [
    'a drag to the side',
    [
      [-6, 1],
      [-30, 4],
    ],
    'pan -30',
  ],
  [
    'scrolling',
    [
      [2, 14],
      [-40, 60],
    ],
    '',
  ],
])('%s', (_, way, outcome) => {
  const heard: string[] = [];
  const row = document.body.appendChild(document.createElement('div'));
  const stopPans = listenForPans(row, 'x', {
    move: () => {},
    end: ({ deltaX }) => heard.push(`pan ${deltaX}`),
  });
  const stopTaps = listenForTaps(document, () => heard.push('tap'));
  row.addEventListener('click', () => heard.push('click'));

  const send = (type: string, [x, y]: number[] = []) =>
    row.dispatchEvent(
      new PointerEvent(type, {
        clientX: 100 + x!,
        clientY: 100 + y!,
        bubbles: true,
        isPrimary: true,
        cancelable: true,
      }),
    );
  send('pointerdown', [0, 0]);
  way.forEach((step) => send('pointermove', step));
  send('pointerup', way.at(-1));
  // Sent in the same turn as the lift, before the timeout that ends the swallowing of clicks.
  send('click', way.at(-1));
  // A mouse that drags ends with a click; only the tap may pass for one.
  expect(heard.filter((word) => word !== 'click').join()).toBe(outcome);
  expect(heard.includes('click')).toBe(!outcome.startsWith('pan'));
  stopPans();
  stopTaps();
  row.remove();
});
