/*
 * Checks the alert settings from both ends: that a chosen limit takes effect and survives without
 * a server, and that the switched-on dialogs appear at a race's start. `AlertSettings` is used in
 * a fixed order: `showColours` opens the list of colours, `open` goes from there to the dialog of
 * one set, and `save` closes that dialog again. The server's side, sockets and race events, is
 * moved through `control`.
 */
import type { Locator, Page } from 'playwright-core';
import { expect, it, onTestFinished } from 'vitest';
import { control } from './support/control';
import { fits } from './support/fits';
import { countSent } from './support/marked-runner';
import { CUT_OFF, openRaceCard } from './support/open-race-card';
import { pageTime } from './support/page-time';

/** The alert settings, reached from the colours of the odds page. */
class AlertSettings {
  readonly dialog: Locator;

  constructor(private readonly page: Page) {
    this.dialog = page.locator('page-qqp-odds-setting');
  }

  /**
   * Belongs to the popover beneath the dialog, so it can still be read after `save` has closed the
   * dialog.
   */
  coloursOf(set: string): Locator {
    return this.page.locator('odds-settings-popover section').filter({ hasText: set });
  }

  async showColours(): Promise<void> {
    await this.page.getByRole('button', { name: 'Odds', exact: true }).first().click();
    await this.page.getByRole('button', { name: 'Odds colours and alerts' }).click();
  }

  /**
   * Returns once the limit's field is there, so that `save` can follow at once.
   */
  async open(set: 'Race day' | 'Overnight'): Promise<void> {
    await this.coloursOf(set).getByRole('button', { name: 'Settings' }).first().click();
    await this.fall.waitFor();
  }

  get fall(): Locator {
    return this.dialog.getByRole('combobox', { name: 'Drops from' });
  }

  /**
   * Waits until the dialog is gone; otherwise the next `open` could find the old one still in the
   * document.
   */
  async save(percent: string): Promise<void> {
    await this.fall.selectOption(percent);
    await this.dialog.getByRole('button', { name: 'Save' }).click();
    await this.dialog.waitFor({ state: 'detached' });
  }
}

it('puts a new limit to use at once, finds it again, and loses none without a server', async () => {
  const { page, context } = await openRaceCard({ expectedErrors: [CUT_OFF] });
  const settings = new AlertSettings(page);
  const colours = settings.coloursOf('Overnight');
  await settings.showColours();
  await settings.open('Overnight');
  await settings.save('20%');
  // The second colour starts at twice the limit: 20% gives −20% and −40%, and the 15% saved
  // further down gives −30%.
  await colours.getByText('−20%').waitFor();
  await colours.getByText('−40%').waitFor();

  // Both ways to the server are closed, requests and sockets. New sockets are refused before the
  // present ones are broken, or the app could reconnect in between.
  await context.route('**/rest/**', (route) => route.abort());
  await control('sockets', 'refuse');
  // Registered before the break, so the sockets come back for other journeys even if this one
  // fails halfway.
  onTestFinished(() => control('sockets', 'resume'));
  await control('sockets', 'break');
  // Counting begins before the save, so nothing that is sent on reconnecting can be missed.
  const sent = countSent(page, 'VALUES (2, 1, 15, 40,');
  await settings.open('Overnight');
  await expect.poll(() => settings.dialog.locator('limit-choice span').first().innerText()).toBe('20%');
  await settings.save('15%');
  await colours.getByText('−30%').waitFor();
  // Opened again while still cut off: the new limit has to come from the device.
  await settings.open('Overnight');
  await expect.poll(() => settings.dialog.locator('limit-choice span').first().innerText()).toBe('15%');
  await context.unroute('**/rest/**');
  await control('sockets', 'resume');
  await expect.poll(sent).toBeGreaterThan(0);
  await settings.dialog.getByRole('switch', { name: 'Big all-up bets' }).click();
  await fits(page);
});

it('shows the final odds of a race when it starts, then where the big money went, both only once and of the last start alone', async () => {
  const { page, card } = await openRaceCard();
  const race = `${await card.shown()}`;
  const settings = new AlertSettings(page);
  await settings.showColours();
  await settings.open('Race day');
  for (const name of ['Final odds', 'Big all-up bets'])
    await settings.dialog.getByRole('switch', { name }).click();
  await settings.save('30%');

  await control('dividends', race);
  const final = page.locator('page-race-final-popover');
  await final.getByText(`Race ${race}`).waitFor();
  await fits(page);
  await final.getByRole('button', { name: 'Close' }).click();
  const allUp = page.locator('app-all-up-hot-money-notification');
  await allUp
    .getByText(/^\+\d+K$/)
    .first()
    .waitFor();
  await fits(page);
  await allUp.getByRole('button', { name: 'Close' }).click();
  await allUp.waitFor({ state: 'detached' });
  // The same start is reported a second time and must not bring either dialog back.
  await control('dividends', race);
  // Nothing can be waited for when nothing should appear, so time passes before the dialogs are
  // counted.
  await pageTime(page, 1000);
  expect(await page.locator('ion-modal').count()).toBe(0);

  // Nobody is there to close them.
  for (const later of [1, 2]) {
    await control('dividends', `${Number(race) + later}`);
    await final.getByText(`Race ${Number(race) + later}`).waitFor();
  }
  // The later start has taken the place of the earlier: if the first race was 4, the dialog for 6
  // is left and that for 5 is gone.
  expect(await page.locator('ion-modal').count()).toBe(1);
  await control('result', `${Number(race) + 2}`);
  await page
    .getByText(`Race ${Number(race) + 2}, finished`)
    .first()
    .waitFor({ state: 'attached' });
  // After the first start the big-money dialog came behind the final odds. With the result in,
  // closing them must bring up no other.
  await final.getByRole('button', { name: 'Close' }).click();
  await final.waitFor({ state: 'detached' });
  await pageTime(page, 1000);
  expect(await page.locator('ion-modal').count()).toBe(0);
});
