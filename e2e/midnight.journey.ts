/*
 * Takes a page over midnight against a server of its own, with a copied season folder and a clock
 * that can be moved. In the evening a note is written on the winner of race 1. Then the server
 * stops, the clock jumps for page and server alike, and a new server starts on the same port. The
 * open page has to arrive at the new day without a reload and still find the note one day back.
 */
import { cpSync, mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, it, onTestFinished } from 'vitest';
import { seedSampleAccounts } from '../server/accounts/sample-accounts';
import { seasonOfToday } from '../server/racing/today';
import { seasonFolder } from '../server/season/options';
import { type RunningServer, startServer } from '../server/start-server';
import { openDevice } from './support/device';
import { CUT_OFF } from './support/open-race-card';
import { RACE_NIGHT, shiftClock } from './support/race-night';
import { RaceCard } from './support/race-card';
import { dataDir, now } from './support/server';
import { signIn } from './support/sign-in';

it('takes the new day in at midnight, and what was noted on a race of the evening stays on it', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'raceday-midnight-'));
  cpSync(seasonFolder(dataDir), seasonFolder(folder), { recursive: true });
  let by = 0;
  // Reads `by` at every call, so a later change moves the clock for whatever was given this
  // function.
  const time = () => now() + by;
  const serve = (port: number): Promise<RunningServer> => {
    const season = seasonOfToday(folder, { now: time(), pictures: false });
    return startServer({ port, dataDir: folder, seasonFolder: season, appFolder: 'dist/app', now: time, print: () => {} }); // prettier-ignore
  };
  // Port 0 lets the system pick a free one; the second start asks for that same port, because the
  // open page keeps its address.
  let server = await serve(0);
  // `server` is read when the test ends, so the one started last is closed.
  onTestFinished(async () => {
    await server.close();
    rmSync(folder, { recursive: true, force: true });
  });
  const { main } = await seedSampleAccounts(server.server.db, folder);

  // The new season comes without pictures.
  const expectedErrors = [CUT_OFF, /ERR_CONNECTION_REFUSED/, /404 .*\.png/];
  const { page } = await openDevice({ language: 'EN', expectedErrors });
  await page.goto(server.url);
  await signIn(page, main);
  const card = new RaceCard(page);
  await card.waitForOdds();
  const result = page.locator('page-race-history-n-dividend:not(.ion-page-hidden, .ion-page-invisible)');
  const winner = result.locator('race-history-result tbody').first();
  const openResult = async () => {
    await card.open(1);
    await card.top.getByRole('button', { name: 'Full result' }).click();
    await winner.waitFor();
  };
  await openResult();
  await winner.getByRole('button', { name: 'Write a note' }).focus();
  await page.keyboard.press('Enter');
  const editor = page.locator('ion-modal page-edit-racing-notes');
  await editor.getByRole('textbox').fill('Won before midnight');
  await editor.getByRole('button', { name: 'Save' }).click();
  await editor.waitFor({ state: 'detached' });
  // The whole row as text, taken after the save, serves to recognise the winner later.
  const noted = await winner.innerText();
  await page.goBack();
  const tonight = await card.firstRunner();

  await server.close();
  // Brings the clock to four and a half hours after `RACE_NIGHT`. `now()` is subtracted because
  // `time` adds it again.
  by = RACE_NIGHT + 4.5 * 3_600_000 - now();
  await page.evaluate(shiftClock, by);
  server = await serve(Number(new URL(server.url).port));
  // Another first runner shows that the new card has arrived; opened sooner, race 1 could still be
  // the one of the evening.
  await expect.poll(() => card.firstRunner()).not.toBe(tonight);
  await openResult();
  // The same steps now lead to race 1 of another day, so the noted winner must not be there until
  // the page goes one day back.
  expect(await winner.innerText()).not.toBe(noted);
  await result.getByRole('button', { name: 'Day before' }).click();
  await result.locator('past-race-chooser').getByRole('tab', { name: /^1 / }).click();
  await expect.poll(() => winner.innerText()).toBe(noted);
  await winner.getByRole('button', { name: 'Racing notes, Yellow, words' }).waitFor();
});
