/*
 * Shows the comparison on the race card, then saves a changed weight in the settings dialog round
 * after round. Each save is timed until the scores in the table differ, and each is followed by an
 * insertion of the same table's finished markup; the figure is the ratio of the two medians.
 */
import { type Page } from 'playwright-core';
import { median, type Figure } from './figure';
import { onRaceCard } from './on-race-card';
import { timeInsertion } from './openings';

const ROUNDS = 20;
const TABLE = 'page-race-cards race-card-finesse-setting';
const SETTINGS = 'page-finesse-settings';

/** What the user lets count, changed in the dialog over the comparison. */
export const finesseWeights = (): Promise<Figure[]> =>
  onRaceCard(async (page) => {
    await page.locator('race-view-menu button').first().click();
    await page.getByRole('menuitemradio').nth(3).click();
    await page.locator('ion-alert button').click();
    await page.locator(`${TABLE} .highest`).first().waitFor();
    const [saves, insertions]: number[][] = [[], []];
    for (let round = 0; round < ROUNDS; round++) {
      // Even rounds choose entry 2 and odd ones entry 1, so a round never saves what the round
      // before it saved. With an equal weight the scores would stay as they are, and timeSave
      // would wait without end.
      await weighAnew(page, round % 2 ? 1 : 2);
      saves!.push(
        await page.evaluate(timeSave, { table: TABLE, save: `${SETTINGS} footer .ui-button:last-child` }),
      );
      await page.locator(SETTINGS).waitFor({ state: 'detached' });
      await page.waitForTimeout(700);
      // Timed once the dialog is gone and the page has had time to rest; the app's own table is
      // put back afterwards for the next round.
      insertions!.push(await page.evaluate(timeInsertion, TABLE));
    }
    return [
      {
        name: 'a saved setting on all runners of the race card, from tap to paint / inserting the finished markup',
        value: median(saves!) / median(insertions!),
        limit: 4,
      },
    ];
  });

/** The first of what speaks for a horse: of some runners it is true in every race. */
async function weighAnew(page: Page, weight: number): Promise<void> {
  await page.locator('page-race-cards weights-button button').first().click();
  await page.locator(`${SETTINGS} [role=tab]`).nth(2).click();
  await page.locator(`${SETTINGS} li button`).first().click();
  await page.getByRole('menuitemradio').nth(weight).click();
  await page.waitForTimeout(500);
}

/** Runs in the page: until the scores are others. */
async function timeSave(what: { table: string; save: string }): Promise<number> {
  // Joined into one text, so a new score of a single runner is enough to end the wait.
  const scores = () =>
    [...document.querySelectorAll(`${what.table} .scores`)].map(({ textContent }) => textContent).join();
  const before = scores();
  await window.painted();
  const start = performance.now();
  document.querySelector<HTMLElement>(what.save)!.click();
  do await window.painted();
  while (scores() === before);
  return performance.now() - start;
}
