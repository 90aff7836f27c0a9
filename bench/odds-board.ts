import { type Page } from 'playwright-core';
import { type Figure } from './figure';
import { timeNewOdds } from './new-odds';
import { FRAME, onRaceCard, openOdds, SLOWER } from './on-race-card';
import { openings } from './openings';
import { changeOfRace } from './race-card';

const BOARD = { page: 'page-odds-hot-trend', region: 'hot-trend-qqp-odds', name: 'odds-list .name' };
/** The next to run, with fourteen runners. */
const RACE = 5;
/** Grids out of sight rest, so each part is measured where it fills a phone's screen. */
const PARTS = {
  'win and place odds': 'odds-list',
  'odds of pairs': 'last-odds-qqp-table',
  'forecast odds': 'last-odds-fct-table',
};

/** The odds page with all its grids open. */
export const oddsBoard = (): Promise<Figure[]> =>
  onRaceCard(async (page) => {
    await openOdds(page);
    await page.locator('hot-trend-forecast button').click();
    await page.locator('last-odds-fct-table [role=gridcell]').first().waitFor();
    const latestOdds = {
      name: 'latest odds of all pools',
      region: BOARD.region,
      tap: 'odds-hot-trend-header [role=tab]',
      prepare: () => page.locator('odds-hot-trend-header [role=tab]').nth(2).dispatchEvent('click'),
    };
    const frames: Figure[] = [];
    for (const [name, part] of Object.entries(PARTS)) frames.push(await wholeFrame(page, name, part));
    return [...frames, ...(await openings(page, [latestOdds])), await changeOfRace(page, BOARD)];
  });

/** A live frame in which everything differs from the one before. */
async function wholeFrame(page: Page, name: string, part: string): Promise<Figure> {
  const region = `${BOARD.page} ${part}`;
  await page
    .locator(region)
    .first()
    .evaluate((element) => element.scrollIntoView());
  // It is told that it is in sight.
  await page.waitForTimeout(500);
  const figures = '.value, [role=gridcell] > span';
  const time = await timeNewOdds(page, { races: [RACE], region, figures, isFromSocket: true });
  return {
    name: `live frame with all new odds, ${name} on screen, from socket to paint / one frame, on a processor ${SLOWER} times slower`,
    value: time / FRAME,
    limit: 1,
  };
}
