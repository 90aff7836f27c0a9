/*
 * Swipes rows, measures them at several widths and works the sort list, each test on a fresh page
 * of one shared gallery. A swipe is judged by the classes of the row's sheet, the layout by the
 * boxes of the words, and the list by whether its dialog is still attached. `overlaps` is handed
 * to `page.evaluate`, so it runs in the browser and can use nothing from this module's scope.
 */
import { expect, it } from 'vitest';
import { openGallery } from './support/gallery';
import { swipe } from './support/marked-runner';

const gallery = openGallery();

it('a swipe to the right gives the horse its next colour, one to the left takes it away, then hides it', async () => {
  const page = await gallery.newPage({ viewport: { width: 390, height: 844 } });
  await page.goto('/?lang=EN', { waitUntil: 'networkidle' });
  const row = page.locator('horse-eng').nth(1);
  const tint = () => row.locator('.sheet').getAttribute('class');
  await swipe(row, 70);
  await expect.poll(tint).toContain('favourite-yellow');
  await swipe(row, 70);
  await expect.poll(tint).toContain('favourite-pink');
  // A drag of 25 is too short to count: the row keeps the pink that a drag of 70 would have
  // changed.
  await swipe(row, 25);
  await expect.poll(tint).toContain('favourite-pink');
  // From pink, one swipe to the left clears the mark instead of going back to yellow. Only the
  // next one, from an unmarked row, hides the horse.
  await swipe(row, -70);
  await expect.poll(tint).not.toContain('favourite');
  await swipe(row, -70);
  await expect.poll(tint).toContain('favourite-hide');
  await swipe(row, 70);
  await expect.poll(tint).not.toContain('favourite');
});

// The gallery's margins make a small phone of the first.
it.each([384, 820, 1024, 1180])(
  'no cell of a row touches the next at %d px, in any language',
  async (width) => {
    const page = await gallery.newPage({ viewport: { width, height: 844 } });
    for (const lang of ['ZH_TW', 'ZH_CN', 'EN']) {
      await page.goto(`/?lang=${lang}`);
      await page.locator('race-history').first().waitFor();
      expect(await page.evaluate(overlaps)).toEqual([]);
    }
  },
);

it('an order is chosen from a list that closes again, by a tap or by Escape', async () => {
  const page = await gallery.newPage({ viewport: { width: 390, height: 844 } });
  await page.goto('/?lang=EN', { waitUntil: 'networkidle' });
  const header = page.locator('category-tabs-responsive').first();
  const list = page.getByRole('dialog', { name: 'Sort' });
  await header.getByRole('button', { name: 'Number' }).click();
  await list.getByRole('menuitemradio', { name: 'Draw' }).click();
  await list.waitFor({ state: 'detached' });
  // The button is now found by the name of the chosen order, so this click also shows that the
  // choice was taken over.
  await header.getByRole('button', { name: 'Draw' }).click();
  await list.waitFor();
  await page.keyboard.press('Escape');
  await list.waitFor({ state: 'detached' });
});

/** Runs in the page: pairs of cells whose words lie over each other. */
function overlaps(): string[] {
  // A range around the contents measures the words themselves, where the cell's own box would
  // count its padding and empty space too.
  const textBox = (cell: Element) => {
    const range = document.createRange();
    range.selectNodeContents(cell);
    const { left, right, top, bottom } = range.getBoundingClientRect();
    return { cell, left, right, top, bottom };
  };
  return [...document.querySelectorAll('horse .cells, horse-eng .cells')].flatMap((row) => {
    const cells = row.querySelectorAll(
      '.num, .name, .jockey, .trainer, .weight, .rating, .draw, .gear, .marks, .win',
    );
    // A cell without words has a box of no width and cannot touch anything.
    const boxes = [...cells].map(textBox).filter(({ left, right }) => right > left);
    // Compares each box only with later ones, so a pair is reported once. Boxes from 10 to 50 and
    // from 48 to 90 share 2 px across and count if they also share more than 5 px in height; from
    // 49 on they would share 1 px and pass.
    return boxes.flatMap((one, i) =>
      boxes
        .slice(i + 1)
        .filter(
          (other) =>
            Math.min(one.right, other.right) - Math.max(one.left, other.left) > 1 &&
            Math.min(one.bottom, other.bottom) - Math.max(one.top, other.top) > 5,
        )
        .map((other) => `${one.cell.textContent} / ${other.cell.textContent}`),
    );
  });
}
