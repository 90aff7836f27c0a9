import { dirname } from 'node:path';
import { askServer } from '../server/control/control-door';
import { type Figure } from './figure';
import { choose, openHorse, PICKER } from './horse-with-a-past';
import { onRaceCard } from './on-race-card';
import { openings } from './openings';

const SECTION = 'finesse-alerts';
const MANY = 60;

/** Three times as many kinds of alerts as there are, and all of the new ones said of everybody who runs tonight. */
const KINDS = `
  INSERT OR IGNORE INTO AlertDefinition
  SELECT AlertID + 1000 * Copy, AlertGroup, AlertType, AlertMsgID, DetailMsgID
  FROM AlertDefinition, (SELECT 1 AS Copy UNION SELECT 2 UNION SELECT 3)
  WHERE AlertID < 1000 AND AlertType <> 'Neutral' ORDER BY AlertID LIMIT ${MANY}`;
const ALERTS = `
  INSERT OR IGNORE INTO RaceHorseAlert
    (ID, RaceID, RaceHorseID, HorseID, AlertID, Score, Option1RawMsg, Option2RawMsg, Option3RawMsg)
  SELECT Runner.ID * 10000 + AlertID, RaceID, Runner.ID, HorseID, AlertID, 1 + AlertID % 3, '7', '3', '12'
  FROM AlertDefinition, RaceHorse Runner JOIN Race ON Race.ID = RaceID
  WHERE RaceDateTime > (SELECT DATE(MAX(RaceDateTime)) FROM Race) AND AlertID > 1000`;

/** What speaks for and against a runner of whom much is said, from the tap on the section. */
export const finesseAlerts = (): Promise<Figure[]> =>
  onRaceCard(async (page, seasonFolder) => {
    for (const statement of [KINDS, ALERTS]) await askServer(dirname(seasonFolder), 'log', statement);
    // The change log comes with the start.
    await page.reload();
    await page.locator('runner-list .win', { hasText: /\d/ }).first().waitFor({ timeout: 120_000 });
    await page.waitForTimeout(10_000);
    await openHorse(page, seasonFolder);
    const figures = await openings(page, [
      {
        name: `section of a runner with ${MANY} alerts`,
        region: SECTION,
        tap: '[role=menuitemradio]',
        place: 0,
        prepare: async () => {
          await choose(page, 4);
          await page.locator(PICKER).click();
        },
      },
    ]);
    const shown = await page.locator(`${SECTION} .sides li`).count();
    if (shown < MANY) throw new Error(`Only ${shown} alerts are there`);
    return figures;
  });
