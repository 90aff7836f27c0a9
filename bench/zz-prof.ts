/*
 * Signs in once with a new browser profile while there is a network, then cuts the network and
 * opens the app four times in the same context, printing the load times of each start. The later
 * starts live on what the first visit left in the profile, so the first page may not be closed too
 * early.
 */
import { mkdtempSync } from 'node:fs';
import { chromium } from 'playwright-core';
import { readFileSync } from 'node:fs';
const [, phone, pw] = /Sign in: \S+ (\S+) (\S+)/.exec(readFileSync('/tmp/shell/server.log','utf8'))!;
const context = await chromium.launchPersistentContext(mkdtempSync('/tmp/shell/prof'), { executablePath: '/usr/bin/chromium', args: ['--no-sandbox'], viewport: { width: 390, height: 844 } });
const RUNNER = 'page-race-cards:not(.ion-page-invisible) .ui-cloth';
let page = await context.newPage();
await page.goto('http://localhost:8340');
await page.locator('input[type=tel]').fill(phone);
await page.locator('input[type=password]').fill(pw);
await page.locator('input[type=password]').press('Enter');
await page.locator(RUNNER).first().waitFor();
// `ready` resolves once a service worker is active; without one the offline starts would find
// nothing at this address.
await page.evaluate('navigator.serviceWorker.ready.then(()=>1)');
await page.waitForTimeout(8000);
await page.close();
await context.setOffline(true);
for (let i=0;i<4;i++){
  page = await context.newPage();
  // Runs before the page's own scripts and looks again at each frame, so the mark is not delayed
  // by Playwright's polling.
  await page.addInitScript(`(function look() { if (document.querySelector(${JSON.stringify(RUNNER)})) performance.mark('usable'); else requestAnimationFrame(look); })()`);
  await page.goto('http://localhost:8340');
  await page.locator(RUNNER).first().waitFor();
  await page.waitForTimeout(300);
  console.log(await page.evaluate(`(() => { const n = performance.getEntriesByType('navigation')[0]; return 'resp '+n.responseEnd.toFixed(0)+' dcl '+n.domContentLoadedEventEnd.toFixed(0)+' '+performance.getEntriesByType('mark').map(m=>m.name+' '+m.startTime.toFixed(0)).join(' ') })()`));
  if (i===3) console.log((await page.evaluate('sqlLog') as string[]).join('\n'));
  await page.close();
}
await context.close();
