/*
 * Changes settings and looks for their effect on the pages at once, after a restart, and on what
 * is sent to the server. Language and text size are read from the page itself, the switches for
 * buttons from the race card behind the settings. The last journey puts a notice class of its own
 * into the page, to see which news would reach a user looking at another window.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { control } from './support/control';
import { fits } from './support/fits';
import { countSent } from './support/marked-runner';
import { CUT_OFF, openRaces } from './support/open-race-card';
import { atTheRaces, connected } from './support/sign-in';

/** What stands on the pages and in the menu, but the languages' own names. */
const chineseIn = (page: Page) =>
  page.evaluate(() => {
    const texts = [...document.querySelectorAll('page-setting, app-side-menu')].map(
      (part) => (part as HTMLElement).innerText,
    );
    // Gives the runs of Chinese characters that are left: "English,繁體 設定" yields ["設定"]. match()
    // returns null when it finds nothing, which becomes an empty list, so that the caller can
    // compare it with [].
    return (
      texts
        .join()
        .replace(/繁體|简体/g, '')
        .match(/\p{Script=Han}+/gu) ?? []
    );
  });
const textSize = (page: Page) => page.evaluate(() => document.documentElement.style.fontSize);

it('is in English and in large letters from the tap on, and after a restart', async () => {
  const { page } = await openRaces({ language: 'ZH_TW', expectedErrors: [CUT_OFF] });
  await page.getByRole('button', { name: '選單' }).first().click();
  await page.getByRole('button', { name: '設定', exact: true }).click();
  const settings = page.locator('page-setting');
  await settings.getByRole('button', { name: 'English' }).click();
  await settings.getByRole('button', { name: 'Large' }).click();
  await settings.getByText('Shortcut buttons').waitFor();
  expect([await chineseIn(page), await textSize(page)]).toEqual([[], '115%']);
  await fits(page);
  // The menu has a language button too. Choosing English there while it is already in use must
  // leave the page in English.
  await page.locator('app-side-menu [lang=en]').dispatchEvent('click');
  await settings.getByText('Shortcut buttons').waitFor();

  await page.reload();
  await atTheRaces(page);
  await page.getByRole('button', { name: 'Menu' }).first().waitFor();
  await expect.poll(() => textSize(page)).toBe('115%');
});

it('takes buttons from the race card at once, and tells the server when the network is back', async () => {
  const { page, context } = await openRaces({ expectedErrors: [CUT_OFF] });
  // Both values stand in the text, so a frame counts only when both switches are off. One such
  // frame is expected, though the two were tapped one after the other without a network.
  const sent = countSent(page, '"isDisplayRaceCardSwitchRaceBtn":false,"isDisplayHorseDetailsHomeBtn":false');
  // The device makes its connection anew, and the frames on it are counted.
  await connected(page, () => page.reload());
  const next = page.locator('page-race-cards race-steps arrows');
  await next.waitFor();
  await page.getByRole('button', { name: 'Menu' }).first().click();
  await page.getByRole('button', { name: 'Settings' }).click();
  await page.locator('page-setting').waitFor();
  await context.setOffline(true);
  await page.getByRole('switch', { name: 'Race card: next race' }).click();
  await page.getByRole('switch', { name: 'Horse: home' }).click();
  await page.getByRole('button', { name: 'Back' }).click();
  await next.waitFor({ state: 'detached' });
  // The race card obeys while still offline, and nothing may count as sent before the network is
  // back.
  expect(sent()).toBe(0);
  await context.setOffline(false);
  await expect.poll(sent).toBe(1);
  await page.locator('page-race-cards main-header').getByRole('button', { name: 'Stats' }).click();
  // The switch is for the race card alone: the statistics keep their arrows to the next race.
  await page.locator('page-stats race-steps arrows').waitFor();
});

it('tells race news over other windows once the user wants it', async () => {
  const { page } = await openRaces({ size: 'tablet', expectedErrors: [CUT_OFF] });
  await page.evaluate(lookElsewhere);
  const told = () => page.evaluate(() => (globalThis as { told?: string[] }).told);
  await control('notice', 'Before');
  await page.getByText('Before').waitFor();
  await page.getByRole('button', { name: 'Menu' }).first().click();
  await page.getByRole('button', { name: 'Settings' }).click();
  await page.getByRole('switch', { name: 'Race news' }).click();
  await page.getByRole('switch', { name: 'Race news', checked: true }).waitFor();
  await control('notice', 'After');
  // "Before" did appear in the page but came before the switch, so it must not be among the
  // notices of the system.
  await expect.poll(told).toEqual(['After']);
});

/** Runs in the page: notes the system's notices, which a browser without a screen does not show. */
function lookElsewhere(): void {
  // Only the text of this function travels to the page, so all that it needs has to be inside it.
  const told: string[] = [];
  class Notice {
    static readonly permission = 'granted';
    static readonly requestPermission = async () => 'granted';
    constructor(title: string) {
      told.push(title);
    }
  }
  // The page keeps the very array that the class adds to, so reading it later gives the notices
  // told since.
  Object.assign(globalThis, { told, Notification: Notice });
  // To the app, the user now seems to be in another window, which is when such a notice is of use.
  document.hasFocus = () => false;
}
