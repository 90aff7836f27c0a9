import { type Figure } from './figure';
import { onRaceCard } from './on-race-card';
import { openings } from './openings';

/** The big race, about which most of them write. */
const RACE = 8;
const FOLD = 'race-tips fold-head button';

/** What the tipsters pick, below the runners. */
export const picks = (): Promise<Figure[]> =>
  onRaceCard(async (page) => {
    await page
      .locator('page-race-cards main-header .race')
      .nth(RACE - 1)
      .click();
    // Not every tipster writes about every race: today some twenty do.
    await page.locator('race-tips li').nth(15).waitFor();
    return openings(page, [
      {
        name: 'picks of twenty tipsters',
        region: 'race-card-horse-article',
        tap: FOLD,
        prepare: () => page.locator(FOLD).dispatchEvent('click'),
      },
    ]);
  });
