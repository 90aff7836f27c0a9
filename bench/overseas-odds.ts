import { type Figure } from './figure';
import { onRaceCard, openOdds } from './on-race-card';
import { openings } from './openings';

/** The last race that is over: its ratings from abroad go up to the start. */
const RACE = 4;

/** What a tap on the markets abroad costs. */
export const overseasOdds = (): Promise<Figure[]> =>
  onRaceCard(async (page) => {
    await openOdds(page);
    const top = page.locator('page-odds-hot-trend:not(.ion-page-invisible)');
    const view = (name: string) => top.getByRole('tab', { name });
    await top
      .locator('main-header .race')
      .nth(RACE - 1)
      .click();
    await top.locator(`main-header .race[aria-current]:nth-child(${RACE})`).waitFor();
    await view('海外賠率').click();
    await page.locator('ion-alert button').click();
    return openings(page, [
      {
        name: 'overseas odds with the last two minutes',
        region: 'overseas-odds',
        tap: 'odds-hot-trend-header [role=tab]:last-child',
        prepare: () => view('最新賠率').dispatchEvent('click'),
      },
    ]);
  });
