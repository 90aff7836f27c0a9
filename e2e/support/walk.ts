import type { Locator, Page } from 'playwright-core';
import type { Gallery } from './gallery';

/** The gallery's walk page: pages on pages, steps inside them, dialogs above. */
export class WalkPage {
  private constructor(readonly page: Page) {}

  static async open(gallery: Gallery): Promise<WalkPage> {
    const page = await gallery.newPage({ viewport: { width: 390, height: 844 } });
    await page.goto('/walk');
    const walk = new WalkPage(page);
    await walk.top.getByText('Walk, page 1').waitFor();
    return walk;
  }

  /** The page on screen; those below it are kept alive, but out of sight. */
  get top(): Locator {
    return this.page.locator('app-walk:not(.ion-page-hidden, .ion-page-invisible)').last();
  }

  get dialogs(): Locator {
    return this.page.locator('ion-modal.show-modal');
  }

  get alert(): Locator {
    return this.page.locator('ion-alert');
  }

  get loading(): Locator {
    return this.page.locator('ion-loading');
  }

  async tap(button: string, within = this.top): Promise<void> {
    await within.getByRole('button', { name: button, exact: true }).click();
  }

  /** The browser's Back, as fast as a thumb: the app has seen the press, and may still be at work on it. */
  async back(): Promise<void> {
    await this.page.evaluate(async () => {
      const move = () => new Promise((resolve) => addEventListener('popstate', resolve, { once: true }));
      const moves = move().then(move);
      history.back();
      await moves;
    });
  }

  /** Presses that come faster than the app can answer the first. */
  async backInOneGo(presses: number): Promise<void> {
    await this.page.evaluate((count) => {
      for (let press = 0; press < count; press++) history.back();
    }, presses);
  }

  title(within = this.top): Promise<string> {
    return within.locator('ion-title').last().innerText();
  }

  race(): Promise<string> {
    return this.top.locator('[aria-pressed=true]').innerText();
  }

  heard(): Promise<string> {
    return this.top.locator('.heard').innerText();
  }

  given(within = this.top): Promise<string> {
    return within.locator('.given').last().innerText();
  }
}
