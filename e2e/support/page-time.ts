import type { Page } from 'playwright-core';

/**
 * Milliseconds until a journey gives up on what does not come. A busy machine needs most of them; whoever writes a journey
 * sets fewer seconds.
 */
export const PATIENCE = 1000 * Number(process.env['PATIENCE'] ?? 240);

/**
 * Waits by the page's own clock, to see that something does not happen: all that was due earlier on the page is done
 * by then, however slow the machine.
 */
export function pageTime(page: Page, milliseconds: number): Promise<void> {
  return page.evaluate((time) => new Promise((resolve) => setTimeout(resolve, time)), milliseconds);
}
