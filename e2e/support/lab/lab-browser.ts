/*
 * Starts the lab's server and a persistent browser on a fresh temporary profile, and ties the end
 * of all three to the running test.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { BrowserContext } from 'playwright-core';
import { onTestFinished } from 'vitest';
import { shellPath } from '../../../tools/chromium';
import { PATIENCE } from '../page-time';
import { openLab } from './lab';

/** The lab and a browser with nothing stored yet, for one journey. */
export async function openLabBrowser(): Promise<{ url: string; browser: BrowserContext }> {
  const lab = await openLab();
  const profile = mkdtempSync(join(tmpdir(), 'lab-'));
  const browser = await lab.launch(profile, shellPath());
  browser.setDefaultTimeout(PATIENCE);
  onTestFinished(async () => {
    // The browser goes first, since it holds files of the profile; the retries below cover files
    // that are released late.
    await browser.close();
    lab.close();
    rmSync(profile, { recursive: true, force: true, maxRetries: 5 });
  });
  return { url: lab.url, browser };
}
