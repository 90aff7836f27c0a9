/*
 * Tests LatestRequest with loads that the test settles by hand or that settle at once, to show
 * which of them may change the page and the state that it reads.
 */
import { expect, it, vi } from 'vitest';
import { LatestRequest } from './latest-request';

it('shows the answer to the latest request only, whichever comes last', async () => {
  const request = new LatestRequest();
  const shown: string[] = [];
  const answers = new Map<string, (answer: string) => void>();
  // Keeps each load's resolve function under its race, so that the test picks the order of the
  // answers.
  const open = (race: string) =>
    request.run(
      () => new Promise<string>((resolve) => answers.set(race, resolve)),
      (answer) => shown.push(answer),
    );
  const loads = [open('race 1'), open('race 2')];
  answers.get('race 2')!('card 2');
  expect(await loads[1]).toBe(true);
  // The overtaken load still ends, but resolves with false and shows nothing.
  answers.get('race 1')!('card 1');
  expect(await loads[0]).toBe(false);
  expect(shown).toEqual(['card 2']);
  expect(request.isLoading).toBe(false);
});

it('ends and says so when a load fails, and forgets it with the next one, or without one', async () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  const request = new LatestRequest();
  await request.run(() => Promise.reject(new Error('no such race')), vi.fn());
  expect(request).toMatchObject({ isLoading: false, error: new Error('no such race') });
  await request.run(() => Promise.resolve(1), vi.fn());
  expect(request.error).toBeNull();
  await request.run(() => Promise.reject(new Error('no such race')), vi.fn());
  // Nothing is loading any more here; drop only clears the error that the failed load left.
  request.drop();
  expect(request.error).toBeNull();
  log.mockRestore();
});
