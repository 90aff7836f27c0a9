import { type Figure } from './figure';
import { choose, openHorse, PICKER } from './horse-with-a-past';
import { onRaceCard } from './on-race-card';
import { openings } from './openings';

const WEEKS = 'trackwork-calendar .weeks';

/** The trackwork of a horse with more than a year of it, from the tap on its section. */
export const trackworkCalendar = (): Promise<Figure[]> =>
  onRaceCard(async (page, seasonFolder) => {
    await openHorse(page, seasonFolder);
    const [opening] = await openings(page, [
      {
        name: 'trackwork calendar',
        region: WEEKS,
        tap: '[role=menuitemradio]',
        place: 2,
        prepare: async () => {
          await choose(page, 0);
          await page.locator(PICKER).click();
        },
      },
    ]);
    return [opening!];
  });
