/*
 * Measures the gallery's examples of past races for anything that doesn't fit, in two languages:
 * first as a list, then with one record enlarged over it.
 */
import { expect, it } from 'vitest';
import { misfitsAtEverySize } from './support/fits';
import { openGallery } from './support/gallery';

const gallery = openGallery();

it.each(['ZH_TW', 'EN'])(
  'keeps every kind of past race, also enlarged and over its note, and of trial whole: %s',
  async (lang) => {
    const page = await gallery.newPage();
    await page.goto(`/?lang=${lang}`);
    const example = page.locator('app-past-races-example');
    await example.locator('.record').first().waitFor();
    // By themselves, from edge to edge, as on their page.
    await example.evaluate((races) => {
      const others = document.querySelectorAll('app-barrier-trials-example, app-record-bars-example');
      races.closest('ion-content')!.replaceChildren(races, ...others);
    });
    expect(await misfitsAtEverySize(page)).toEqual([]);

    await example.locator('.record').nth(1).click();
    await page.locator('zooming-popup, zooming-popup-eng').waitFor();
    expect(await misfitsAtEverySize(page)).toEqual([]);
  },
);
