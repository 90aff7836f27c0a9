import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { openLab } from '../e2e/support/lab/lab';
import { chromiumPath } from '../tools/chromium';

/** Measures on an empty page that has the app's SQLite bridge as `window.bridge`, with nothing stored yet. */
export async function inChromium<T>(
  measure: (page: Page) => Promise<T>,
  workers?: Record<string, string>,
): Promise<T> {
  const lab = await openLab(workers);
  const profile = mkdtempSync(join(tmpdir(), 'bench-'));
  try {
    const browser = await lab.launch(profile, chromiumPath());
    try {
      const [page] = browser.pages();

      await page.goto(lab.url);
      return await measure(page);
    } finally {
      await browser.close();
    }
  } finally {
    lab.close();
    rmSync(profile, { recursive: true, force: true });
  }
}
