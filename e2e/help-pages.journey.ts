/*
 * Walks through the pages around the races: the table of bet combinations with its two concealed
 * switches, the meaning of the icons, the contacts and the inbox. Pages are reached from the menu
 * through fromMenu or by a button, and shown picks the one in view by its name. The notices for
 * the inbox are sent through control while the app is open.
 */
import type { Page } from 'playwright-core';
import { expect, it, onTestFinished } from 'vitest';
import { AccountPages } from './support/account-pages';
import { control } from './support/control';
import { openDevice } from './support/device';
import { fits } from './support/fits';
import { CUT_OFF, openRaceCard, openRaces } from './support/open-race-card';
import { pageTime } from './support/page-time';

/**
 * Ionic keeps earlier pages of the stack in the document, marked as hidden, and marks a page as
 * invisible before its transition. Without the two exclusions a locator could find a page that
 * nobody sees.
 */
const shown = (page: Page, name: string) =>
  page.locator(`page-${name}:not(.ion-page-hidden, .ion-page-invisible)`);

async function fromMenu(page: Page, entry: string): Promise<void> {
  await page.getByRole('button', { name: 'Menu' }).click();
  await page.locator('ion-menu').getByRole('button', { name: entry }).click();
}

it('counts the bets of a selection, on every device', async () => {
  const { page } = await openRaces();
  await fromMenu(page, 'Bet combinations');
  const guide = shown(page, 'guide-chance');
  await guide.getByRole('tab', { name: 'Quartet' }).click();
  await guide.getByRole('columnheader', { name: '3 bankers' }).waitFor();
  const row = guide.getByRole('row', { name: /^5 / });
  // For five runners, 120 is 5·4·3·2, the orders of four out of five. In the last pair three
  // bankers are set: 5 runners are left for the fourth place, and 5 times the 24 orders of four
  // makes 120.
  expect((await row.innerText()).split(/\s+/)).toEqual(['5', '120', '60', '240', '20', '240', '5', '120']);
  await fits(page);
  await guide.getByRole('tab').last().click();
  await guide.getByRole('button', { name: '3 races' }).click();
  await expect
    .poll(() => guide.getByRole('rowheader').allInnerTexts())
    .toEqual(['3×1', '3×3', '3×4', '3×6', '3×7']);
  await fits(page);
});

it('keeps two switches for those who tap ten times', async () => {
  const { page } = await openRaces();
  await fromMenu(page, 'Bet combinations');
  const guide = shown(page, 'guide-chance');
  const tap = async (place: string, times: number) => {
    for (let i = 0; i < times; i++) await guide.getByText(place, { exact: true }).last().click();
  };
  const dialog = page.locator('ion-alert');
  await tap('Quinella, Trio', 9);
  // That nothing happens cannot be waited for. Half a second on the page's clock gives a dialog
  // time to appear before it is counted.
  await pageTime(page, 500);
  expect(await dialog.count()).toBe(0);
  // The taps add up across the pause: nine and one make ten.
  await tap('Quinella, Trio', 1);
  await dialog.getByText('Enabled flare data debug!').waitFor();
  await dialog.getByRole('button', { name: 'OK' }).click();
  await dialog.waitFor({ state: 'detached' });

  await tap('Bet combinations', 9);
  await pageTime(page, 500);
  // Nine taps on the title have not led away from the guide; the tenth does.
  await expect.poll(() => guide.count()).toBe(1);
  await tap('Bet combinations', 1);
  await shown(page, 'odds-hot-trend').waitFor();
  await page.locator('auto-run-settings').waitFor();
  // The race cards are still below.
  await shown(page, 'odds-hot-trend').getByRole('button', { name: 'Back', exact: true }).waitFor();
});

it('says what the icons mean, and how to reach the people behind the app', async () => {
  const { page } = await openRaceCard({ expectedErrors: [CUT_OFF] });
  await shown(page, 'race-cards').getByRole('button', { name: 'What the icons mean' }).click();
  await shown(page, 'icon-info').getByText('Change of jockey').waitFor();
  await fits(page);
  await shown(page, 'icon-info').getByRole('button', { name: 'Back' }).click();
  await fromMenu(page, 'Contact us');
  const contacts = shown(page, 'contact-us');
  const mail = contacts.getByRole('link', { name: 'help@raceday.example' });
  // The subject has to be there, but its wording is left open.
  expect(await mail.getAttribute('href')).toMatch(/^mailto:help@raceday\.example\?subject=/);
  await fits(page);
});

it('leads a member whose message does not come to somebody who can help', async () => {
  const { page } = await openDevice({ language: 'EN' });
  const accounts = new AccountPages(page);
  await accounts.tap('Forgot password?');
  await accounts.see('Forgot password');
  await accounts.fill('Mobile number', '99999999');
  await accounts.tap('Submit');
  // What the alert says does not matter here, just that the app has answered before the next tap.
  await accounts.alert();
  await accounts.tap('No SMS? Contact us');
  await shown(page, 'contact-us').getByRole('link', { name: '+852 0000 0000' }).waitFor();
  await shown(page, 'contact-us').getByRole('button', { name: 'Back' }).click();
  // Back ends at the sign-in, not at the form that asked for the number.
  await accounts.see('Member sign-in');
});

it('keeps what the server has announced', async () => {
  // Registered before the first notice is sent, so that it runs even if a step below fails and the
  // notices do not reach into other journeys.
  onTestFinished(() => control('no-notices'));
  const { page } = await openRaces();
  await control('notice', 'news', 'New stand opens');
  await control('notice', 'news', 'Night racing');
  await page.getByRole('button', { name: 'Menu' }).click();
  await page.getByRole('img', { name: 'Unread' }).waitFor();
  await page.locator('ion-menu').getByRole('button', { name: 'Inbox' }).click();
  const inbox = shown(page, 'inbox');
  // Sent last and listed first: the newest notice stands on top.
  await inbox.getByRole('listitem').first().getByText('Night racing').waitFor();
  // Two quick taps must open one prompt. Playwright's locators are strict, so waiting for the text
  // would fail if it stood in two.
  await inbox.getByRole('button', { name: 'New stand opens' }).dblclick();
  const notice = page.locator('page-notification-prompt');
  await notice.getByText('New stand opens').waitFor();
  await notice.getByRole('button', { name: 'Close' }).click();
  await notice.waitFor({ state: 'detached' });
  // This one comes while the inbox is open, so it has to appear in the list without leaving an
  // unread mark in the menu.
  await control('notice', 'news', 'Gates open at five');
  await inbox.getByText('Gates open at five').waitFor();
  expect(await page.getByRole('img', { name: 'Unread' }).count()).toBe(0);
  await fits(page);
});
