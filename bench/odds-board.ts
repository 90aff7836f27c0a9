import { type Page } from 'playwright-core';
import { type AppServer } from '../server/app-server';
import { loadPlans, type RacePlan } from '../server/odds/race-plan';
import { type Figure } from './figure';
import { newOdds } from './new-odds';
import { onRaceCard, openOdds } from './on-race-card';
import { openings } from './openings';
import { changeOfRace } from './race-card';

const BOARD = { page: 'page-odds-hot-trend', region: 'hot-trend-qqp-odds', name: 'odds-list .name' };
/** The next to run, with fourteen runners. */
const RACE = 5;
/** Grids out of sight rest, so each part is measured where it fills a phone's screen. */
const PARTS = {
  'odds to win and for a place': 'odds-list',
  'odds of pairs': 'last-odds-qqp-table [role=grid]',
  'forecast odds': 'last-odds-fct-table [role=grid]',
};

/** The odds page with all its grids open. */
export const oddsBoard = (): Promise<Figure[]> =>
  onRaceCard(async (page, _season, server) => {
    await openOdds(page);
    await page.locator('hot-trend-forecast button').click();
    await page.locator('last-odds-fct-table [role=gridcell]').first().waitFor();
    const latestOdds = {
      name: 'latest odds of all pools',
      region: BOARD.region,
      tap: 'odds-hot-trend-header [role=tab]',
      prepare: () => page.locator('odds-hot-trend-header [role=tab]').nth(2).dispatchEvent('click'),
    };
    const odds: Figure[] = [];
    const races = loadPlans(server.season.db).filter(({ raceNum }) => raceNum === RACE);
    for (const [name, part] of Object.entries(PARTS))
      odds.push(await newOddsOf(page, server, races, name, part));
    return [...odds, ...(await openings(page, [latestOdds])), await changeOfRace(page, BOARD)];
  });

/** All that a phone shows when this part is scrolled to. */
async function newOddsOf(
  page: Page,
  server: AppServer,
  races: RacePlan[],
  name: string,
  part: string,
): Promise<Figure> {
  await page
    .locator(`${BOARD.page} ${part}`)
    .first()
    .evaluate((element) => element.scrollIntoView());
  // It is told that it is in sight.
  await page.waitForTimeout(500);
  const { region } = BOARD;
  return newOdds(page, server, {
    name: `on the ${name}`,
    races,
    region,
    figures: '.value, [role=gridcell] > span',
  });
}
