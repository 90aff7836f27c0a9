/*
 * End-to-end tests move between the races of a day, by taps and Back on two sizes of device, and
 * through the list of races on a phone.
 */
import { expect, it } from 'vitest';
import { openRaces } from './support/open-race-card';
import { RaceDay } from './support/race-day';

it.each(['phone', 'tablet'] as const)(
  'goes from race to race on a %s, and Back the same way',
  async (size) => {
    const { page } = await openRaces({ size });
    const day = new RaceDay(page);
    await day.race(1).waitFor();
    const opened = await day.shown();
    // The race on screen is left out, as a tap on it changes nothing: opened on 2, the way is 1,
    // 5, 7.
    const way = [1, 2, 5, 7].filter((number) => number !== opened);
    const runners = new Map([[opened, await day.firstRunner()]]);

    for (const number of way) {
      const former = await day.firstRunner();
      await day.race(number).click();
      await expect.poll(() => day.shown()).toBe(number);
      // Without this wait the runner of the former race could be stored under the new number.
      await expect.poll(() => day.firstRunner()).not.toBe(former);
      runners.set(number, await day.firstRunner());
    }
    // The last race is where one stands already. Opened on 2, Back must lead to 5, 1 and 2.
    for (const number of [opened, ...way].slice(0, -1).reverse()) {
      await day.back();
      await expect.poll(() => day.shown()).toBe(number);
      await expect.poll(() => day.firstRunner()).toBe(runners.get(number));
    }
    // With no race left to go back to, an alert comes instead.
    await day.back();
    await day.alert.waitFor();
  },
);

it('lists the other races when the one on screen is tapped on a phone', async () => {
  const { page } = await openRaces();
  const day = new RaceDay(page);
  await day.race(1).waitFor();
  const opened = await day.shown();
  const other = opened === 9 ? 8 : 9;
  await day.race(opened).click();
  const list = page.locator('page-main-header-horse-tabs-popover');
  await list.getByRole('button', { name: `Race ${other}` }).click();
  await list.waitFor({ state: 'detached' });
  await expect.poll(() => day.shown()).toBe(other);

  // Nothing is left waiting: the next race is one tap away.
  await day.race(2).click();
  await expect.poll(() => day.shown()).toBe(2);
});
