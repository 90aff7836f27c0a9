/*
 * Measures how long the comparison of relatives takes to open from an ancestor in a horse's family
 * tree. The way to the tree is taken once, and openings does the timing.
 */
import { type Figure } from './figure';
import { onRaceCard } from './on-race-card';
import { openings } from './openings';

const RELATIVES = 'page-horse-pedigree-popover';
const SHOWN = `${RELATIVES}:not(.ion-page-invisible)`;

/** A horse among its relatives, from its family tree. */
export const relatives = (): Promise<Figure[]> =>
  onRaceCard(async (page) => {
    await page.locator('runner-list .name button').nth(1).click();
    await page.locator('horse-details-category-tabs .chosen').click();
    await page.locator('[role=menuitemradio]').nth(4).click();
    await page.locator('pedigree .ancestor').first().waitFor();
    return openings(page, [
      {
        name: 'comparison of relatives',
        region: `${SHOWN} horse-pedigree-table`,
        whole: SHOWN,
        tap: 'pedigree .ancestor',
        prepare: async () => {
          // Before the first opening there is nothing to leave, and going back then would leave
          // the tree itself.
          await page.evaluate((name) => document.querySelector(name) && history.back(), RELATIVES);
          await page.locator(RELATIVES).waitFor({ state: 'detached' });
        },
      },
    ]);
  });
