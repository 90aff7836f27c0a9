/*
 * Times the board of a whole meeting: its opening at two sizes of the window, and new odds
 * arriving while it shows them. An opening is divided by the time the browser takes to insert the
 * same finished markup, while `newOdds` makes its own comparison. All three figures come from one
 * page in turn, so the odds are measured at the tablet's size.
 */
import { type Page } from 'playwright-core';
import { Constants } from '#app/util/constants';
import { loadPlans } from '../server/odds/race-plan';
import { median, type Figure } from './figure';
import { timeInsertion } from './horse-page';
import { newOdds } from './new-odds';
import { onRaceCard } from './on-race-card';

const ROUNDS = 12;
const RACES = 11;
const PAGE = 'page-jockey-trainer';
const TABLE = 'board-table';
/** The last of the three filters. */
const ODDS = `${PAGE} .pair:last-child button:last-child`;

/** Everybody who rides on a day of eleven races, all of them still to come. */
export const meetingBoard = (): Promise<Figure[]> =>
  onRaceCard(
    async (page, _season, server) => {
      const phone = await opening(page);
      // Stays in force for everything after it.
      await page.setViewportSize({ width: 1024, height: 768 });
      const tablet = await opening(page);
      // The odds must be on the board before `newOdds` looks for their texts.
      await page.locator(ODDS).click();
      const races = loadPlans(server.season.db);
      // The first race may start meanwhile.
      const figures = 'td:not(:nth-child(2)) .odds > span';
      const odds = await newOdds(page, server, { name: 'on the whole board', races, region: TABLE, figures });
      const figure = `board of ${RACES} races, from tap to paint / inserting the finished markup`;
      return [
        { name: `${figure}, on a phone`, value: phone, limit: 4 },
        { name: `${figure}, on a tablet`, value: tablet, limit: 4 },
        odds,
      ];
    },
    { races: RACES, fromFirstRace: true },
  );

async function opening(page: Page): Promise<number> {
  const [taps, insertions]: number[][] = [[], []];
  for (let round = 0; round < ROUNDS; round++) {
    // Leaves the board only if it is open, which it isn't in the first round; each tap then has to
    // build it anew.
    await page.evaluate((name) => document.querySelector(name) && history.back(), PAGE);
    await page.locator(PAGE).waitFor({ state: 'detached' });
    await page.waitForTimeout(500);
    // A button in a cell is the sign that the table has been filled, and not merely its frame put
    // up.
    const cells = `${PAGE} ${TABLE} td button`;
    taps!.push(await page.evaluate(timeTap, { tap: `#${Constants.APPID_MAIN_HEADER_JT}`, cells }));
    await page.waitForTimeout(700);
    insertions!.push(await page.evaluate(timeInsertion, { page: PAGE, parts: ['main-header', TABLE] }));
  }
  return median(taps!) / median(insertions!);
}

/** Runs in the page. */
async function timeTap(what: { tap: string; cells: string }): Promise<number> {
  await window.painted();
  const start = performance.now();
  document.querySelector<HTMLElement>(what.tap)!.click();
  // Paints first and looks afterwards, so the time includes at least one paint.
  do await window.painted();
  while (!document.querySelector(what.cells));
  return performance.now() - start;
}
