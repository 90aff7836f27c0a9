/*
 * Follows the ways from the race card and the odds page to a horse, and checks that each leads to
 * the right one. Names are clicked through a shared helper that also goes back and compares; cells
 * are touched by their position on the screen, since there the place of the finger decides between
 * form, odds and the horse's page.
 */
import type { Locator, Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { CUT_OFF, openRaceCard } from './support/open-race-card';
import { HorsePage } from './support/horse-page';
import { OddsPage } from './support/odds-page';

/**
 * The race opened for the first test. It needs at least two horses in the list below the runners,
 * as the second one is tapped there.
 */
const WITH_RESERVES = 5;

/** A tap on a name leads to that horse, and Back to where the tap was made. */
async function leadsToItsHorse(page: Page, name: Locator): Promise<void> {
  // Read before the click, because afterwards another page is in front.
  const horse = (await name.innerText()).trim();
  await name.click();
  // The chosen horse may be marked in either of two ways, so both attributes are looked for.
  const active = page.locator(
    'page-in-race-horse-details in-race-horses-tabs [aria-selected=true], page-in-race-horse-details in-race-horses-tabs [aria-current]',
  );
  // Being in the document is enough; the name need not be visible in the tabs.
  await active.getByText(horse).first().waitFor({ state: 'attached' });
  await page.evaluate(() => history.back());
  await name.waitFor();
  // The same locator must give the same horse again. If Back led to another race or order, a
  // different name would stand in this place.
  expect((await name.innerText()).trim()).toBe(horse);
}

it('opens the page of a horse by its name, wherever it stands', async () => {
  const { page, card } = await openRaceCard({ expectedErrors: [CUT_OFF] });
  const view = async (name: string) => {
    await page.getByRole('button', { name: /^View: / }).click();
    await page.getByRole('menuitemradio', { name }).click();
  };
  await card.open(WITH_RESERVES);
  await leadsToItsHorse(page, card.top.locator('below-the-runners runner-list .name button').nth(1));
  await leadsToItsHorse(page, card.rows.nth(4).locator('.name button'));
  await leadsToItsHorse(page, card.top.locator('stat-race-card tbody th button').nth(2));
  await view('Boxes');
  await leadsToItsHorse(page, card.top.locator('race-horse-alert-box .name button').nth(3));
  await view('Compare');
  // This view is usable after its OK has been tapped.
  await page.getByRole('button', { name: 'OK' }).click();
  await leadsToItsHorse(page, card.top.locator('finesse-line .name button').nth(1));

  const odds = new OddsPage(page);
  await odds.open();
  await leadsToItsHorse(page, odds.runner(6).locator('button .name'));
});

it('goes on to the page from the colours of a horse', async () => {
  const { page, card } = await openRaceCard({ expectedErrors: [CUT_OFF] });
  // The colours do not lead to the page directly: their button opens a choice, and the page is one
  // step further.
  await card.rows.nth(2).getByRole('button', { name: 'Mark this horse' }).click();
  await page.getByRole('button', { name: 'Horse details' }).click();
  await page.locator('page-in-race-horse-details').waitFor();
});

it.each(['phone', 'tablet'] as const)(
  'a runner of the card leads to its form, to the odds or to its page, by what is touched, on a %s',
  async (size) => {
    const { page, card } = await openRaceCard({ size, expectedErrors: [CUT_OFF] });
    const touch = async (runner: Locator, cell: string) => {
      // Taps the middle of the cell: one at x 100 with a width of 40 is touched at 120. Whatever
      // lies on top there gets the tap, as with a finger. Nothing is scrolled, so the cell must
      // already be in sight.
      const { x, y, width, height } = (await runner.locator(cell).boundingBox())!;
      await page.touchscreen.tap(x + width / 2, y + height / 2);
    };
    const row = card.rows.nth(1);
    const race = await card.shown();
    const horse = new HorsePage(page);
    const odds = new OddsPage(page);
    /** To the card, which a tap reaches when the other page is gone. */
    const leave = async (opened: HorsePage | OddsPage) => {
      await opened.back();
      await opened.top.waitFor({ state: 'detached' });
    };

    await touch(row, '.last');
    await horse.top.locator('horse-form-records').waitFor();
    // Row 1, counted from 0, is the second runner. The space after the 2 keeps a number such as 20
    // from passing.
    await expect.poll(() => horse.numbers()).toMatch(/^2 /);
    await leave(horse);
    await touch(row, '.rating');
    await horse.top.locator('race-horse-alert-records').waitFor();
    await leave(horse);
    for (const cell of ['.win', '.place']) {
      await touch(row, cell);
      await odds.runner(1).waitFor();
      // The race was read from the card before the first tap; the odds must open at that race and
      // not at some default.
      await expect.poll(() => odds.raceNum()).toBe(race);
      await leave(odds);
    }

    await page.getByRole('button', { name: /^View: / }).click();
    await page.getByRole('menuitemradio', { name: 'Boxes' }).click();
    // The same cells are tried in another view, where a runner is a box and not a row.
    const box = card.top.locator('race-horse-alert-box').nth(1);
    await box.waitFor();
    await touch(box, '.win');
    await odds.runner(1).waitFor();
    await leave(odds);
    await touch(box, '.weight');
    await horse.top.waitFor();
  },
);
