/*
 * Covers the odds page as a whole: a lost connection, the way back through races and views, the
 * saved choices, the time before betting opens, the colours, and the pages that turn by
 * themselves. Most tests use the shared server and steer it through control. The one about early
 * odds needs another time of day, so it starts a server of its own on a copy of the season.
 * Settings are checked by their effect, on the page or on a second device, and in one case also by
 * counting what goes over the socket.
 */
import { cpSync, mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, it, onTestFinished } from 'vitest';
import { RACING_FILE } from '#protocol/schema/index';
import { seedSampleAccounts } from '../server/accounts/sample-accounts';
import { seasonFolder } from '../server/season/options';
import { startServer } from '../server/start-server';
import { Database } from '../server/store/database';
import { control } from './support/control';
import { openDevice, switchOnPrepared } from './support/device';
import { fits } from './support/fits';
import { OddsPage, openOddsPage } from './support/odds-page';
import { CUT_OFF } from './support/open-race-card';
import { RACE_NIGHT, shiftClock } from './support/race-night';
import { dataDir, now } from './support/server';
import { atTheRaces, signIn } from './support/sign-in';

it('says at once that the odds stand still, keeps them with their time, and goes on when they do', async () => {
  const odds = await openOddsPage();
  await odds.age.getByText(/^\d+ s ago$/).waitFor();
  const context = odds.page.context();
  await context.route('**/rest/**', (route) => route.abort());
  // Refusing comes before breaking, as otherwise the app could connect again at once. The REST
  // calls are already blocked, so neither way to the odds is left.
  await control('sockets', 'refuse');
  onTestFinished(() => control('sockets', 'resume'));
  await control('sockets', 'break');
  const notice = odds.top.getByRole('alert').getByText('Offline');
  await notice.waitFor();
  await expect.poll(() => odds.runner(1).innerText()).toMatch(/\d/);
  // While odds come in, the age counts in seconds. Now that they stand still it has to turn into a
  // time of day.
  await odds.age.getByText(/^\d\d:\d\d:\d\d$/).waitFor();
  await odds.age.getByRole('button').click();
  await odds.age.getByText('Offline').waitFor();

  // Fetched odds come now and then.
  await context.unroute('**/rest/**');
  // Only the REST calls work again here, the sockets being still refused. The age therefore tells
  // when the next odds are due, and goes back to counting seconds after the sockets resume.
  await notice.waitFor({ state: 'detached' });
  await odds.age.getByText(/^Next in \d+ s$/).waitFor();
  await control('sockets', 'resume');
  await odds.age.getByText(/^\d+ s ago$/).waitFor();
});

it('goes back through races and views, and looks for a runner in its own race alone', async () => {
  const odds = await openOddsPage();
  const first = await odds.raceNum();
  await odds.view('Sharp moves').click();
  const runner = odds.top.locator('.horse > span');
  // Each entry has the race expected after its step. Starting from race 4 they are 5, 6, 5 and 4,
  // so Back has to retrace both ways of changing the race.
  const steps = [
    [first + 1, () => odds.top.getByRole('button', { name: 'Next', exact: true }).click()],
    [first + 2, () => odds.race(first + 2).click()],
    [first + 1, () => odds.back()],
    [first, () => odds.back()],
  ] as const;
  for (const [race, step] of steps) {
    // A runner is chosen anew before each step, so a choice carried over into the next race would
    // show in place of "All horses".
    await odds.top.getByLabel('Horse', { exact: true }).selectOption('5');
    await expect.poll(() => runner.innerText()).toMatch(/^5 /);
    await step();
    await expect.poll(() => odds.raceNum()).toBe(race);
    await expect.poll(() => runner.innerText()).toBe('All horses');
  }
  // With the races used up, one more Back undoes the change of view made at the start.
  await odds.back();
  await odds.view('Latest').and(odds.page.locator('[aria-selected=true]')).waitFor();
});

it('sends the choice of pools once, when the user leaves, and other devices have it', async () => {
  // What a device asks for while the other one takes the sign-in over stays without an answer.
  const expectedErrors = [CUT_OFF];
  const tablet = await switchOnPrepared({ size: 'tablet', language: 'EN', expectedErrors });
  let sent = 0;
  const note = ({ payload }: { payload: string | Buffer }) => {
    // Splitting a text gives one part more than there are matches: a frame with one such statement
    // adds 1, a frame without adds 0.
    sent += String(payload).split('INTO `ClientParam`').length - 1;
  };
  // Attached before the page loads, so that the first socket and its earliest frames are counted
  // as well.
  tablet.page.on('websocket', (socket) => socket.on('framesent', note));
  await tablet.page.goto('/');
  await atTheRaces(tablet.page);
  const onTablet = new OddsPage(tablet.page);
  await onTablet.open();
  // This visit changes nothing, so it must not send anything. The count taken after it is expected
  // to be 0 at the end.
  await onTablet.leave();
  const before = sent;
  await onTablet.open();
  await onTablet.view('Sharp moves').click();
  await onTablet.top.getByRole('button', { name: 'W', exact: true }).click();
  await onTablet.leave();
  await expect.poll(() => sent).toBe(before + 1);

  const phone = await openDevice({ language: 'EN', expectedErrors });
  await signIn(phone.page);
  const onPhone = new OddsPage(phone.page);
  await onPhone.open();
  await onPhone.view('Sharp moves').click();
  await onPhone.top.getByText('3 pools').waitFor();
  // The poll above stops at the first match. Looking again after the phone's part would also find
  // a choice that was sent twice.
  expect([before, sent]).toEqual([0, 1]);
});

it('tells when the odds of a race come out', async () => {
  // Ten minutes past midnight, when betting on the last race of the night has not begun.
  const by = RACE_NIGHT - 20.5 * 3_600_000 - now();
  // The season is copied because the odds are deleted from it below, and other tests read the same
  // files.
  const folder = mkdtempSync(join(tmpdir(), 'raceday-early-'));
  cpSync(seasonFolder(dataDir), seasonFolder(folder), { recursive: true });
  // The file brings the odds of the evening, which a device shows until it is connected.
  const racing = new Database(join(seasonFolder(folder), RACING_FILE));
  racing.exec('DELETE FROM lastOdds');
  racing.close();
  // Port 0 lets the system pick a free one, so the page has to take its address from the server
  // that was started.
  const options = { port: 0, dataDir: folder, seasonFolder: seasonFolder(folder), appFolder: 'dist/app' };
  // The shift is added to a running clock, so this server starts 20.5 hours before RACE_NIGHT and
  // time goes on from there. The page gets the same shift below, or the two would disagree about
  // what has begun.
  const server = await startServer({ ...options, now: () => now() + by, print: () => {} });
  // The server is closed first, as its folder cannot go while it still works in it.
  onTestFinished(async () => {
    await server.close();
    rmSync(folder, { recursive: true, force: true });
  });
  // This server has accounts of its own, so the one made here is handed to signIn.
  const { main } = await seedSampleAccounts(server.server.db, folder);
  const { page, context } = await openDevice({ language: 'EN', expectedErrors: [CUT_OFF] });
  await context.addInitScript(shiftClock, by);
  await page.goto(server.url);
  await signIn(page, main);
  const odds = new OddsPage(page);
  await odds.open();
  await odds.race(10).click();
  await odds.top.getByText('No odds for race 10 yet').waitFor();
  await odds.top.getByText(/as soon as betting opens/).waitFor();
});

it('explains its colours at every width, by the thresholds as they were saved last', async () => {
  const odds = await openOddsPage();
  await odds.top.getByRole('button', { name: 'Odds colours and alerts' }).click();
  await odds.popover.getByText('−30%').waitFor();
  await fits(odds.page);
  await odds.popover.getByRole('button', { name: 'Settings' }).first().click();
  await odds.page.getByLabel('Drops from').selectOption('20%');
  await odds.page.getByRole('button', { name: 'Save' }).click();
  // A saved 20% has to show as −20% together with −40%, in the popover that was left open and
  // without a reload.
  await odds.popover.getByText('−20%').waitFor();
  await odds.popover.getByText('−40%').waitFor();
});

it('shows the chosen views by itself, race after race, once the hidden switch was found', async () => {
  const { page, context } = await switchOnPrepared({ language: 'EN', expectedErrors: [CUT_OFF] });
  // Runs before the app's own scripts, so the switch is already on when the app first reads it.
  // The form is again a time, a space and the value.
  await context.addInitScript(`localStorage['value.show-auto-navigation'] = '1 true'`);
  await page.goto('/');
  await atTheRaces(page);
  const odds = new OddsPage(page);
  await odds.open();
  const first = await odds.raceNum();
  await odds.top.getByRole('button', { name: 'Odds colours and alerts' }).click();
  const choice = (name: string | RegExp) => odds.popover.getByRole('checkbox', { name });
  // A click turns a box over. The views waited for below, "Sharp moves" and "Latest", are left as
  // they were. Inside this loop "page" is a name from the list, not the browser's page.
  for (const page of ['Cards', 'Horses', 'J/T']) await choice(page).first().click();
  for (const tab of ['Overnight', 'Overseas']) await choice(tab).last().click();
  await odds.popover.getByLabel('Seconds on each page').fill('2');
  await odds.popover.getByRole('button', { name: 'Start' }).click();
  const isShown = odds.page.locator('[aria-selected=true]');
  // The order matters: first the other view, then another race, then "Latest" again, which shows
  // that the round goes on beyond one race. Each view stands for just two seconds, so the waits
  // have to follow directly on one another.
  await odds.view('Sharp moves').and(isShown).waitFor();
  await expect.poll(() => odds.raceNum()).not.toBe(first);
  await odds.view('Latest').and(isShown).waitFor();
});
