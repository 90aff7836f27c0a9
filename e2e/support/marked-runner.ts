import type { Locator, Page } from 'playwright-core';
import { expect } from 'vitest';
import { RaceDay } from './race-day';

/** A runner of the last race, which nobody but the user changes meanwhile, by its place on the list. */
export class MarkedRunner {
  private readonly row: Locator;

  constructor(
    private readonly page: Page,
    place = 2,
  ) {
    this.row = page.locator('page-race-cards horse-eng').nth(place - 1);
  }

  async show(): Promise<void> {
    const day = new RaceDay(this.page);
    // Another tap on the race in view would open the list of races.
    if ((await day.shown()) !== 10) await day.race(10).click();
    await expect.poll(() => day.shown()).toBe(10);
    await this.row.waitFor();
  }

  swipe(by: number): Promise<void> {
    return swipe(this.row, by);
  }

  async see(mark: string | undefined): Promise<void> {
    const style = () => this.row.locator('.sheet').getAttribute('class');
    const seen = async () => /favourite-(\w+)/.exec((await style()) ?? '')?.[1];
    await expect.poll(seen).toBe(mark);
  }
}

/** Marks on their way to the server; ask for this before the sign-in. */
export const countSentMarks = (page: Page): (() => number) =>
  countSent(page, '"query":"INSERT OR REPLACE INTO `HorsePreferences`');

/** How often the page has sent a text, on connections that it makes from now on. */
export function countSent(page: Page, text: string): () => number {
  let count = 0;
  const note = ({ payload }: { payload: string | Buffer }) => {
    count += String(payload).split(text).length - 1;
  };
  page.on('websocket', (socket) => socket.on('framesent', note));
  return () => count;
}

/** Drags a row sideways. */
export async function swipe(row: Locator, by: number): Promise<void> {
  const { mouse } = row.page();
  // It stands still once the pointer can rest on it.
  await row.hover();
  const box = (await row.boundingBox())!;
  const [x, y] = [box.x + box.width / 2, box.y + box.height / 2];
  await mouse.move(x, y);
  await mouse.down();
  await mouse.move(x + by / 2, y);
  await mouse.move(x + by, y);
  await mouse.up();
}
