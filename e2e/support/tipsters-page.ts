import type { Locator } from 'playwright-core';
import { RaceDay } from './race-day';

/** What the tipsters write, one of them or all favourites. */
export class TipstersPage extends RaceDay {
  override get top(): Locator {
    return this.page.locator('page-horse-article:not(.ion-page-hidden, .ion-page-invisible)');
  }

  /** In the header or, among the favourites of a phone, above them. */
  override race(number: number): Locator {
    return this.top.locator('.races').getByRole('button', { name: new RegExp(`^Race ${number}(,|$)`) });
  }

  /** In the list beside the words. */
  tipster(name: string): Locator {
    return this.top.locator('tipster-side-list').getByRole('button', { name });
  }

  get chosen(): Locator {
    return this.top.locator('tipster-side-list [aria-current]');
  }

  /** Whose words are on show. */
  get author(): Locator {
    return this.top.locator('horse-article-tips').getByRole('heading', { level: 2 });
  }

  /** Whom the favourites pick in a race. */
  block(race: number): Locator {
    return this.top.locator(`#raceTipsList${race}`);
  }

  async open(): Promise<void> {
    await this.page
      .locator('page-race-cards header-section-buttons')
      .getByRole('button', { name: 'Tips' })
      .click();
    await this.author.waitFor();
  }
}
