import { expect, it } from 'vitest';
import { isPasswordFrom } from './passwords';

it('does not let one wait for a sender of many', async () => {
  // Quickly worked out, and nobody's.
  const hash = `scrypt$1024$salt$${Buffer.alloc(32).toString('base64url')}`;
  const checked: string[] = [];
  const senders = [...Array<string>(10).fill('many'), 'one'];
  await Promise.all(
    senders.map(async (sender) => {
      expect(await isPasswordFrom(sender, 'wrong_1', hash)).toBe(false);
      checked.push(sender);
    }),
  );
  expect(checked.indexOf('one')).toBeLessThan(5);
});
