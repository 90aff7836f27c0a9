import { expect, it, onTestFinished } from 'vitest';
import { control } from './support/control';
import { openDevice } from './support/device';
import { pageTime } from './support/page-time';
import { accounts, now } from './support/server';
import { atTheRaces, signIn } from './support/sign-in';

/** What the jobs note in the console when their connection goes away under them. */
const CUT_OFF =
  /ERR_FAILED|50\d|401|WebSocket|odds-debug|getRaceHorseAlert|TrackworkFile|StartUpPage.launch|HttpError|\[sync\]/;

it('stays signed in over a reload, and signed out after a sign-out', async () => {
  const { page } = await openDevice({ language: 'EN', expectedErrors: [CUT_OFF] });
  await signIn(page);
  await page.reload();
  await atTheRaces(page);
  await page.getByRole('button', { name: 'Menu' }).click();
  await page.getByRole('button', { name: 'Sign out' }).click();
  await page.locator('page-mobile-login-phone').waitFor();
  await page.reload();
  await page.locator('page-mobile-login-phone').waitFor();
});

it('hands the account over to a second device: the first one closes what is open and starts anew', async () => {
  const first = await openDevice({ language: 'EN', expectedErrors: [CUT_OFF] });
  await signIn(first.page);
  await first.page.getByRole('button', { name: 'Menu' }).click();
  await first.page.getByRole('button', { name: 'Disclaimer' }).click();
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
  await context.route('**/rest/**', (route) => route.abort());
  await control('sockets', 'refuse');
  onTestFinished(() => control('sockets', 'resume'));
  await page.reload();
  await atTheRaces(page);
  await page.locator('page-race-cards horse-eng').first().waitFor();
  await page.locator('ion-toast', { hasText: 'You are looking at data of' }).waitFor();
});

it.each([
  { versions: '7.5.0-7.6.0-7.7.0', offer: 'forced' },
  { versions: '7.3.0-7.4.0-7.5.0', offer: 'optional' },
  { versions: '7.3.0-7.3.9-7.4.0', offer: 'none' },
])('offers an update by the versions of the server: $versions, $offer', async ({ versions, offer }) => {
  onTestFinished(() => control('versions', '7.3.0-7.3.9-7.4.0'));
  await control('versions', versions);
  const { page } = await openDevice({ language: 'EN' });
  const prompt = page.locator('page-notification-prompt');
  const answer = page.waitForResponse('**/notices');
  if (offer === 'none') {
    await answer;
    await pageTime(page, 500);
    expect(await prompt.count()).toBe(0);
    return;
  }
  await prompt.getByRole('button', { name: 'Update now' }).waitFor();
  const close = prompt.getByRole('button', { name: 'Close' });
  expect(await close.count()).toBe(offer === 'optional' ? 1 : 0);
  if (offer === 'optional') await close.click();
  else await page.keyboard.press('Escape');
  if (offer === 'optional') await prompt.waitFor({ state: 'detached' });
  else expect(await prompt.isVisible()).toBe(true);
});

it('rests in the background, and is current again seconds after the return', async () => {
  const { page } = await openDevice({ language: 'EN', expectedErrors: [CUT_OFF] });
  await page.clock.install({ time: now() });
  const lastOfFirstStart = page.waitForResponse(/trackwork\.csv/);
  await signIn(page);
  await (await lastOfFirstStart).finished();
  const messages: string[] = [];
  page.on('websocket', () => messages.push('socket'));
  page.on('request', (request) => {
    if (/rest|download/.test(request.url())) messages.push(request.url());
  });
  const show = (state: 'visible' | 'hidden') =>
    page.evaluate((value) => {
      Object.defineProperty(document, 'visibilityState', { configurable: true, value });
      document.dispatchEvent(new Event('visibilitychange'));
    }, state);
  // The jobs run once the first pass has ended.
  await page.waitForFunction(() => localStorage['value.last-update-time']);

  await show('hidden');
  const tenMinutes = async () => {
    messages.length = 0;
    await page.clock.runFor('10:00');
    return messages;
  };
  // What was under way comes to its end first.
  await expect.poll(tenMinutes).toEqual([]);
  const names = 'ID IN (SELECT HorseNameMsgID FROM Horse)';
  await control('log', `UPDATE Message SET EN = EN || ' (new)' WHERE ${names}`);
  onTestFinished(() => control('log', `UPDATE Message SET EN = replace(EN, ' (new)', '') WHERE ${names}`));
  expect(await tenMinutes()).toEqual([]);

  await show('visible');
  await page.getByText('(new)').first().waitFor();
});
