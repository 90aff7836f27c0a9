/*
 * Walks through the races of the coming meeting by their tabs and checks that horses, tabs and
 * history agree. EntryCards.open takes the way through the menu and returns once the first horse
 * is there. `shown` reads the tab together with the heading above the horses, so that a tab which
 * has changed without its race is noticed.
 */
import type { Locator, Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { type DeviceOptions } from './support/device';
import { fits } from './support/fits';
import { openRaces } from './support/open-race-card';

/** The entries of the coming meeting, in English. */
class EntryCards {
  readonly top: Locator;

  private constructor(private readonly page: Page) {
    this.top = page.locator('page-entry-cards');
  }

  /** As a member gets there: by the menu of the races. */
  static async open(size: DeviceOptions['size']): Promise<{ page: Page; entries: EntryCards }> {
    const { page } = await openRaces({ size });
    await page.getByRole('button', { name: 'Menu' }).click();
    await page.getByRole('button', { name: /^Entries/ }).click();
    const entries = new EntryCards(page);
    await entries.row('1').waitFor();
    return { page, entries };
  }

  tab(race: number): Locator {
    return this.top.locator('race-tabs button').nth(race - 1);
  }

  row(number: string): Locator {
    // The number must match in full, or "1" would also find 10 and 11. The locator starts from the
    // page because `has` is matched inside each horse.
    const num = this.page.locator('.num', { hasText: new RegExp(`^${number}$`) });
    return this.top.locator('horse-eng', { has: num });
  }

  /** The active tab, and the race above the horses. */
  async shown(): Promise<[tab: string, race: string]> {
    const tab = await this.top.locator('race-tabs [aria-current] b').innerText();
    return [tab, await this.top.getByRole('heading', { level: 2 }).innerText()];
  }

  async show(race: number): Promise<string> {
    const [, former] = await this.shown();
    await this.tab(race).click();
    // Waits for another heading than before, so asking for the race already shown would time out.
    await expect.poll(async () => (await this.shown())[1]).not.toBe(former);
    return (await this.shown())[1];
  }
}

it.each(['phone', 'tablet'] as const)('shows who is entered for the coming meeting on a %s', async (size) => {
  const { page, entries } = await EntryCards.open(size);
  const [tab, first] = await entries.shown();
  expect(tab).toBe('1');

  const second = await entries.show(2);
  // Two horses stand by for a place, and one weight is still to be published.
  await entries.row('R2').waitFor();
  await expect.poll(() => entries.row('2').locator('.weight').innerText()).toBe('--');
  const third = await entries.show(3);

  // Both in one breath.
  await entries.top.locator('race-tabs').evaluate((tabs) => {
    // Both clicks happen in a single call inside the page, with no wait between them. The later
    // one has to win, even if the first race were to arrive last.
    const buttons = tabs.querySelectorAll('button');
    buttons[0]!.click();
    buttons[1]!.click();
  });
  await expect.poll(() => entries.shown()).toEqual(['2', second]);

  // The tabs visited were 1, 2, 3, 1, 2. Going back from the last gives 1 and then 3, so the tab
  // that was passed in a moment has its own step in the history.
  for (const former of [
    ['1', first],
    ['3', third],
  ]) {
    await page.evaluate(() => history.back());
    await expect.poll(() => entries.shown()).toEqual(former);
  }
  // The page's own button leaves the entries in one step, although the tabs 2 and 1 still lie
  // behind in the history.
  await entries.top.getByRole('button', { name: 'Back' }).click();
  await page.locator('page-race-cards:not(.ion-page-hidden) horse-eng').first().waitFor();
});

it('keeps the races and every entry whole at every width, in every language', async () => {
  const { page } = await EntryCards.open('phone');
  await fits(page);
});
