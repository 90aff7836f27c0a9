import { join } from 'node:path';
import sqlite from 'node-sqlite3-wasm';
import type { Locator } from 'playwright-core';
import { expect } from 'vitest';
import { RACING_FILE } from '#protocol/schema/index';
import { wallTime } from '../../server/season/clock';
import { seasonFolder } from '../../server/season/options';
import { RaceDay } from './race-day';
import { dataDir, now } from './server';

/** The rows of the race cards, in English. */
export class RaceCard extends RaceDay {
  get rows(): Locator {
    return this.top.locator('runner-list').first().locator('horse-eng');
  }

  get oddsTime(): Locator {
    // Before it stands what holds its room.
    return this.top.getByText(/^Odds at/).last();
  }

  get medals(): Locator {
    return this.rows.getByRole('button', { name: /^[1-4] Mark/ });
  }

  /** The time of the odds on screen, "hh:mm:ss". */
  async oddsAt(): Promise<string> {
    return (await this.oddsTime.innerText()).slice(-'hh:mm:ss'.length);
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
    await expect.poll(() => this.firstRunner()).not.toBe(former);
  }

  async orderBy(order: string): Promise<void> {
    await this.top.locator('.orderButton').click();
    await this.top.page().getByRole('menuitemradio', { name: order }).click();
  }
}

/** The numbers of the sample races that are over, and of the next one to run. */
export function racesOfToday(): { over: number[]; next: number } {
  const time = hongKongTime();
  const races = fromSeason(
    'SELECT RaceNum, RaceDateTime FROM Race WHERE date(RaceDateTime) = date(?) ORDER BY 1',
    time,
  );
  const over = fromSeason(
    `SELECT RaceNum FROM Race JOIN RaceHorse ON RaceID = Race.ID
     WHERE FinishPlace = 1 AND date(RaceDateTime) = date(?)`,
    time,
  );
  const next = races.find((race) => String(race['RaceDateTime']) > time);
  return { over: over.map((race) => Number(race['RaceNum'])), next: Number(next?.['RaceNum']) };
}

/** The English names of a sample race's runners, by number. */
export function runnersOf(race: number): string[] {
  const runners = fromSeason(
    `SELECT Message.EN AS Name FROM Race JOIN RaceHorse ON RaceID = Race.ID
     JOIN Horse ON Horse.ID = HorseID JOIN Message ON Message.ID = HorseNameMsgID
     WHERE date(RaceDateTime) = date(?) AND RaceNum = ? AND HorseNum > 0 ORDER BY HorseNum`,
    hongKongTime(),
    race,
  );
  return runners.map((runner) => String(runner['Name']));
}

/** The first of tonight's runners, as `Tonight`, in such an order. */
export function runnerBy(order: string): { race: number; runner: number } {
  const [first] = fromSeason(
    `SELECT RaceNum AS race, HorseNum AS runner FROM RaceHorse Tonight JOIN Race ON Race.ID = RaceID
     WHERE date(RaceDateTime) = date(?) AND Scratched = 0 AND HorseNum > 0 ORDER BY ${order} LIMIT 1`,
    hongKongTime(),
  );
  return first as { race: number; runner: number };
}

/** How many past races, trials and races abroad a runner of tonight has. */
export function runsOf(runner: { race: number; runner: number }): number[] {
  const [runs] = fromSeason(
    `SELECT
       (SELECT COUNT(*) FROM RaceHorse Past JOIN Race Old ON Old.ID = Past.RaceID WHERE Past.HorseID = Tonight.HorseID
         AND Past.HorseNum > 0 AND RaceDateTime < ?1),
       (SELECT COUNT(*) FROM BarrierTrialHorse Past WHERE Past.HorseID = Tonight.HorseID),
       (SELECT COUNT(*) FROM HorseOverseasDetail Past WHERE Past.HorseID = Tonight.HorseID)
     FROM RaceHorse Tonight JOIN Race ON Race.ID = RaceID
     WHERE date(RaceDateTime) = date(?1) AND RaceNum = ?2 AND HorseNum = ?3`,
    hongKongTime(),
    runner.race,
    runner.runner,
  );
  return Object.values(runs!).map(Number);
}

export function fromSeason(query: string, ...values: (string | number)[]) {
  const db = new sqlite.Database(join(seasonFolder(dataDir), RACING_FILE), { readOnly: true });
  try {
    return db.all(query, values);
  } finally {
    db.close();
  }
}

/** In the stored form. */
export function hongKongTime(): string {
  return wallTime(now());
}
