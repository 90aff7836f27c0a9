import { mkdirSync } from 'node:fs';
import type { BrowserContext } from 'playwright-core';
import type { TestContext } from 'vitest';

const FOLDER = 'e2e/pictures';

/** Keeps what the pages of a failed journey showed at its end, and prints where. */
export async function keepPictures(context: BrowserContext, { task }: TestContext): Promise<void> {
  if (task.result?.state !== 'fail') return;
  mkdirSync(FOLDER, { recursive: true });
  for (const page of context.pages()) {
    const path = `${FOLDER}/${task.name.slice(0, 60).replace(/\W+/g, '-')}-${Date.now()}.png`;
    await page.screenshot({ path, timeout: 30_000 }).then(
      () => console.log(`${page.url()} at the end of "${task.name}": ${path}`),
      (error: Error) => console.log(`No picture of ${page.url()}: ${error.message}`),
    );
  }
}
