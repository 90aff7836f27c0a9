import { expect, it } from 'vitest';
import { inTurn } from './turns';

it('does one thing between two looks at the network, and does not let one wait for a sender of many', async () => {
  const done: string[] = [];
  let looks = 0;
  const timer = setInterval(() => looks++, 0);
  const slowly = (asker: string) => {
    const end = performance.now() + 5;
    while (performance.now() < end);
    done.push(asker);
  };
  const askers = [...Array<string>(10).fill('many'), 'one'];
  const failed = inTurn('many', () => {
    throw new Error('no');
  });
  await Promise.all([
    expect(failed).rejects.toThrow('no'),
    ...askers.map((asker) => inTurn(asker, () => slowly(asker))),
  ]);
  clearInterval(timer);
  expect(done).toHaveLength(11);
  expect(done.indexOf('one')).toBeLessThan(2);
  expect(looks).toBeGreaterThan(5);
});
