/*
 * Signs in, opens the horse with the most trackwork and follows its calendar into the past.
 * Requests for older trackwork are aborted from the start, so that scrolling back ends in an
 * alert. Once they are let through, loading again must reach the end of the record. On the way,
 * one day's detail is opened and its film declined.
 */
import type { Locator } from 'playwright-core';
import { expect, it } from 'vitest';
import { DOWNLOADS } from '#protocol/downloads';
import { openDevice } from './support/device';
import { fits } from './support/fits';
import { HorsePage } from './support/horse-page';
import { CUT_OFF } from './support/open-race-card';
import { RaceCard, runnerBy } from './support/race-card';
import { signIn } from './support/sign-in';

/** Whose work of more than a year is on record. */
const MOST_WORK = '(SELECT COUNT(*) FROM Trackwork w WHERE w.HorseID = Tonight.HorseID) DESC';

class TrackworkCalendar extends HorsePage {
  get calendar(): Locator {
    return this.top.locator('trackwork-calendar');
  }

  /** A day of this calendar, by what is in it. */
  day(has: string): Locator {
    // The given text joins the class without a space: '[aria-current=date]' becomes
    // '.day[aria-current=date]', a condition on the day itself.
    return this.calendar.locator(`.day${has}`).first();
  }
}

it('leads week by week into the past, from a day to all that was done on it, and to the older trackwork', async () => {
  const { page, context } = await openDevice({ language: 'EN', expectedErrors: [CUT_OFF] });
  const olderTrackwork = `**${DOWNLOADS.trackworkInfo}*`;
  await context.route(olderTrackwork, (route) => route.abort());
  await signIn(page);
  const card = new RaceCard(page);
  const { race, runner } = runnerBy(MOST_WORK);
  if ((await card.shown()) !== race) await card.open(race);
  // The runner counts from 1 and nth from 0.
  const name = card.rows
    .nth(runner - 1)
    .getByRole('heading')
    .getByRole('button');
  await name.click();
  const horse = new TrackworkCalendar(page);
  await horse.top.locator('horse-details-category-tabs button').click();
  await page.getByRole('menuitemradio', { name: /^Trackwork/ }).click();

  const today = horse.day('[aria-current=date]');
  // Its race is over.
  await expect.poll(() => today.innerText()).toMatch(/^Today\s+14\/1\s+R3\s+\d+\s/);
  await fits(page);
  await page.setViewportSize({ width: 390, height: 844 });

  await horse
    .day(':has(.film):has(.Gallop)')
    .getByRole('button', { name: /whole day/ })
    .click();
  const detail = page.locator('page-trackwork-detail');
  // Matches times with their total in brackets, such as "25.1 24.3 (49.4)".
  await detail.getByText(/^\d\d\.\d( \d\d\.\d)* \(\d\d\.\d\)$/).waitFor();
  await detail.getByRole('button', { name: 'Replay' }).click();
  // Declining must leave no video behind.
  await horse.alert.getByRole('button', { name: 'Cancel' }).click();
  expect(await page.locator('video').count()).toBe(0);
  await horse.alert.waitFor({ state: 'detached' });
  await horse.back();
  await detail.waitFor({ state: 'detached' });

  // A handle keeps the list alive in the page, where the observer goes on adding to it; jsonValue
  // reads it as it stands at that moment.
  const years = await horse.calendar.locator('.year').evaluateHandle((year) => {
    const seen = [year.textContent];
    new MutationObserver(() => seen.push(year.textContent)).observe(year, {
      subtree: true,
      characterData: true,
    });
    return seen;
  });
  const failure = horse.calendar.getByRole('alert');
  // Each round brings the last week into sight and gives the page a frame to add older ones. The
  // alert ends the loop.
  while (!(await failure.isVisible())) {
    await horse.calendar.locator('trackwork-week').last().scrollIntoViewIfNeeded();
    await page.evaluate(() => new Promise(requestAnimationFrame));
  }
  // The whole list is compared, so a year that flickered back would show as an extra entry.
  await expect.poll(() => years.jsonValue()).toEqual(['2026', '2025', '2024']);

  // Takes the same pattern as the route above, which is how the two are matched.
  await context.unroute(olderTrackwork);
  await failure.getByRole('button', { name: 'Load again' }).click();
  await horse.calendar.getByText('That is all on record').waitFor();
});
