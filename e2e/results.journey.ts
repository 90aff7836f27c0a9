/*
 * Follows results from the moment they are announced to the page that shows them in full. Places,
 * dividends and photos are released through the season and the control while a race card is open,
 * so the page has to change without being asked. The other journeys compare races that differ in
 * what they have: changes, sections, one photo, several or none. The last one holds the scroll
 * position steady while a result comes in behind another page.
 */
import { expect, it } from 'vitest';
import { control } from './support/control';
import { OddsPage } from './support/odds-page';
import { openRaceCard } from './support/open-race-card';
import { pageTime } from './support/page-time';
import { season } from './support/server';
import { connected } from './support/sign-in';

it('brings places, dividends and times of a race that is open, as they are announced', async () => {
  const { page, card } = await openRaceCard();
  await connected(page, () => page.reload());
  await card.waitForOdds();
  await expect.poll(() => card.shown()).toBe(4);
  const paid = card.top.locator('dividend');
  expect(await card.medals.count()).toBe(0);

  // Places come alone at first. The dividends follow only with the control below, so the page can
  // be seen in between, with four medals and a line saying that nothing is paid yet.
  season.publishNow("Kind = 'result' AND RaceNum = ?", 4);
  await expect.poll(() => card.medals.count()).toBe(4);
  await expect.poll(() => card.rows.locator('.result').allInnerTexts()).toContain('5');
  await paid.getByText('Dividends are not out yet').waitFor();
  await control('result', '4');
  await paid.getByRole('row', { name: /^Win \d+ \$/ }).waitFor();
  await paid.getByText('3rd Double').waitFor();

  // For those who want to see the replay first.
  await card.top.getByRole('button', { name: 'Hide the result' }).click();
  await paid.waitFor({ state: 'detached' });
  expect(await card.medals.count()).toBe(0);
  await page.reload();
  // The next race that is still to be run.
  await expect.poll(() => card.shown()).toBe(5);
  // After the reload the card opens at race 5, so one has to go back to race 4 to see that hiding
  // the result outlasted the restart.
  await card.open(4);
  await card.top.getByRole('button', { name: 'Show the result' }).waitFor();
  expect(await card.medals.count()).toBe(0);
});

it('shows what a race paid, a place for each section that a race can have, and changes as they were written', async () => {
  const { page, card } = await openRaceCard();
  await card.open(2);
  await card.top.getByText('1st Double').waitFor();
  expect(await card.top.getByText('Race changes').count()).toBe(0);
  await card.open(3);
  await card.top.getByText('No. 6 replaced by reserve').waitFor();
  await card.open(1);
  await card.top.getByRole('button', { name: 'Full result' }).click();
  await page.locator('page-race-history-n-dividend').getByText('Running time').first().waitFor();
  await page.goBack();
  await card.top.getByRole('row', { name: /^Quinella \d+,\d+ \$/ }).waitFor();
  // Race 3 was open just before and has a change to show. Its notice must not stay behind on a
  // race without any.
  expect(await card.top.getByText('Race changes').count()).toBe(0);
  const times = await card.top.locator('dividend ol').first().locator('li').allInnerTexts();
  const time = expect.stringMatching(/^[\d.]+$/);
  // There are six places for section times. This race fills three, with figures such as 24.35, and
  // the others stay blank instead of being left out.
  expect(times).toEqual([time, time, time, '', '', '']);
});

it('offers the finish photos of a race that has several, opens a single one, and has no button without', async () => {
  const { page, card } = await openRaceCard();
  const photos = card.top.getByRole('button', { name: 'Photo finish' });
  await card.open(2);
  await photos.click();
  const list = page.getByRole('dialog', { name: 'Photo finish' });
  await list.getByRole('button').last().waitFor();
  // With photos of two places, the button leads to a list first. For race 1 further down, the same
  // button goes straight to the question, with no list between.
  await expect.poll(() => list.getByRole('button').allInnerTexts()).toEqual(['PLACE 1', 'PLACE 3']);
  await list.getByRole('button').last().click();
  await card.alert.getByRole('button', { name: 'Agree' }).click();
  await page.locator('app-media-player img').waitFor();
  await page.getByRole('button', { name: 'Close', exact: true }).click();
  await page.locator('app-media-player').waitFor({ state: 'detached' });
  await page.keyboard.press('Escape');
  await list.waitFor({ state: 'detached' });

  await card.open(1);
  await photos.click();
  await card.alert.getByRole('button', { name: 'Cancel' }).click();
  await card.alert.waitFor({ state: 'detached' });
  expect(await page.locator('app-media-player').count()).toBe(0);

  await control('result', '5');
  await card.open(5);
  // The button for running positions shows that the result has arrived. Only then does the absence
  // of a photo button say something about the race.
  await card.top.getByRole('button', { name: 'Running positions' }).waitFor();
  expect(await photos.count()).toBe(0);
});

it('leaves each row where it was left, though its race has ended while one looked at the odds', async () => {
  const { page, card } = await openRaceCard();
  await connected(page, () => page.reload());
  await card.open(6);
  const row = card.rows.nth(6);
  // The wheel turns what is under the mouse, hence the hover. The header leaves the screen on the
  // way down and is back at 0 after 200 pixels up. The row is measured only then, so that the
  // header's own movement does not count.
  await row.hover();
  await page.mouse.wheel(0, 500);
  const header = card.top.locator('ion-header');
  await expect.poll(async () => (await header.boundingBox())!.y).toBeLessThan(0);
  // Back into sight.
  await page.mouse.wheel(0, -200);
  await expect.poll(async () => (await header.boundingBox())!.y).toBe(0);
  const { y } = (await row.boundingBox())!;

  const odds = new OddsPage(page);
  await odds.open();
  await control('result', '6');
  await odds.top.getByRole('button', { name: 'Race 6, finished' }).waitFor();
  await odds.back();
  // Medals and photo button are waited for, so that the comparison is made with the new content in
  // place. Measured earlier, the row would not have had a reason to move.
  await card.medals.first().waitFor();
  await card.top.getByRole('button', { name: 'Photo finish' }).first().waitFor();
  // Until then, the page is held as long as it was.
  await pageTime(page, 1000);
  expect((await row.boundingBox())!.y).toBe(y);
});
