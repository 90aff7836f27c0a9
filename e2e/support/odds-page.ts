import type { Locator, Page } from 'playwright-core';
import { type DeviceOptions } from './device';
import { CUT_OFF, openRaceCard } from './open-race-card';

/** The odds of one race. */
export class OddsPage {
  constructor(readonly page: Page) {}

  get top(): Locator {
    return this.page.locator('page-odds-hot-trend');
  }

  /** All odds as they are now. */
  get latest(): Locator {
    return this.top.locator('hot-trend-qqp-odds');
  }

  /** A runner's line in the list of win and place odds. */
  runner(number: number): Locator {
    return this.top.locator('odds-list .row').nth(number - 1);
  }

  /** The pairs of a pool. */
  grid(pool: string): Locator {
    return this.top.getByRole('grid', { name: pool, exact: true });
  }

  race(number: number): Locator {
    return this.top.getByRole('button', { name: new RegExp(`^Race ${number}(,|$)`) });
  }

  /** How old the odds are, or when the next come. */
  get age(): Locator {
    return this.top.locator('odds-settings-refresh-btn');
  }

  view(name: string): Locator {
    return this.top.getByRole('tab', { name });
  }

  async raceNum(): Promise<number> {
    const name = await this.top.locator('.race[aria-current] .ui-hidden').innerText();
    return parseInt(name.replace('Race ', ''), 10);
  }

  /** From the race card. */
  async open(): Promise<void> {
    await this.page
      .locator('page-race-cards header-section-buttons')
      .getByRole('button', { name: 'Odds' })
      .click();
    await this.race(1).waitFor();
  }

  async back(): Promise<void> {
    await this.page.evaluate(() => history.back());
  }

  /** To the race card, past whatever steps were made on the page. */
  async leave(): Promise<void> {
    await this.top.locator('header-section-buttons').getByRole('button', { name: 'Cards' }).click();
    await this.top.waitFor({ state: 'detached' });
  }

  get popover(): Locator {
    return this.page.locator('app-anchored-overlay').getByRole('dialog');
  }
}

/** A member at the races who looks at the odds of the next one. */
export async function openOddsPage(options: DeviceOptions = {}): Promise<OddsPage> {
  const { page } = await openRaceCard({ expectedErrors: [CUT_OFF], ...options });
  await page.locator('header-section-buttons').getByRole('button', { name: 'Odds' }).click();
  const odds = new OddsPage(page);
  await odds.runner(1).locator('.value', { hasText: /\d/ }).first().waitFor();
  return odds;
}
