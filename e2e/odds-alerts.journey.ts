/*
 * Has the server announce sharp moves and watches how the app tells of them: by a mark on the
 * button, in a list, and by a sound. A single announcement may go unheard, so the moves are
 * repeated in loops until their effect shows, and only the test's time limit ends a loop that gets
 * none. The second test also follows the way from a horse's page to the odds of its race and back.
 */
import { expect, it } from 'vitest';
import { control } from './support/control';
import { HorsePage } from './support/horse-page';
import { OddsPage } from './support/odds-page';
import { fits } from './support/fits';
import { openRaceCard } from './support/open-race-card';
import { pageTime } from './support/page-time';

it('tells at once of a sharp move, lists it without moving a row, and stays closed once closed', async () => {
  const { page, card } = await openRaceCard();
  const button = page.getByRole('button', { name: 'Sharp moves' });
  const list = page.getByRole('region', { name: 'Sharp moves' });
  // Position and size of the first runner's frame. Equal values with the list open mean that the
  // list pushes nothing aside.
  const place = () => page.locator('horse-frame').first().boundingBox();
  const before = await place();
  const race = await card.shown();

  // The server says it once, and a page that is just taking all its odds anew does not hear it.
  const move = async (...figures: string[]) => {
    // The figures are the runner, the odds before and the odds after: 6, 4.7 and 2.1 are listed as
    // "4.7→2.1".
    await control('move', `${race}`, ...figures);
    await pageTime(page, 2000);
  };
  const isNew = page.locator('latest-sharp-moves-button .new');
  while (!(await isNew.count())) await move('6', '4.7', '2.1');
  await button.click();
  await list.getByText(/\d+:\d\d\s*6 .*4\.7→2\.1/).waitFor();
  expect(await place()).toEqual(before);
  const second = list.locator('.new').getByText('13→7.5');
  while (!(await second.count())) await move('7', '13', '7.5');
  await fits(page);

  await button.click();
  await list.waitFor({ state: 'detached' });
  await card.open(race + 1);
  // Once the button can be used in the next race, a list that opened by itself would have had its
  // chance.
  await button.and(page.locator(':enabled')).waitFor();
  expect(await list.count()).toBe(0);
});

it("rings for the race on the odds page and on a horse's page, from where its odds lead to those of the race", async () => {
  const { page, card } = await openRaceCard();
  const race = await card.shown();
  // Replaces play in this document, so that a sound leaves its address in a list instead of being
  // heard. The list is lost when a document loads, so the steps that follow must stay within the
  // app. The promise is resolved because callers of the real play get one too.
  await page.evaluate(() => {
    const rings: string[] = [];
    Object.assign(window, { rings });
    HTMLMediaElement.prototype.play = function () {
      rings.push(this.src);
      return Promise.resolve();
    };
  });
  const rings = () => page.evaluate(() => (window as unknown as { rings: string[] }).rings.length);
  const moveUntilItRings = async (runner: string) => {
    // The count is taken once before the loop, so only a new ring ends it, not one from the part
    // before.
    for (const before = await rings(); (await rings()) === before;) {
      await control('move', `${race}`, runner, '4.7', '2.1');
      await pageTime(page, 2000);
    }
  };

  const odds = new OddsPage(page);
  await odds.open();
  await moveUntilItRings('6');
  await odds.back();
  await card.rows.nth(2).getByRole('heading').getByRole('button').click();
  const horse = new HorsePage(page);
  await horse.head.waitFor();
  await moveUntilItRings('7');
  await horse.top.getByRole('button', { name: 'Sharp moves' }).click();
  await horse.top.getByRole('region', { name: 'Sharp moves' }).getByText('4.7→2.1').first().waitFor();

  await horse.head.getByRole('button', { name: 'Odds' }).click();
  await odds.runner(1).waitFor();
  await expect.poll(() => odds.raceNum()).toBe(race);
  await odds.back();
  await horse.head.waitFor();
});
