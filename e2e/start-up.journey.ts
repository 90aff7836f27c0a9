/*
 * Follows the app from its first moment to the races or the sign-in page: over reloads, on a slow
 * phone, after an interrupted sign-out, when a second device takes the account, and when data or
 * the server stays away. Sockets are switched on the server that the journeys share, so each
 * journey that touches them registers their return. Throttling and aborted routes concern one
 * browser and need no such undo.
 */
import { setTimeout as sleep } from 'node:timers/promises';
import { it, onTestFinished } from 'vitest';
import { control } from './support/control';
import { openDevice, switchOnPrepared } from './support/device';
import { openRaces } from './support/open-race-card';
import { accounts } from './support/server';
import { atTheRaces, signIn } from './support/sign-in';

/** What the jobs note in the console when their connection goes away under them. */
const CUT_OFF =
  /ERR_FAILED|50\d|401|WebSocket|odds-debug|getRaceHorseAlert|TrackworkFile|StartUpPage.launch|HttpError|\[sync\]/;

it('stays signed in over a reload, and signed out after a sign-out', async () => {
  const { page } = await openRaces({ expectedErrors: [CUT_OFF] });
  // A reload empties the page's memory, so the member stays signed in only through what was
  // stored. The second reload asks the same of the sign-out.
  await page.reload();
  await atTheRaces(page);
  await page.getByRole('button', { name: 'Menu' }).click();
  await page.getByRole('button', { name: 'Sign out' }).click();
  await page.locator('page-mobile-login-phone').waitFor();
  await page.reload();
  await page.locator('page-mobile-login-phone').waitFor();
});

it('leads on to the page that is tapped while the start is still at work, on a slow phone and a weak line', async () => {
  const { page, context } = await switchOnPrepared({ language: 'EN', expectedErrors: [CUT_OFF] });
  const devTools = await context.newCDPSession(page);
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: 6 });
  await page.goto('/');
  // Set after `goto`, which returns once the page has loaded. The scripts of the first load are
  // thus not held up, but each one asked for later waits 2.5 seconds.
  await context.route('**/*.js', async (route) => {
    await sleep(2500);
    await route.continue();
  });
  await page.locator('page-race-cards header-section-buttons').getByRole('button', { name: 'Odds' }).click();
  // The tap has been made during the slow start; the rest may run at full speed.
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: 1 });
  await page.locator('page-odds-hot-trend:not(.ion-page-hidden)').waitFor();
});

it('ends a sign-out that was cut short while the last changes waited for the server', async () => {
  const { page } = await openRaces({ expectedErrors: [CUT_OFF] });
  await control('sockets', 'silence');
  onTestFinished(() => control('sockets', 'resume'));
  await page.getByRole('button', { name: 'Menu' }).click();
  await page.getByRole('button', { name: 'Sign out' }).click();
  // The button in the alert has the same name as the one in the menu, hence the search within the
  // alert.
  await page.locator('ion-alert').getByRole('button', { name: 'Sign out' }).click();
  await page.locator('app-start-up').waitFor();
  // Cuts the sign-out short while the server is silent. The next start has to finish it and not
  // lead back to the races.
  await page.reload();
  await page.locator('page-mobile-login-phone').waitFor();
});

it('hands the account over to a second device: the first one closes what is open and starts anew', async () => {
  const first = await openRaces({ expectedErrors: [CUT_OFF] });
  await first.page.getByRole('button', { name: 'Menu' }).click();
  await first.page.getByRole('button', { name: 'Disclaimer' }).click();
  // The menu and an alert are left open on purpose, so that the takeover has something to close.
  await first.page.locator('ion-alert').waitFor();

  const second = await openDevice({ size: 'tablet', language: 'EN' });
  await signIn(second.page);
  await first.page.locator('page-mobile-login-phone').waitFor();
  await first.page.locator('ion-menu.show-menu').waitFor({ state: 'detached' });
  await second.page.reload();
  await atTheRaces(second.page);
});

it('offers another try when the racing data does not arrive, and opens with old data when the server is away', async () => {
  const { page, context } = await openDevice({ language: 'EN', expectedErrors: [CUT_OFF] });
  // In place before the sign-in, so that no download gets through: the member is let in, but the
  // data is missing.
  await context.route('**/download/**', (route) => route.abort());
  const { phoneNumber, password } = accounts.main;
  await page.getByLabel('Mobile number').fill(phoneNumber);
  await page.getByLabel('Password', { exact: true }).fill(password);
  await page.getByRole('button', { name: 'Sign in' }).click();
  await page.getByText('could not be loaded').waitFor();
  await context.unroute('**/download/**');
  await page.getByRole('button', { name: 'Restart' }).click();
  await atTheRaces(page);

  // The time of the data is known once the first pass has ended.
  await page.waitForFunction(() => localStorage['value.last-update-time']);
  // With the requests aborted and the sockets refused, only what the device has stored can fill
  // the race card.
  await context.route('**/rest/**', (route) => route.abort());
  await control('sockets', 'refuse');
  onTestFinished(() => control('sockets', 'resume'));
  await page.reload();
  await atTheRaces(page);
  await page.locator('page-race-cards horse-eng').first().waitFor();
  // The digit asks for a real time after the colon, which is why the stored time was awaited
  // before the server went away.
  await page.locator('floating-bar', { hasText: /Offline Race data updated: \d/ }).waitFor();
});
