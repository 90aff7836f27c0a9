/*
 * Lets two pieces of news arrive while a horse's page is open, a reserve for number 10 in race 8
 * and a void race 4, and then visits the odds and the board to see both there too. Two runners are
 * marked beforehand, one of whom is replaced, to show that a mark stays with the horse and does
 * not pass to its number.
 */
import { expect, it } from 'vitest';
import { control } from './support/control';
import { HorsePage } from './support/horse-page';
import { swipe } from './support/marked-runner';
import { OddsPage } from './support/odds-page';
import { CUT_OFF, openRaceCard } from './support/open-race-card';
import { season } from './support/server';

/**
 * DATE cuts the time off the latest start, so that every race of that last day counts as later and
 * race 4 of it is found.
 */
const NEXT_RACE =
  'SELECT ID FROM Race WHERE RaceNum = 4 AND RaceDateTime > DATE((SELECT MAX(RaceDateTime) FROM Race))';

it('knows the reserve and the void race on every page, though they came while a horse was looked at', async () => {
  const { page, card } = await openRaceCard({ size: 'tablet', expectedErrors: [CUT_OFF] });
  await card.open(8);
  for (const row of [8, 9]) await swipe(card.rows.nth(row), 100);
  await expect.poll(() => card.rows.locator('.favourite-yellow').count()).toBe(2);
  // Index 9 is number 10, the runner who is about to be replaced and whose page is opened next.
  const former = (await card.names())[9]!;
  await control('move', '8', '10', '40', '21');
  await card.rows.nth(9).getByRole('heading').getByRole('button').click();
  const horse = new HorsePage(page);
  const sectionOf = (top: typeof horse.top, name: string) =>
    top.locator('header-section-buttons').getByRole('button', { name }).click();
  await horse.top.getByRole('button', { name: 'Race 4, next to start' }).waitFor();

  const tips = horse.top.getByRole('button', { name: /^Picked by [1-9]/ });
  await tips.waitFor();

  await control('log', `UPDATE Race SET Censored = 1 WHERE ID = (${NEXT_RACE})`);
  season.publishNow("RaceNum = ? AND Kind = 'replaced'", 8);
  await horse.head.getByText('Scratched').waitFor();
  // The tips were there before the news and have to remain after it.
  await tips.waitFor();
  await horse.top.getByRole('button', { name: 'Race 4, finished' }).waitFor();
  await horse.top.getByRole('button', { name: 'Race 5, next to start' }).waitFor();

  await sectionOf(horse.top, 'Odds');
  const odds = new OddsPage(page);
  const nameOf = (number: number) => odds.runner(number).locator('.name').innerText();
  // The name has to change before it is read as that of the reserve; read too soon it would still
  // be `former`.
  await expect.poll(() => nameOf(10)).not.toBe(former);
  const [reserve, other] = [await nameOf(10), await nameOf(9)];
  const marked = odds.top.locator('odds-list .favourite-yellow .name');
  // Only number 9 is still yellow: the reserve does not inherit the mark of the horse it replaced.
  await expect.poll(() => marked.allInnerTexts()).toEqual([other]);
  await odds.view('Sharp moves').click();
  const movers = odds.top.locator('sharp-moves .runner');
  await movers.first().waitFor();
  // Nor may number 10 be listed among the sharp moves.
  expect((await movers.allInnerTexts()).filter((runner) => runner.startsWith('10 '))).toEqual([]);
  await odds.view('Latest').click();
  const more = odds.top.getByRole('button', { name: 'Shortening odds' });
  await more.waitFor();
  await odds.race(4).click();
  await more.waitFor({ state: 'detached' });
  await odds.top.getByText('Race void').waitFor();

  await sectionOf(odds.top, 'J/T');
  const board = page.locator('board-table');
  await board.locator('th[aria-current]', { hasText: 'R5' }).waitFor();
  await board.getByText(reserve).first().waitFor();
  // The board shows the reserve and keeps the replaced horse too, set apart as scratched.
  await board.locator('.scratched').getByText(former).waitFor();
});
