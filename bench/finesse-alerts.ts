/*
 * Times the opening of the alerts section for a runner with at least sixty alerts. It first writes
 * alert kinds and alerts of its own into the server's data, reloads the page so that they arrive,
 * and then opens a horse's page, where `openings` does the timing. At the end it counts the list
 * entries, so that a nearly empty section can't pass for a fast one.
 */
import { dirname } from 'node:path';
import { askServer } from '../server/control/control-door';
import { type Figure } from './figure';
import { choose, openHorse, PICKER } from './horse-with-a-past';
import { onRaceCard } from './on-race-card';
import { openings } from './openings';

const SECTION = 'finesse-alerts';
const MANY = 60;

/** Kinds of their own, in all categories, for and against. */
const KINDS = `
  WITH RECURSIVE Kind(n) AS (SELECT 0 UNION ALL SELECT n + 1 FROM Kind WHERE n < ${MANY - 1})
  INSERT INTO AlertDefinition
  SELECT 1000 + n, n % 8, CASE WHEN n % 3 THEN 'Pro' ELSE 'Con' END, AlertMsgID, DetailMsgID
  FROM Kind JOIN AlertDefinition Known ON Known.AlertID = (SELECT AlertID FROM AlertDefinition WHERE AlertID < 1000 ORDER BY AlertID LIMIT 1 OFFSET n % 20)`;
/**
 * The negative IDs stay distinct because the added kinds, 1000 to 1059, span less than 100: alert
 * 1007 gives -1507 for runner 5 and -1607 for runner 6.
 */
const ALERTS = `
  INSERT INTO RaceHorseAlert (ID, RaceID, RaceHorseID, HorseID, AlertID, Score, Option1RawMsg, Option2RawMsg, Option3RawMsg)
  SELECT -Runner.ID * 100 - AlertID, RaceID, Runner.ID, HorseID, AlertID, 1 + AlertID % 3, '7', '3', '12'
  FROM RaceHorse Runner JOIN Race ON Race.ID = RaceID, AlertDefinition
  WHERE RaceDateTime > (SELECT DATE(MAX(RaceDateTime)) FROM Race) AND AlertID >= 1000`;

/** What speaks for and against a runner of whom much is said, from the tap on the section. */
export const finesseAlerts = (): Promise<Figure[]> =>
  onRaceCard(async (page, seasonFolder) => {
    // The order matters: the alerts are built from the kinds that the first statement adds.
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
        // Moves to another section and leaves the list open, so that the timed tap on the first
        // entry really changes the section.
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
