/*
 * Tests that isPasswordFrom queues the checks of each sender separately and that hasRoomInLine
 * follows the length of that queue.
 */
import { expect, it } from 'vitest';
import { hasRoomInLine, isPasswordFrom } from './passwords';

// Quickly worked out, and nobody's.
const hash = `scrypt$1024$salt$${Buffer.alloc(32).toString('base64url')}`;

it('does not let one wait for a sender of many', async () => {
  const checked: string[] = [];
  const senders = [...Array<string>(10).fill('many'), 'one'];
  await Promise.all(
    senders.map(async (sender) => {
      expect(await isPasswordFrom(sender, 'wrong_1', hash)).toBe(false);
      checked.push(sender);
    }),
  );
  // In one queue shared by all, 'one' would come eleventh, at index 10.
  expect(checked.indexOf('one')).toBeLessThan(5);
});

it('has room for thirty who share an address, and again once they are through', async () => {
  const checks: Promise<boolean>[] = [];
  // isPasswordFrom raises the length before its first await, so this loop ends at 30 though no
  // check has finished.
  while (hasRoomInLine('office')) checks.push(isPasswordFrom('office', 'wrong_1', hash));
  expect([checks.length, hasRoomInLine('home')]).toEqual([30, true]);
  await Promise.all(checks);
  expect(hasRoomInLine('office')).toBe(true);
});
