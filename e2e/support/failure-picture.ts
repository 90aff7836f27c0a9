/*
 * Saves a screenshot of each page that a failed test leaves open. keepPictures hands keepPicture a
 * callback, so no page is drawn unless the result is a failure. The context must still be open.
 */
import { mkdirSync } from 'node:fs';
import type { BrowserContext } from 'playwright-core';
import type { TestContext } from 'vitest';

const FOLDER = 'e2e/pictures';

/** Keeps what the pages of a failed journey showed at its end, and prints where. */
export async function keepPictures(context: BrowserContext, { task }: TestContext): Promise<void> {
  for (const page of context.pages())
    await keepPicture(task, page.url(), (path) => page.screenshot({ path, timeout: 30_000 }));
}

export async function keepPicture(
  { name, result }: TestContext['task'],
  address: string,
  take: (path: string) => Promise<unknown>,
): Promise<void> {
  if (result?.state !== 'fail') return;
  mkdirSync(FOLDER, { recursive: true });
  const path = `${FOLDER}/${name.slice(0, 60).replace(/\W+/g, '-')}-${Date.now()}.png`;
  // A rejected screenshot is only logged, so the caller still gets to close the context.
  await take(path).then(
    () => console.log(`${address} at the end of "${name}": ${path}`),
    (error: Error) => console.log(`No picture of ${address}: ${error.message}`),
  );
}
