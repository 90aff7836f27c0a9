/*
 * Moves between tonight, past race days and the next card, and checks that the odds of one day
 * never show up on another. The helpers form a path: openPastRace goes from the card to a horse's
 * form and on to a full result, and openOdds goes from that result by another runner to the odds
 * of that day. hasNone then goes through the views and expects each to say that there are none.
 */
import { expect, it } from 'vitest';
import { control } from './support/control';
import { HorsePage } from './support/horse-page';
import { OddsPage } from './support/odds-page';
import { CUT_OFF, openRaceCard } from './support/open-race-card';
import { pageTime } from './support/page-time';
import { runnerBy, runnersOf } from './support/race-card';

/** By far the most runs, and still to run tonight. */
const EXPERIENCED = `RaceNum > 4 DESC, (SELECT COUNT(*) FROM RaceHorse Past JOIN Race Old ON Old.ID = Past.RaceID
  WHERE Past.HorseID = Tonight.HorseID AND Past.HorseNum > 0 AND Old.RaceDateTime < Race.RaceDateTime) DESC`;

it('gives no race the odds of another day, and keeps those of its own night', async () => {
  const { page, card } = await openRaceCard({ size: 'tablet', expectedErrors: [CUT_OFF] });
  const [horse, odds] = [new HorsePage(page), new OddsPage(page)];
  const result = page.locator('page-race-history-n-dividend');
  const openPastRace = async (runner: number) => {
    // Runners count from 1 and nth from 0, so runner 1 is row 0.
    await card.rows
      .nth(runner - 1)
      .getByRole('heading')
      .getByRole('button')
      .click();
    await horse.section('Form').click();
    await horse.top.locator('horse-form-records-race-eng .record').first().click();
    await page.getByRole('button', { name: 'Full result' }).click();
    await result.locator('runner-name').first().waitFor();
  };
  /** From the result of its race, by one of its runners. */
  const openOdds = async () => {
    const other = result.locator('runner-name button').last();
    // Cuts off the number in front, so "12 Some Name" becomes "Some Name". Waiting for that name
    // makes sure that the page is now about this runner.
    const name = (await other.innerText()).replace(/^\d+ /, '');
    await other.click();
    await horse.head.getByText(name).first().waitFor();
    await horse.top.getByRole('button', { name: 'Odds', exact: true }).click();
    await odds.top.getByRole('button', { name: /^Race 1,/ }).waitFor();
  };
  const hasNone = async (...views: string[]) => {
    for (const view of views) {
      await odds.view(view).click();
      await odds.top.locator('ion-content').getByText('No odds for this race').waitFor();
    }
  };

  // EXPERIENCED is a sort order. A comparison in SQLite gives 1 or 0, so races from the fifth on
  // come first, and among them the horse with the most earlier runs.
  const { race, runner } = runnerBy(EXPERIENCED);
  await card.open(race);
  await openPastRace(runner);
  await openOdds();
  await hasNone('Latest', 'Overnight', 'Sharp moves', 'Overseas');
  expect(await odds.age.count()).toBe(0);

  // The next card is out before the last race: the odds of tonight go on.
  await control('race-card');
  await page.goto('/');
  await card.rows.first().waitFor();
  // The names on the right are read once. The poll ends when the card no longer shows tonight's
  // runners for that race.
  await expect.poll(() => card.names()).not.toEqual(runnersOf(await card.shown()));
  await card.open(4);
  // Leaves time for wrong odds to turn up. The filter then drops empty entries, so an empty list
  // means that no runner has any.
  await pageTime(page, 6000);
  expect((await card.winOdds()).filter(Boolean)).toEqual([]);
  await expect.poll(() => card.top.locator('race-steps .time').innerText()).toBe('');

  await openPastRace(1);
  const later = result.getByRole('button', { name: 'Next day' });
  // At the last day the button no longer answers: a click by Playwright would wait for that.
  while (await later.isEnabled()) await later.evaluate((button: HTMLButtonElement) => button.click());
  await result.getByRole('tab', { name: /^1 / }).click();
  await result.getByText(runnersOf(1)[0]!).first().waitFor();
  await openOdds();
  // Overnight is not in this list, because that view keeps the odds of its own night. The steps
  // below open one of its figures and find the right runner named in it.
  await hasNone('Latest', 'Sharp moves', 'Overseas');
  await odds.view('Overnight').click();
  const rows = odds.top.locator('time-grid .row');
  const first = rows.filter({ hasText: runnersOf(1)[0]! });
  await first.locator('.cell', { hasText: /\d/ }).first().click();
  await odds.popover.getByText(runnersOf(1)[0]!).waitFor();
});
