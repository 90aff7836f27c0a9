/*
 * Checks that a hidden app opens no sockets and sends no requests for data, and that it fetches
 * what it missed once it is visible again. The page runs on an installed clock, so ten minutes
 * pass at once, and `messages` collects the traffic of that time. The start has to be over before
 * the page is hidden.
 */
import { expect, it, onTestFinished } from 'vitest';
import { control } from './support/control';
import { openDevice } from './support/device';
import { CUT_OFF } from './support/open-race-card';
import { now } from './support/server';
import { signIn } from './support/sign-in';

it('rests in the background, and is current again seconds after the return', async () => {
  const { page } = await openDevice({ language: 'EN', expectedErrors: [CUT_OFF] });
  await page.clock.install({ time: now() });
  // A timer that was set before could no longer be stopped.
  await page.reload();
  // The wait is set up before signing in, or the response could pass unnoticed.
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
      // Stands in for a real change to the background: the property is overlaid on the document
      // and the event sent by hand.
      Object.defineProperty(document, 'visibilityState', { configurable: true, value });
      document.dispatchEvent(new Event('visibilitychange'));
    }, state);
  // The jobs run once the first pass has ended.
  await page.waitForFunction(() => localStorage['value.last-update-time']);

  await show('hidden');
  // Empties the list first, so each call reports its own ten minutes and not those before.
  const tenMinutes = async () => {
    messages.length = 0;
    await page.clock.runFor('10:00');
    return messages;
  };
  // What was under way comes to its end first.
  await expect.poll(tenMinutes).toEqual([]);
  const names = 'ID IN (SELECT HorseNameMsgID FROM Horse)';
  await control('log', `UPDATE Message SET EN = EN || ' (new)' WHERE ${names}`);
  // Takes the names back at the end, even after a failure, since the change is made to the
  // server's data.
  onTestFinished(() => control('log', `UPDATE Message SET EN = replace(EN, ' (new)', '') WHERE ${names}`));
  // Names have now changed on the server, and still the hidden page must not ask.
  expect(await tenMinutes()).toEqual([]);

  await show('visible');
  await page.getByText('(new)').first().waitFor();
});
