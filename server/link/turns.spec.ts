/*
 * Checks the order in which queued work is done, through arrays and counters that the work itself
 * fills. Real time passes in it: timers, immediates and closing connections decide what runs
 * between two pieces.
 */
import { request } from 'node:http';
import { type AddressInfo } from 'node:net';
import { Hono } from 'hono';
import { expect, it, onTestFinished } from 'vitest';
import { createHttpServer } from './http-server';
import { answerInTurn, inTurn } from './turns';

it('does one thing between two looks at the network, and does not let one wait for a sender of many', async () => {
  const done: string[] = [];
  let looks = 0;
  const timer = setInterval(() => looks++, 0);
  const slowly = (asker: string) => {
    const end = performance.now() + 5;
    // Blocks the thread for 5 ms, so that the timer is due at each look.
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
  // The failing piece runs at once, before the others are queued. `many` then goes behind `one`,
  // which comes first of the eleven.
  expect(done.indexOf('one')).toBeLessThan(2);
  expect(looks).toBeGreaterThan(5);
});

it('lets somebody who comes meanwhile go before the next of the same sender', async () => {
  const done: string[] = [];
  const ask = (asker: string, meanwhile?: () => void) =>
    inTurn(asker, () => {
      done.push(asker);
      meanwhile?.();
    });
  // `one` is asked for while the second piece runs, so `many` is put back behind it: third place
  // for `one`.
  await Promise.all([ask('many'), ask('many', () => void ask('one')), ask('many'), ask('many')]);
  expect(done).toEqual(['many', 'many', 'one', 'many', 'many']);
});

it('does nothing for requests that were given up while they waited', async () => {
  const requests = 200;
  let [asked, answered] = [0, 0];
  let begin = () => {};
  const allAsked = new Promise<void>((resolve) => (begin = resolve));
  const app = new Hono().get('/', async (context) => {
    if (++asked === requests) begin();
    await allAsked;
    return answerInTurn(context, 'office', () => {
      answered++;
      return context.text('done');
    });
  });
  const { http, close } = createHttpServer(app.fetch);
  onTestFinished(close);
  await new Promise<void>((resolve) => http.listen(0, resolve));
  const url = `http://localhost:${(http.address() as AddressInfo).port}`;
  const givenUp = Array.from({ length: requests }, () =>
    request(url)
      .on('error', () => {})
      .end(),
  );
  await allAsked;
  givenUp.forEach((one) => one.destroy());
  // It has the same asker and joins the end of the line, so its answer shows that the 200 before
  // it are through.
  expect(await (await fetch(url)).text()).toBe('done');
  // Not zero: some run before the server hears of the hang-ups.
  expect(answered).toBeLessThan(requests / 2);
});
