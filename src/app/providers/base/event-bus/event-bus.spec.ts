/*
 * Pins down how `publish` treats its handlers: order, duplicates, failures and removal in the
 * middle of a delivery. Each test builds its own bus with `new`, so no subscription carries over
 * from one to the next.
 */
import { expect, it, vi } from 'vitest';
import { TempCustomEventService } from './event-bus';

it('tells every handler once, in the order in which they subscribed', () => {
  const bus = new TempCustomEventService();
  const heard: string[] = [];
  const first = (text: string) => heard.push(`first ${text}`);
  bus.subscribe('db:executeLogErrorOccured', first);
  bus.subscribe('db:executeLogErrorOccured', (text) => heard.push(`second ${text}`));
  // Handlers are kept in a `Set`: adding `first` again neither repeats it nor moves it behind the
  // second.
  bus.subscribe('db:executeLogErrorOccured', first);
  bus.publish('db:executeLogErrorOccured', 'four');
  expect(heard).toEqual(['first four', 'second four']);
});

it('goes on after a handler that fails, now or later', async () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  const bus = new TempCustomEventService();
  const last = vi.fn();
  bus.subscribe('db:updated', () => {
    throw new Error('no rows');
  });
  bus.subscribe('db:updated', () => Promise.reject(new Error('too late')));
  bus.subscribe('db:updated', last);
  bus.publish('db:updated');
  // The throw is reported before `publish` returns, the rejection only in a microtask. Without
  // this turn of the queue the log would count one call, not two.
  await Promise.resolve();
  expect(last).toHaveBeenCalledWith();
  expect(log).toHaveBeenCalledTimes(2);
  log.mockRestore();
});

it('takes away exactly the handler that is named, even while an event is on its way', () => {
  const bus = new TempCustomEventService();
  const closed = vi.fn();
  const open = vi.fn();
  // `publish` walks a copy of the handlers but asks the live set before each call, so `closed`,
  // removed here by the first handler, is skipped in the same delivery.
  bus.subscribe('page:resize', () => bus.unsubscribe('page:resize', closed));
  bus.subscribe('page:resize', closed);
  bus.subscribe('page:resize', open);
  bus.subscribe('odds:updated', closed);
  bus.publish('page:resize');
  expect([closed, open].map((handler) => handler.mock.calls.length)).toEqual([0, 1]);

  // Without a handler the whole topic is emptied, but only that one: `closed` still hears
  // `odds:updated` and goes from 0 to 1, while `open` stays at 1.
  bus.unsubscribe('page:resize');
  bus.publish('page:resize');
  bus.publish('odds:updated');
  expect([closed, open].map((handler) => handler.mock.calls.length)).toEqual([1, 1]);
});
