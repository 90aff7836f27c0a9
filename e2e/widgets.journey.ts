/*
 * Tests the gallery's widgets in a real page: accessibility, size, focus, closing order, swiping,
 * long lists and the header's countdown. `open` brings up a settled gallery page, `drag` plays the
 * finger with the mouse, and `seriousFaults` and `tooSmall` return lists of offending markup, so
 * that an empty list means success and a failure shows the culprits. Positions are measured in the
 * page just before they are used.
 */
import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import type { AxeResults } from 'axe-core';
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { openGallery } from './support/gallery';

/**
 * The source text of axe, to be evaluated in each page that is examined.
 */
const axe = readFileSync(createRequire(import.meta.url).resolve('axe-core/axe.min.js'), 'utf8');
const phone = { width: 390, height: 844 };
const tablet = { width: 1180, height: 820 };

const gallery = openGallery();

it.each([
  ['ZH_TW', phone],
  ['ZH_CN', tablet],
  ['EN', phone],
])('the widgets can be read and used by everyone: %s on %o', async (lang, viewport) => {
  const page = await open(lang, viewport);
  expect(await seriousFaults(page)).toEqual([]);
  expect(await tooSmall(page)).toEqual([]);
  // Anything that sticks out sideways would make the document wider than the window.
  expect(await page.evaluate(() => document.documentElement.scrollWidth)).toBe(viewport.width);
});

it('a popover opens beside its button, stays in sight and gives the focus back', async () => {
  const page = await open('EN', phone);
  const button = page.getByRole('button', { name: 'Odds', exact: true }).nth(2);
  const popover = page.getByRole('dialog', { name: 'Odds' });
  await button.click();
  const [from, box] = [await button.boundingBox(), await popover.boundingBox()];
  // At least 5 pixels stay free on both sides: 390 - 5 = 385 is the furthest right edge allowed.
  expect(box!.x).toBeGreaterThanOrEqual(5);
  expect(box!.x + box!.width).toBeLessThanOrEqual(385);
  // The popover may not cover its button. For a button from 300 to 344, it must start at 344 or
  // lower, or end at 300 or higher.
  expect(box!.y >= from!.y + from!.height || box!.y + box!.height <= from!.y).toBe(true);
  expect(await seriousFaults(page)).toEqual([]);

  await page.keyboard.press('Escape');
  await popover.waitFor({ state: 'detached' });
  // Without this, someone using the keyboard would lose their place after closing.
  expect(await button.evaluate((element) => element === document.activeElement)).toBe(true);

  await button.click();
  await popover.waitFor();
  // Halfway across and near the top, away from the popover: a tap outside closes it.
  await page.mouse.click(195, 20);
  await popover.waitFor({ state: 'detached' });

  await button.click();
  await popover.waitFor();
  // Back must use itself up on the popover; the heading shows that the gallery has not been left.
  await page.goBack();
  await popover.waitFor({ state: 'detached' });
  await page.getByRole('heading', { name: 'Gallery' }).waitFor();
});

it('Escape closes the last thing opened: the alert, the popover, then the dialog below', async () => {
  const page = await open('EN', tablet);
  await page.getByRole('button', { name: 'In a modal' }).click();
  const modal = page.locator('ion-modal');
  await modal.getByRole('button', { name: 'Odds', exact: true }).first().click();
  const popover = page.getByRole('dialog', { name: 'Odds' });
  await popover.getByRole('button', { name: 'Ask' }).press('Enter');
  const alert = page.locator('ion-alert');
  await alert.getByText('Watch the replay?').waitFor();
  // Each list runs from the top layer down. The first Escape takes the alert and leaves two; the
  // second takes the popover and leaves the modal.
  for (const [last, ...others] of [
    [alert, popover, modal],
    [popover, modal],
  ]) {
    await page.keyboard.press('Escape');
    await last!.waitFor({ state: 'detached' });
    for (const other of others) expect(await other.isVisible()).toBe(true);
  }
});

it('a row slides aside for a finger, stays for scrolling, and answers to the keyboard', async () => {
  const page = await open('EN', phone);
  const row = page.getByRole('button', { name: 'Express Letter' });
  await row.scrollIntoViewIfNeeded();
  // Measured after scrolling, since the drags below use bare window coordinates.
  const { x, y, height } = (await row.boundingBox())!;
  const middle = y + height / 2;

  // 100 to the left and 5 down counts as a swipe, and uncovers the button.
  await drag(page, [x + 250, middle], [x + 150, middle + 5]);
  const swipeRow = page.locator('app-swipe-row', { has: row });
  await swipeRow.getByRole('button', { name: 'Hide' }).click();
  await page.getByText('hidden 2', { exact: true }).waitFor();

  // 20 to the left and 80 down is scrolling. The row must stay closed, so that the click after it
  // opens the entry.
  await drag(page, [x + 250, middle], [x + 230, middle + 80]);
  await row.click();
  await page.getByText('opened 2', { exact: true }).waitFor();

  // The click has left the focus on the row; one step back lies a button that a finger reaches by
  // swiping.
  await page.keyboard.press('Shift+Tab');
  await page.keyboard.press('Enter');
  await page.getByText('favourite 2', { exact: true }).waitFor();
});

it('a long list draws only what is in sight and tells how far it has scrolled', async () => {
  const page = await open('EN', phone);
  const list = page.locator('cdk-virtual-scroll-viewport');
  const told = page.getByTestId('scrolled');
  // Entry 101 turns up further down, so fewer than 40 in the document means that the rest is not
  // drawn.
  expect(await page.getByText('Trackwork').count()).toBeLessThan(40);

  await list.hover();
  // Scrolling back must begin from rest, or the start told below might be a point on the way and
  // not 4400.
  await list.evaluate((element) => {
    element.addEventListener('scrollend', () => element.classList.add('at-rest'));
  });
  await page.mouse.wheel(0, 4400);
  await told.getByText('0 to 4400', { exact: true }).waitFor();
  await page.getByText('101', { exact: true }).waitFor();
  await page.locator('.at-rest').waitFor();
  await page.mouse.wheel(0, -440);
  // 4400 - 440 = 3960; the start of each movement is the end of the one before.
  await told.getByText('4400 to 3960', { exact: true }).waitFor();
});

it('the header counts down to the next race once the page no longer does', async () => {
  const page = await gallery.newPage({ viewport: phone });
  await page.goto('/?lang=EN&race=6');
  const start = page.locator('main-header .next .startsAt');
  await page.locator('app-main-header-example timer', { hasText: 'min to go' }).waitFor();
  // While the page's own timer is in sight, the header gives a time of day, such as 20:15.
  await expect.poll(() => start.innerText()).toMatch(/^\d\d:\d\d$/);
  await page.locator('section').last().scrollIntoViewIfNeeded();
  // With the timer scrolled away, the header takes over and shows 20 to 29 minutes.
  await expect.poll(() => start.innerText()).toMatch(/^2\d min$/);
  await page.locator('main-header').scrollIntoViewIfNeeded();
  await expect.poll(() => start.innerText()).toMatch(/^\d\d:\d\d$/);
});

async function open(lang: string, viewport: { width: number; height: number }): Promise<Page> {
  const page = await gallery.newPage({ viewport, reducedMotion: 'reduce' });
  await page.goto(`/?lang=${lang}`);
  await page.getByRole('heading', { name: 'Gallery' }).waitFor();
  // Text has other widths until the fonts are loaded, which would falsify the measurements.
  await page.evaluate(() => document.fonts.ready);
  return page;
}

async function drag(page: Page, from: [number, number], to: [number, number]): Promise<void> {
  await page.mouse.move(...from);
  await page.mouse.down();
  // Several moves in between, so that the widget sees a direction and not one jump.
  await page.mouse.move(...to, { steps: 5 });
  await page.mouse.up();
}

async function seriousFaults(page: Page): Promise<string[]> {
  // Evaluating the text puts `axe` on the page's global object, where the next call finds it.
  await page.evaluate(axe);
  const { violations } = await page.evaluate(() =>
    (globalThis as unknown as { axe: { run(): Promise<AxeResults> } }).axe.run(),
  );
  return violations
    .filter(({ impact }) => impact === 'serious' || impact === 'critical')
    .flatMap(({ id, nodes }) => nodes.map(({ html }) => `${id}: ${html.slice(0, 160)}`));
}

/** Controls whose place to tap is lower than a finger needs. What `::before` adds counts. */
function tooSmall(page: Page): Promise<string[]> {
  return page.evaluate(() =>
    [...document.querySelectorAll('button, input, textarea')]
      .filter((control) => {
        const { top, bottom, left, width } = control.getBoundingClientRect();
        // A `::before` that begins above the button has a negative top. 'auto' cannot be parsed
        // and counts as 0.
        const extra = parseFloat(getComputedStyle(control, '::before').top) || 0;
        // The extra is counted above and below: a button 28 high with a top of -8 has 28 + 16 = 44
        // and passes. A positive top adds nothing. Controls without width or beyond the left edge
        // are skipped.
        return width > 0 && left >= 0 && bottom - top - 2 * Math.min(extra, 0) < 44;
      })
      .map(({ outerHTML }) => outerHTML.slice(0, 120)),
  );
}
