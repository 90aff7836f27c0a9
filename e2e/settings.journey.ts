import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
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
  await page.locator('app-side-menu [lang=en]').dispatchEvent('click');
  await settings.getByText('Shortcut buttons').waitFor();

  await page.reload();
  await atTheRaces(page);
  await page.getByRole('button', { name: 'Menu' }).first().waitFor();
  expect(await textSize(page)).toBe('115%');
});

it('takes buttons from the race card at once, and tells the server when the network is back', async () => {
  const { page, context } = await openRaces({ expectedErrors: [CUT_OFF] });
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
  expect(sent()).toBe(0);
  await context.setOffline(false);
  await expect.poll(sent).toBe(1);
});
