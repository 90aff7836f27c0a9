import { execFileSync } from 'node:child_process';
import { type Browser, chromium } from 'playwright-core';

/** The browser of the journeys: `CHROMIUM_PATH`, else the one on the PATH. */
export function launchChromium(): Promise<Browser> {
  const find = 'command -v chromium chromium-browser google-chrome | head -n 1';
  const executablePath =
    process.env['CHROMIUM_PATH'] ?? execFileSync('sh', ['-c', find], { encoding: 'utf8' }).trim();
  return chromium.launch({ executablePath });
}
