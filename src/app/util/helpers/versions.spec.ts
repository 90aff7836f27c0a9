/*
 * Runs getUpgradeStatus over pairs with the server's version first; 2.10.0 against 2.9.0 shows
 * that parts compare as numbers, not as text.
 */
import { expect, it } from 'vitest';
import { getUpgradeStatus } from './versions';

it.each([
  ['3.0.0', '2.9.9', 'major'],
  ['2.5.0', '2.4.9', 'major'],
  ['2.4.3', '2.4.1', 'minor'],
  ['2.4.1', '2.4.1', 'latest'],
  ['2.4.1', '2.5.0', 'pending'],
  ['2.10.0', '2.9.0', 'major'],
])('judges server %s against app %s as %s', (server, app, status) => {
  expect(getUpgradeStatus(server, app)).toBe(status);
});
