import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { createInterface } from 'node:readline';
import { chromium, type Page } from 'playwright-core';
import { onTestFinished } from 'vitest';
import { shellPath } from '../../../tools/chromium';
import { PATIENCE } from '../page-time';

export interface KillableBrowser {
  page: Page;
  /** Ends all its processes at once, as a phone does that runs out of memory. */
  kill(): Promise<void>;
}

export async function launchToKill(profile: string, ...more: string[]): Promise<KillableBrowser> {
  const args = ['--headless=new', '--no-sandbox', '--no-first-run', '--remote-debugging-port=0', ...more];
  const browser = spawn(shellPath(), [...args, `--user-data-dir=${profile}`, 'about:blank'], {
    stdio: ['ignore', 'ignore', 'pipe'],
    detached: true,
  });
  // All its processes write to this one's stderr. The last of them may still hold files of the profile.
  const ended = once(browser, 'close');
  const kill = async () => {
    if (browser.exitCode === null && browser.signalCode === null) process.kill(-browser.pid!, 'SIGKILL');
    await ended;
  };
  onTestFinished(kill);
  let address: string | undefined;
  for await (const line of createInterface(browser.stderr)) {
    address = /DevTools listening on (ws:.*)/.exec(line)?.[1];
    if (address) break;
  }
  browser.stderr.resume();
  if (!address) throw new Error('The browser did not start');
  const connection = await chromium.connectOverCDP(address, { timeout: PATIENCE });
  const [context] = connection.contexts();
  context.setDefaultTimeout(PATIENCE);
  const [page] = context.pages();
  return { page, kill };
}
