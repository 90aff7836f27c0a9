import { expect, it } from 'vitest';
import { openDevice } from './support/device';
import { RaceDay } from './support/race-day';
import { signIn } from './support/sign-in';

it.each(['phone', 'tablet'] as const)(
  'goes from race to race on a %s, and Back the same way',
  async (size) => {
    const { page } = await openDevice({ size, language: 'EN' });
    await signIn(page);
    const day = new RaceDay(page);
    await day.race(1).waitFor();
    const opened = await day.shown();
    const runners = new Map([[opened, await day.firstRunner()]]);

    for (const number of [1, 2, 5, 7]) {
      const former = await day.firstRunner();
      await day.race(number).click();
      await expect.poll(() => day.shown()).toBe(number);
      await expect.poll(() => day.firstRunner()).not.toBe(former);
      runners.set(number, await day.firstRunner());
    }
    for (const number of [5, 2, 1, opened]) {
      await day.back();
      await expect.poll(() => day.shown()).toBe(number);
      await expect.poll(() => day.firstRunner()).toBe(runners.get(number));
    }
    await day.back();
    await day.alert.waitFor();
  },
);
