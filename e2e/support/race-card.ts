import { join } from 'node:path';
import sqlite from 'node-sqlite3-wasm';
import type { Locator } from 'playwright-core';
import { inject } from 'vitest';
import { RACING_FILE } from '#protocol/schema/index';
import { seasonFolder } from '../../server/season/options';
import { RaceDay } from './race-day';

/** The rows of the race cards, in English. */
export class RaceCard extends RaceDay {
  get rows(): Locator {
    return this.top.locator('runner-list').first().locator('horse-eng');
  }

  get oddsTime(): Locator {
    return this.top.getByText(/^Odds at/);
  }

  row(name: string): Locator {
    return this.rows.filter({ has: this.top.page().locator(`h3[aria-label="${name}"]`) });
  }

  /** In the order on screen. */
  names(): Promise<string[]> {
    return this.rows.locator('h3').evaluateAll((names) => names.map((name) => name.ariaLabel!));
  }

  /** The win odds in the order on screen; scratched runners have none. */
  async winOdds(): Promise<number[]> {
    return (await this.rows.locator('.win').allInnerTexts()).map(Number);
  }

  async waitForOdds(): Promise<void> {
    await this.rows.locator('.win', { hasText: /\d/ }).first().waitFor();
  }

  async open(race: number): Promise<void> {
    const former = await this.firstRunner();
    await this.race(race).click();
    await this.rows.first().waitFor();
    while ((await this.firstRunner()) === former) await this.top.page().waitForTimeout(20);
  }

  /** Drags a row sideways. */
  async swipe(name: string, by: number): Promise<void> {
    const { mouse } = this.top.page();
    await this.row(name).scrollIntoViewIfNeeded();
    const box = (await this.row(name).boundingBox())!;
    const [x, y] = [box.x + box.width / 2, box.y + box.height / 2];
    await mouse.move(x, y);
    await mouse.down();
    await mouse.move(x + by / 2, y);
    await mouse.move(x + by, y);
    await mouse.up();
  }

  async orderBy(order: string): Promise<void> {
    await this.top.locator('.orderButton').click();
    await this.top.page().getByRole('menuitemradio', { name: order }).click();
  }
}

/** The numbers of the sample races that are over, and of the next one to run. */
export function racesOfToday(): { over: number[]; next: number } {
  const now = new Date(Date.now() + 8 * 3_600_000).toISOString().slice(0, 19).replace('T', ' ');
  const db = new sqlite.Database(join(seasonFolder(inject('dataDir')), RACING_FILE), { readOnly: true });
  const races = db.all(
    'SELECT RaceNum, RaceDateTime FROM Race WHERE date(RaceDateTime) = date(?) ORDER BY 1',
    [now],
  );
  const over = db.all(
    'SELECT RaceNum FROM Race JOIN RaceHorse ON RaceID = Race.ID WHERE FinishPlace = 1 AND date(RaceDateTime) = date(?)',
    [now],
  );
  db.close();
  const next = races.find((race) => String(race['RaceDateTime']) > now);
  return { over: over.map((race) => Number(race['RaceNum'])), next: Number(next?.['RaceNum']) };
}
