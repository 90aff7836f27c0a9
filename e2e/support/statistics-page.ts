import type { Locator } from 'playwright-core';
import { RaceDay } from './race-day';

/** The tables that set a race's runners against the last seasons. */
export class StatisticsPage extends RaceDay {
  override get top(): Locator {
    return this.page.locator('page-stats:not(.ion-page-hidden, .ion-page-invisible)');
  }

  /** By its name on the page. */
  table(title: string): Locator {
    const heading = this.page.getByRole('heading', { name: title, exact: true });
    return this.top.locator('section').filter({ has: heading });
  }

  /** From the top, the hidden ones among them. */
  titles(): Promise<string[]> {
    return this.top.locator('stat-table-header h2').allInnerTexts();
  }

  /** Pixels between the page's header and a table. */
  below(title: string): Promise<number> {
    return this.table(title).evaluate((table) => {
      const header = table.closest('page-stats')!.querySelector('ion-header')!;
      return Math.round(table.getBoundingClientRect().top - header.getBoundingClientRect().bottom);
    });
  }

  /** From the race cards: by the header, or by the short table that leads to a long one. */
  async open(shortTable?: string): Promise<void> {
    const card = this.page.locator('page-race-cards');
    const way = shortTable
      ? card.locator('stat-race-card').getByRole('button', { name: shortTable })
      : card.locator('header-section-buttons').getByRole('button', { name: 'Stats' });
    // Not by its place: what lies above it may still be on its way.
    await way.dispatchEvent('click');
    await this.top.locator('tbody button').first().waitFor();
  }
}
