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
  },
);
