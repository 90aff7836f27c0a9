/*
 * Tests that OneAtATime gathers calls into shared runs, goes on after a failed run and keeps other
 * work apart from the job.
 */
import { expect, it } from 'vitest';
import { OneAtATime } from './one-at-a-time';

it('runs once more for all who ask during a run, also after a failure', async () => {
  const runs: { end: () => void; fail: (error: Error) => void }[] = [];
  const job = new OneAtATime(() => new Promise((end, fail) => runs.push({ end, fail })));
  const first = [job.run(), job.run()];
  // A run begins in a promise callback, not within run() itself. Without this wait the next two
  // calls would still join the first run.
  await Promise.resolve();
  const second = [job.run(), job.run()];
  expect(runs).toHaveLength(1);
  runs[0]!.fail(new Error('no connection'));
  expect(await Promise.allSettled(first)).toMatchObject([{ status: 'rejected' }, { status: 'rejected' }]);
  expect(runs).toHaveLength(2);
  runs[1]!.end();
  await Promise.all(second);
  expect(runs).toHaveLength(2);
});

it('keeps other work out of a run, and has a job asked for meanwhile wait for it', async () => {
  const steps: string[] = [];
  const job = new OneAtATime(async () => void steps.push('job'));
  const work = job.inTurn(async () => {
    steps.push('work begins');
    // The timer leaves the job ample time to cut in, if it did not wait.
    await new Promise((resolve) => setTimeout(resolve));
    return steps.push('work ends');
  });
  await Promise.all([job.run(), job.run()]);
  // The 2 is what push returns, the length of steps at that moment. Two calls made one run of the
  // job.
  expect([await work, steps]).toEqual([2, ['work begins', 'work ends', 'job']]);
});
