import type { Locator, Page } from 'playwright-core';

/** The race cards with the header above them. */
export class RaceDay {
  constructor(readonly page: Page) {}

  get top(): Locator {
    return this.page.locator('page-race-cards:not(.ion-page-hidden, .ion-page-invisible)');
  }

  get alert(): Locator {
    return this.page.locator('ion-alert');
  }

  /** By its number; the names of the tabs also say how far a race is. */
  race(number: number): Locator {
    return this.top.getByRole('button', { name: new RegExp(`^Race ${number}(,|$)`) });
  }

  /** The race that the header shows. */
  async shown(): Promise<number> {
    const name = await this.top.locator('.race[aria-current] .ui-hidden').innerText();
    return parseInt(name.replace('Race ', ''), 10);
  }

  /** Whom the race card lists first. */
  firstRunner(): Promise<string> {
    return this.top.locator('ion-content').getByRole('heading').first().innerText();
  }

  async back(): Promise<void> {
    await this.page.evaluate(() => history.back());
  }
}
