import { type Page } from 'playwright-core';
import { type Figure } from './figure';
import { oddsUpdate, onRaceCard } from './on-race-card';
import { type Opening, openings } from './openings';

/** By their places in the menu. */
const VIEWS = [
  { name: 'boxes', place: 2, region: 'runner-boxes' },
  { name: 'comparison', place: 3, region: 'race-comparison' },
  { name: 'rows', place: 0, region: 'runner-list' },
];
const FOLD = 'race-statistics h2 button';

/** The other ways to look at the runners, and the section that folds. */
export const views = (): Promise<Figure[]> =>
  onRaceCard(async (page) => {
    // The first time, the app has a word about tablets.
    await chooseView(page, 1);
    await page.locator('ion-alert button').click();
    const press = (selector: string) => page.locator(selector).first().dispatchEvent('click');
    const ways: Opening[] = VIEWS.map((view) => ({
      ...view,
      // Reserves have a list of their own, which a change of views may leave open.
      region: `page-race-cards ${view.region}:not(below-the-runners *)`,
      tap: '[role=menuitemradio]',
      prepare: () => press('race-view-menu button'),
    }));
    const statistics = {
      name: 'statistics',
      region: 'stat-race-card',
      tap: FOLD,
      prepare: () => press(FOLD),
    };
    const figures = await openings(page, [...ways, statistics]);
    for (const { name, place } of VIEWS.slice(0, 2)) {
      await chooseView(page, place);
      figures.push(await oddsUpdate(page, name));
    }
    return figures;
  });

async function chooseView(page: Page, place: number): Promise<void> {
  await page.locator('race-view-menu button').first().click();
  await page.getByRole('menuitemradio').nth(place).click();
}
