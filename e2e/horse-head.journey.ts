import { expect, it } from 'vitest';
import { misfitsAtEverySize } from './support/fits';
import { openGallery } from './support/gallery';

const gallery = openGallery();

it.each(['ZH_TW', 'ZH_CN', 'EN'])(
  'keeps the longest names and the most marks whole in full and compact heads: %s',
  async (lang) => {
    const page = await gallery.newPage();
    await page.goto(`/?lang=${lang}`);
    await page.locator('app-horse-head-example section').first().waitFor();
    // By itself, from edge to edge, as on its page.
    await page.evaluate(() => {
      const example = document.querySelector('app-horse-head-example')!;
      example.closest('ion-content')!.replaceChildren(example);
    });
    expect(await misfitsAtEverySize(page)).toEqual([]);

    // What the head has no room for, and its figures enlarged, of the horse with the most of all.
    const head = page.locator('app-horse-head-example section').nth(2);
    await head.locator('.marks > button').click();
    await page.locator('horse-details-more-info-popover').waitFor();
    expect(await misfitsAtEverySize(page)).toEqual([]);
    await page.keyboard.press('Escape');
    await head.locator('.people').click({ delay: 700 });
    await page.locator('app-anchored-overlay table').waitFor();
    expect(await misfitsAtEverySize(page)).toEqual([]);
  },
);
