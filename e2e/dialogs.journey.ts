/*
 * Opens dialogs over dialogs on the tipsters' page and checks that they close one by one, end
 * together with the sign-in, and stay put when a new race card appears. Dialogs.open builds the
 * same pile of three for each test: tipster, article, horse. Most of its clicks are double, and
 * after them `see` compares the full pile with what is expected, so a dialog opened twice is
 * noticed. `upper` is looked up at each use and so moves down the pile as dialogs close.
 */
import type { Locator } from 'playwright-core';
import { expect, it } from 'vitest';
import { control } from './support/control';
import { fits } from './support/fits';
import { CUT_OFF, openRaceCard } from './support/open-race-card';
import { pageTime } from './support/page-time';
import { racesOfToday } from './support/race-card';
import { accounts } from './support/server';
import { CUT_SHORT } from './support/sign-in';
import { TipstersPage } from './support/tipsters-page';

const { next } = racesOfToday();

/** The tipsters' page, with dialogs one over the other. */
class Dialogs extends TipstersPage {
  /** From a tipster to their words on a race, and on to a horse that they pick, by an eager finger. */
  static async open(size: 'phone' | 'tablet'): Promise<Dialogs> {
    const { page } = await openRaceCard({ size, expectedErrors: [CUT_OFF, CUT_SHORT] });
    const dialogs = new Dialogs(page);
    await new TipstersPage(page).open();
    await dialogs.author.getByRole('button').dblclick();
    await dialogs.see('tipster-profile');
    // The race is the one after `next`, so that the dialogs differ from the page below, which
    // stays at `next`.
    await dialogs.upper
      .locator('horse-article-tips-list')
      .getByRole('button', { name: `Race ${next + 1}`, exact: true })
      .last()
      .dblclick();
    await dialogs.see('tipster-profile', 'horse-article');
    await dialogs.upper.locator('horse-article-tips tipster-pick button').first().click();
    await page.getByRole('button', { name: 'Horse details' }).dblclick();
    await dialogs.see('tipster-profile', 'horse-article', 'in-race-horse-details');
    return dialogs;
  }

  /** What lies under the dialogs. */
  override get top(): Locator {
    return this.page.locator('ion-router-outlet .ion-page:not(.ion-page-hidden, .ion-page-invisible)');
  }

  get upper(): Locator {
    // The last page in the DOM is taken as the one on top, which relies on later dialogs being
    // added after earlier ones.
    return this.page.locator('ion-modal ion-nav > .ion-page').last();
  }

  /** These dialogs and no others, also a moment later. */
  async see(...names: string[]): Promise<void> {
    const pages = this.page.locator('ion-modal ion-nav > .ion-page');
    // Cuts the element names down to what the tests use: both `page-horse-article` and
    // `page-race-card-horse-article` would become `horse-article`.
    const open = () =>
      pages.evaluateAll((all) => all.map(({ localName }) => localName.replace(/^page-(race-card-)?/, '')));
    await expect.poll(open).toEqual(names);
    // The poll stops at the first match, perhaps before a second click has had its effect. After
    // half a second of page time the pile must still be the same. Without names it must be empty.
    await pageTime(this.page, 500);
    expect(await open()).toEqual(names);
  }

  async close(): Promise<void> {
    // The second click must not reach the dialog below: one call closes one dialog.
    await this.upper.getByRole('button', { name: 'Close', exact: true }).first().dblclick();
  }
}

it.each(['phone', 'tablet'] as const)(
  'opens all over the dialog, and closes one at a time: %s',
  async (size) => {
    const dialogs = await Dialogs.open(size);
    const { page, upper } = dialogs;
    const elsewhere = upper.locator('main-header').getByRole('button', { name: /^(Menu|Cards|Odds|Pages)$/ });
    expect(await elsewhere.count()).toBe(0);
    // Only the horse's dialog moves on. If `next` is 3, it shows race 5, and after Escape the
    // article below must still show race 4.
    await upper.getByRole('button', { name: `Race ${next + 2}` }).click();
    await upper.locator('.race[aria-current]', { hasText: `Race ${next + 2}` }).waitFor();

    await page.keyboard.press('Escape');
    await dialogs.see('tipster-profile', 'horse-article');
    await upper.locator('.race[aria-current]', { hasText: `Race ${next + 1}` }).waitFor();
    // What the horse was opened from.
    await dialogs.back();
    await page.getByRole('button', { name: 'Horse details' }).waitFor({ state: 'detached' });
    if (size === 'phone') await fits(page);
    await dialogs.close();
    await dialogs.see('tipster-profile');
    await dialogs.back();
    await dialogs.see();
    // After all dialogs have closed, the page below is still at its own race and address, though
    // the dialogs were at other races.
    expect([await dialogs.shown(), new URL(page.url()).pathname]).toEqual([next, '/horse-article']);
  },
);

it('asks nothing more of a member whose sign-in has ended', async () => {
  const dialogs = await Dialogs.open('tablet');
  const { page, upper } = dialogs;
  await upper.getByRole('button', { name: /^Form/ }).click();
  await upper.locator('[data-run] note-mark button').first().press('Enter');
  await page.getByLabel('Your words').fill('Bumped at the start');
  // Closing with unsaved words brings up the question, so the sign-in ends while both an alert and
  // the dialogs are open.
  await upper.getByRole('button', { name: 'Close', exact: true }).click();
  await dialogs.alert.getByText('Save your note?').waitFor();
  await control('logout', `852${accounts.main.phoneNumber}`);
  await dialogs.alert.getByText('Your sign-in has ended').waitFor();
  await dialogs.see();
  // The question about the note must have gone, leaving only the message about the sign-in.
  await expect.poll(() => dialogs.alert.count()).toBe(1);
});

it('leaves the dialog in which one reads as it is when the next race card comes out', async () => {
  const dialogs = await Dialogs.open('tablet');
  const { page, upper } = dialogs;
  const races = upper.locator('header-race-strip');
  // Counted before the new card comes out, to tell below whether the strip still belongs to the
  // old one.
  const before = await races.getByRole('button').count();
  await control('race-card');
  await control('dividends', String(next - 1));
  // The page below the dialogs goes to the race cards. Only once that has happened does it mean
  // something that the dialogs are unchanged.
  await page.waitForURL('**/race-cards');
  await dialogs.see('tipster-profile', 'horse-article', 'in-race-horse-details');
  await races.locator('[aria-current]', { hasText: `Race ${next + 1}` }).waitFor();
  expect(await races.getByRole('button').count()).toBe(before);
  await dialogs.close();
  await dialogs.see('tipster-profile', 'horse-article');
});
