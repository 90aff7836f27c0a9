/*
 * Takes one member through a whole afternoon in a single page: odds, a marked runner, notes, tips,
 * statistics, a result, the settings, a spell offline and a reload. Later steps rest on earlier
 * ones: the mark in race 4 and the text size are looked for again after the reload, and the saved
 * note is opened again for a memo.
 */
import { expect, it } from 'vitest';
import { control } from './support/control';
import { openDevice } from './support/device';
import { swipe } from './support/marked-runner';
import { NotesEditor } from './support/notes-editor';
import { RaceCard } from './support/race-card';
import { atTheRaces, signIn } from './support/sign-in';
import { StatisticsPage } from './support/statistics-page';
import { TipstersPage } from './support/tipsters-page';

/** What the browser itself notes of a request that finds no network. */
const NO_NETWORK = /net::ERR_INTERNET_DISCONNECTED/;

it('an afternoon at the races, from the sign-in to the notes of the evening', async () => {
  const { page, context } = await openDevice({ language: 'EN', expectedErrors: [NO_NETWORK] });
  const [card, notes] = [new RaceCard(page), new NotesEditor(page)];
  // Pages that were left can stay in the document, so the button is sought in the headers of pages
  // that are not hidden.
  const backToCards = async () => {
    await page
      .locator('.ion-page:not(.ion-page-hidden) > ion-header header-section-buttons')
      .getByRole('button', { name: 'Cards' })
      .last()
      .click();
    await card.top.waitFor();
  };

  await signIn(page);
  await card.waitForOdds();
  await expect.poll(() => card.shown()).toBe(4);
  // Joined into one string, so that a change at any one runner counts.
  const odds = async () => (await card.winOdds()).join();
  const first = await odds();
  await expect.poll(odds).not.toBe(first);
  // The locator is resolved anew at each use, so after the reload it finds the mark again once
  // race 4 is open.
  const mark = card.rows.nth(1).locator('.favourite-yellow');
  await swipe(card.rows.nth(1), 70);
  await mark.waitFor();

  await notes.openRecords();
  await notes.open(1);
  await notes.choice('Better than the result').click();
  await notes.save();
  await notes.markOf(1, 'Yellow').waitFor();
  await backToCards();

  const tips = new TipstersPage(page);
  await tips.open();
  expect(await tips.author.innerText()).not.toBe('');
  await backToCards();
  const statistics = new StatisticsPage(page);
  await statistics.open();
  await statistics.table('Draws').getByRole('table').waitFor();
  await backToCards();

  // The medals are looked for on race 4, and the card may show another race by now.
  if ((await card.shown()) !== 4) await card.open(4);
  await control('result', '4');
  await expect.poll(() => card.medals.count()).toBe(4);
  await card.top.getByRole('row', { name: /^Win \d+ \$/ }).waitFor();
  await card.open(5);
  await card.waitForOdds();

  await page.getByRole('button', { name: 'Menu' }).first().click();
  await page.getByRole('button', { name: 'Settings' }).click();
  await page.getByRole('button', { name: 'Large' }).click();
  const textSize = () => page.evaluate(() => document.documentElement.style.fontSize);
  await expect.poll(textSize).toBe('115%');
  await page.getByRole('button', { name: 'Back' }).click();

  await context.setOffline(true);
  await card.top.locator('.old').waitFor();
  // Race 6 was not opened before, so it has to open from what the device already holds.
  await card.open(6);
  await context.setOffline(false);
  await card.top.locator('.old').waitFor({ state: 'detached' });

  await page.reload();
  await atTheRaces(page);
  await expect.poll(() => textSize()).toBe('115%');
  await card.open(4);
  await mark.waitFor();

  await notes.openRecords();
  await notes.open(1);
  await notes.memo('Record a memo').click();
  // Recording up to two seconds leaves enough for the playback to reach 00:01.
  await notes.heard('00:02');
  await notes.memo('Stop recording').click();
  await notes.save();
  await notes.open(1);
  await notes.memo('Play memo').click();
  await notes.heard('00:01');
});
