import { join } from 'node:path';
import sqlite from 'node-sqlite3-wasm';
import { type Page } from 'playwright-core';
import { RACING_FILE } from '#protocol/schema/index';

export const PICKER = 'horse-details-category-tabs .chosen';

/** Who has run most of tonight's horses: dozens of races, with months of training between them. */
const MOST_RUNS = `
  SELECT RaceNum AS race, HorseNum AS runner, HorseID AS horseId FROM RaceHorse Tonight JOIN Race ON Race.ID = RaceID
  WHERE DATE(RaceDateTime) = (SELECT DATE(MAX(RaceDateTime)) FROM Race) AND Scratched = 0 AND HorseNum > 0
  ORDER BY (SELECT COUNT(*) FROM RaceHorse Past WHERE Past.HorseID = Tonight.HorseID) DESC LIMIT 1`;

/** Opens its page from the race card, and resolves with its id. */
export async function openHorse(page: Page, seasonFolder: string): Promise<number> {
  const season = new sqlite.Database(join(seasonFolder, RACING_FILE), { readOnly: true });
  const { race, runner, horseId } = season.get(MOST_RUNS) as Record<'race' | 'runner' | 'horseId', number>;
  season.close();
  const tab = page.locator('page-race-cards .race').nth(race - 1);
  await tab.click();
  // The card of the race before stays until this one has been read.
  await page.waitForTimeout(5000);
  const number = page.locator('.num', { hasText: new RegExp(`^${runner}$`) });
  const row = page.locator('page-race-cards runner-list horse').filter({ has: number });
  await row.locator('.name button').click();
  return horseId;
}

/** A section of its page, by its place in the list. */
export async function choose(page: Page, section: number): Promise<void> {
  await page.locator(PICKER).click();
  await page.getByRole('menuitemradio').nth(section).click();
}

/** Runs in the page: how long each frame takes on the way from the newest run to the oldest. */
export async function timeScrolling(list: string): Promise<number[]> {
  let scroller: Element | null = document.querySelector(list);
  while (scroller && scroller.tagName !== 'ION-CONTENT') scroller = scroller.parentElement;
  const inner = await (scroller as HTMLIonContentElement).getScrollElement();
  const frame = () => new Promise<number>((resolve) => requestAnimationFrame(resolve));
  const times: number[] = [];
  inner.scrollTop = 0;
  let last = await frame();
  for (let y = 0; y < inner.scrollHeight - inner.clientHeight && times.length < 300; y += 40) {
    inner.scrollTop = y;
    const now = await frame();
    times.push(now - last);
    last = now;
  }
  return times;
}
