/*
 * Checks the strip of trackwork days in two places. In the gallery it stands alone and is measured
 * at every size in three languages, with and without its popover. On a horse's form page the
 * journey unfolds the days, goes to the legend and back, and expects the scroll place unchanged
 * before it opens a single day.
 */
import { expect, it } from 'vitest';
import { fits, misfitsAtEverySize } from './support/fits';
import { openGallery } from './support/gallery';
import { HorsePage } from './support/horse-page';
import { CUT_OFF, openRaceCard } from './support/open-race-card';

/**
 * Opened once for the file; each language gets a page of its own from it.
 */
const gallery = openGallery();

it.each(['ZH_TW', 'ZH_CN', 'EN'])('keeps every kind of day, and what it opens, whole: %s', async (lang) => {
  const page = await gallery.newPage();
  await page.goto(`/?lang=${lang}`);
  const example = page.locator('app-trackwork-strip-example');
  await example.locator('.week').first().waitFor();
  // By itself, from edge to edge, as on its page.
  await example.evaluate((days) => days.closest('ion-content')!.replaceChildren(days));
  expect(await misfitsAtEverySize(page)).toEqual([]);

  await example.locator('.trial').first().click();
  await page.locator('horse-form-calendar-popover').waitFor();
  // Measured again, now with the popover open.
  expect(await misfitsAtEverySize(page)).toEqual([]);
});

it('opens a day from the form records, which are found as they were after a look at what its marks mean', async () => {
  const { page, card } = await openRaceCard({ expectedErrors: [CUT_OFF] });
  await card.rows.nth(1).getByRole('heading').getByRole('button').click();
  const { top } = new HorsePage(page);
  await top.locator('horse-details-category-tabs .chosen').click();
  await page.getByRole('menuitemradio', { name: /^Form/ }).click();
  const records = top.locator('horse-form-records');
  const scroller = top.locator('ion-content .inner-scroll');
  const scrollTop = () => scroller.evaluate((main) => main.scrollTop);
  const explanation = records.getByRole('button', { name: 'What the marks mean' }).first();
  // On a phone the days are folded, so that the runs stand close together.
  const strips = records.locator('horse-form-records-trackwork-calendar');
  const all = top.getByRole('button', { name: 'Work between runs' });
  await records.locator('days-between button').first().waitFor();
  // The first tap unfolds the days between all runs, the second folds them again.
  for (const isShown of [true, false]) {
    await all.click();
    await expect.poll(async () => (await strips.count()) > 1).toBe(isShown);
  }
  // The poll for false is content with one strip left, so none at all is asked for here.
  expect(await strips.count()).toBe(0);
  await records.locator('days-between button').first().click();
  await explanation.waitFor();
  await scroller.evaluate((main) => (main.scrollTop = 90));
  // Hovering scrolls the button into view if need be. The place is read after that, so that the
  // click itself has no reason to move it.
  await explanation.hover();
  const place = await scrollTop();
  // Near 0, a page that had jumped to its top could pass for one that kept its place.
  expect(place).toBeGreaterThan(50);
  await explanation.click();
  const legend = page.locator('page-trackwork-calendar-info');
  await legend.getByText('Galloped in company').waitFor();
  await legend.getByRole('button', { name: 'Back' }).click();
  await expect.poll(scrollTop).toBe(place);

  const gallop = records.locator('.week .gallop').first();
  // The mark's hidden text is also the name of the dialog it opens, which ties the popover to this
  // very day.
  const day = await gallop.locator('.ui-hidden').innerText();
  await gallop.click();
  const popover = page.getByRole('dialog', { name: day });
  await popover.getByRole('heading', { name: 'Gallop' }).waitFor();
  await page.keyboard.press('Escape');
  await popover.waitFor({ state: 'detached' });

  // Opened a second time to measure the page with the legend on it.
  await explanation.click();
  await legend.getByText('Galloped in company').waitFor();
  await fits(page);
});
