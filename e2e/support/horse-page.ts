import type { Locator } from 'playwright-core';
import { RaceDay } from './race-day';

/** A horse's own page. */
export class HorsePage extends RaceDay {
  override get top(): Locator {
    return this.page.locator('page-in-race-horse-details:not(.ion-page-hidden, .ion-page-invisible)');
  }

  /** Who it is and how good it is today. */
  get head(): Locator {
    return this.top.locator('ion-header section');
  }

  /** A runner in the strip. */
  runner(number: number): Locator {
    const isNumber = this.page.locator('b', { hasText: new RegExp(`^${number}$`) });
    return this.top.locator('in-race-horses-tabs span.tab').filter({ has: isNumber });
  }

  /** One of the sections of a tablet, as "Pedigree". */
  section(name: string): Locator {
    return this.top
      .locator('horse-details-category-tabs')
      .getByRole('button', { name: new RegExp(`^${name}`) });
  }

  /** Whom the strip, the head and the section speak of, by number. */
  async numbers(): Promise<string> {
    const parts = ['span.chosen b', '.silks b', '.total [aria-current]'];
    const texts = await Promise.all(parts.map((part) => this.top.locator(part).allInnerTexts()));
    return texts.flat().join(' ');
  }
}
