/*
 * Follows the expert tips from two sides: from a race, with its preview film and speed map, and
 * from a runner, with the number of tipsters who pick it. The first journey goes on offline after
 * the speed map has been shown, and ends at a race whose preview is still to come. The second
 * compares the count on the horse's page with the entries in the tips dialog.
 */
import type { Locator } from 'playwright-core';
import { expect, it } from 'vitest';
import { fits } from './support/fits';
import { HorsePage } from './support/horse-page';
import { CUT_OFF, openRaceCard } from './support/open-race-card';
import { racesOfToday } from './support/race-card';

it('tells what the experts say of a race, and has its speed map without a network', async () => {
  const expectedErrors = [CUT_OFF, /speedmaps/];
  const { context, page, card } = await openRaceCard({ size: 'tablet', expectedErrors });
  const { next } = racesOfToday();
  const analysis = page.getByRole('dialog', { name: 'Expert tips' });
  const preview = analysis.getByRole('button', { name: 'Preview' });
  const article = page.locator('speed-article');

  await card.race(next).click();
  await analysis.getByRole('heading', { name: `Race ${next}` }).waitFor();
  await preview.click();
  // The film starts after consent alone: Cancel leaves no player behind, and Agree further down
  // opens it and closes the tips.
  await card.alert.getByRole('button', { name: 'Cancel' }).click();
  await card.alert.waitFor({ state: 'detached' });
  expect(await page.locator('app-media-player').count()).toBe(0);
  await preview.click();
  await card.alert.getByRole('button', { name: 'Agree' }).click();
  await page.locator('app-media-player video[src*="earlyEn_"]').waitFor();
  await analysis.waitFor({ state: 'detached' });
  await page.locator('app-media-player').getByRole('button', { name: 'Close' }).click();
  await page.locator('app-media-player').waitFor({ state: 'detached' });

  // The tips were closed by Agree, so they are opened a second time for the speed map.
  await card.race(next).click();
  await analysis.getByRole('button', { name: 'Speed' }).click();
  await article.getByRole('img', { name: 'Speed map' }).waitFor();
  // The lower edge within the window: a part at y 500 with a height of 40 ends at 540.
  // `boundingBox` gives null for a part that is not visible, so both have to be on show.
  const bottomOf = async (part: Locator) => {
    const { y, height } = (await part.boundingBox())!;
    return y + height;
  };
  // The map leaves room for the words.
  await expect
    .poll(() => bottomOf(article.getByText(/^Going changed/)))
    .toBeLessThanOrEqual(await bottomOf(article.locator('ion-content')));
  await article.getByRole('button', { name: 'Close' }).click();
  await article.waitFor({ state: 'detached' });
  await fits(page);
  // The article lay above the tips and is gone by now, so Escape reaches the tips.
  await page.keyboard.press('Escape');
  await analysis.waitFor({ state: 'detached' });

  await context.setOffline(true);
  // Offline the map is opened by another way, from the facts of the race on the card itself.
  await card.top.locator('race-facts').getByRole('button', { name: 'Speed' }).click();
  await article.getByRole('img', { name: 'Speed map' }).waitFor();
  await article.getByRole('button', { name: 'Close' }).click();
  await article.waitFor({ state: 'detached' });

  // The last race's programmes are still to come.
  await card.open(next + 6);
  await card.race(next + 6).click();
  // On a narrow screen, as `fits` has left it, the way there heads the list of races.
  const races = page.getByRole('dialog', { name: 'Other races' });
  await races.getByRole('button', { name: `Tips for race ${next + 6}` }).click();
  await analysis.getByText(/^Preview\s*To come$/).waitFor();
  await page.keyboard.press('Escape');
});

it('says of each runner on its page who picks it', async () => {
  const { page, card } = await openRaceCard({ size: 'tablet' });
  const horse = new HorsePage(page);
  const picked = horse.top.getByRole('button', { name: /^Picked by/ });
  const tips = page.getByRole('dialog', { name: 'Expert tips' });
  const tipsters = tips.getByRole('button', { name: 'Read' });
  await card.rows.first().getByRole('heading').getByRole('button').click();
  const pickers: number[] = [];
  for (const runner of [1, 2, 3, 4]) {
    await horse.runner(runner).click();
    // Waits until the page has changed to this runner, for example `^3 3` for runner 3; otherwise
    // the count below could still be that of the one before.
    await expect.poll(() => horse.numbers()).toMatch(new RegExp(`^${runner} ${runner}`));
    // Takes the number out of the button's words: "Picked by 3" gives 3, and the dialog must then
    // offer three tipsters to read.
    const [, count] = /by (\d+)/.exec(await picked.innerText())!;
    await picked.click();
    await tips.waitFor();
    await expect.poll(() => tipsters.count()).toBe(Number(count));
    pickers.push(Number(count));
    await page.keyboard.press('Escape');
    await tips.waitFor({ state: 'detached' });
  }
  // A count that stayed the same for all four runners would pass the comparisons above if the
  // dialog did not change either, so at least two must differ.
  expect(new Set(pickers).size).toBeGreaterThan(1);
});
