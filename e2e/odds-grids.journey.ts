/*
 * Looks at the grids of pairs in a race with a full field. openFullRace brings both tests to the
 * same race, where one follows the grids while their odds move and the other checks their fit.
 */
import { expect, it } from 'vitest';
import { fits } from './support/fits';
import { type OddsPage, openOddsPage } from './support/odds-page';

/** Its 14 runners fill the grids. */
const FULL_RACE = 5;

async function openFullRace(odds: OddsPage): Promise<void> {
  await odds.race(FULL_RACE).click();
  // Waits for the highest number, so that no test starts on a smaller field.
  await odds.runner(14).waitFor();
}

it('keeps the forecast odds open over a change of the view, while all grids go on moving', async () => {
  const odds = await openOddsPage({ size: 'tablet' });
  await openFullRace(odds);
  await odds.top.getByRole('button', { name: 'Show forecast odds' }).click();
  await odds.view('Overnight').click();
  // Not the forecast odds: the night has its own.
  await odds.latest.waitFor({ state: 'detached' });
  // The forecast odds have to come back without another press of their button.
  await odds.view('Latest').click();
  await odds.latest.waitFor();
  for (const pool of ['Quinella', 'Quinella Place', 'Forecast']) {
    // Out of sight they rest.
    await odds.grid(pool).evaluate((grid) => grid.scrollIntoView());
    const figures = () => odds.grid(pool).innerText();
    // Read after the scrolling, then compared until the text differs, which shows this grid to be
    // moving.
    const first = await figures();
    await expect.poll(figures).not.toBe(first);
  }
});

it('keeps every pair and its runners at every width', async () => {
  const odds = await openOddsPage();
  await openFullRace(odds);
  await odds.top.getByRole('button', { name: 'Show forecast odds' }).click();
  await fits(odds.page);
});
