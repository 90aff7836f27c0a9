/*
 * Checks in three languages that a training days example taken from the gallery has no misfits at
 * the sizes tried, first as the bare weeks and then with the calendar popover that a tap on a
 * trial opens.
 */
import { expect, it } from 'vitest';
import { misfitsAtEverySize } from './support/fits';
import { openGallery } from './support/gallery';

const gallery = openGallery();

it.each(['ZH_TW', 'ZH_CN', 'EN'])('keeps every kind of day, and what it opens, whole: %s', async (lang) => {
  const page = await gallery.newPage();
  await page.goto(`/?lang=${lang}`);
  const example = page.locator('app-training-days-example');
  await example.locator('.week').first().waitFor();
  // By itself, from edge to edge, as on its page.
  await example.evaluate((days) => days.closest('ion-content')!.replaceChildren(days));
  expect(await misfitsAtEverySize(page)).toEqual([]);

  await example.locator('.trial').first().click();
  await page.locator('horse-form-calendar-popover').waitFor();
  expect(await misfitsAtEverySize(page)).toEqual([]);
});
