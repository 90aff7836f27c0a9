/*
 * One end-to-end journey follows the menu of films from the race card to a horse's past race, and
 * on to the full results of several meetings. Small closures open the menu, list its films and
 * choose one with an answer to the consent alert. They share one menu locator wherever it was
 * opened, so each menu must be gone before the next is opened, or the old films could be read as
 * the new ones.
 */
import { expect, it } from 'vitest';
import { fits } from './support/fits';
import { HorsePage } from './support/horse-page';
import { openRaceCard } from './support/open-race-card';
import { racesOfToday, runnerBy } from './support/race-card';

/**
 * Counts the rows of the same horse. Tonight is not defined here: the query that this text is put
 * into has to provide that name.
 */
const PAST_RACES = '(SELECT COUNT(*) FROM RaceHorse Past WHERE Past.HorseID = Tonight.HorseID)';

it('offers the films that a race has by its day, and plays none without consent', async () => {
  const { page, card } = await openRaceCard({ size: 'tablet' });
  const menu = page.locator('page-horse-records-popover');
  const open = (place = card.top) => place.getByRole('button', { name: 'More films' }).click();
  const films = () => menu.getByRole('menuitem').allTextContents();
  const choose = async (film: string, answer: string) => {
    await menu.getByRole('menuitem', { name: film }).click();
    await menu.waitFor({ state: 'detached' });
    await card.alert.getByRole('button', { name: answer }).click();
    await card.alert.waitFor({ state: 'detached' });
  };
  const player = page.locator('app-media-player');
  const fewest = ['Replay', 'Patrol camera'];
  const always = [...fewest, 'The leaders'];

  await card.open(racesOfToday().over[0]!);
  await open();
  await expect.poll(films).toEqual([...always, 'From the air']);
  await choose('From the air', 'Cancel');
  expect(await player.count()).toBe(0);
  await open();
  await choose('Patrol camera', 'Agree');
  // The pattern asks for the patrol film of race 01 and leaves the day open, as any digits.
  await expect
    .poll(() => player.locator('video').getAttribute('src'))
    .toMatch(/\/01\/eng\/replay-patrol_\d+_01_eng/);
  // Only width and height are compared, as the viewport has no position: the player must fill the
  // screen.
  await expect.poll(() => player.boundingBox()).toMatchObject(page.viewportSize()!);
  await player.getByRole('button', { name: 'Close' }).click();
  await player.waitFor({ state: 'detached' });

  // In descending order the horse with the most races comes first, so that its form has a record
  // to open.
  const { race, runner } = runnerBy(`${PAST_RACES} DESC`);
  await card.open(race);
  await card.rows
    .nth(runner - 1)
    .getByRole('heading')
    .getByRole('button')
    .click();
  const horse = new HorsePage(page);
  await horse.section('Form').click();
  await horse.top.locator('horse-form-records-race-eng .record').first().click();
  const record = page.locator('zooming-popup-eng');
  await open(record);
  // Only the first three films are compared here; those after them may differ with the day of the
  // record.
  await expect.poll(async () => (await films()).slice(0, 3)).toEqual(always);
  // The menu alone goes.
  await page.keyboard.press('Escape');
  await menu.waitFor({ state: 'detached' });
  await record.getByRole('button', { name: 'Full result' }).click();

  const result = page.locator('page-race-history-n-dividend:not(.ion-page-invisible)');
  const year = result.getByLabel('Year');
  // Each step with the films expected after it. The order counts: 'Day before' starts from the
  // meeting that the choice of 2026 has shown.
  const days: [go: () => Promise<unknown>, films: string[]][] = [
    [() => year.selectOption('2024'), [...always, 'Pass-through']],
    // At Conghua.
    [() => year.selectOption('2025'), fewest],
    // Today, then the meeting before it.
    [() => year.selectOption('2026'), [...always, 'From the air']],
    [
      () => result.getByRole('button', { name: 'Day before' }).click(),
      [...always, 'From the air', 'Pass-through'],
    ],
  ];
  for (const [go, offered] of days) {
    await go();
    await open(result);
    await expect.poll(films).toEqual(offered);
    await page.keyboard.press('Escape');
    await menu.waitFor({ state: 'detached' });
  }
  // With the times that a phone folds.
  await page.setViewportSize({ width: 390, height: 844 });
  await result.locator('race-history-info .fold').click();
  await fits(page);
});
