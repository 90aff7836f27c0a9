/*
 * Watches the odds of the race card with the network up, gone, and without sockets. Sockets are
 * governed at the server through `control` and REST by a route in the browser, so either way can
 * be cut by itself. The time shown with the odds tells whether they are still being renewed.
 */
import { expect, it, onTestFinished } from 'vitest';
import { control } from './support/control';
import { CUT_OFF, openRaceCard } from './support/open-race-card';
import { hongKongTime, racesOfToday } from './support/race-card';

it('opens on the next race to run, with odds that move', async () => {
  const { next } = racesOfToday();
  const { card } = await openRaceCard();
  // It may have started meanwhile.
  expect([next, racesOfToday().next]).toContain(await card.shown());
  const odds = async () => (await card.winOdds()).join();
  const first = await odds();
  await expect.poll(odds).not.toBe(first);
});

it('keeps the card without a network, says how old the odds are, and goes on when it is back', async () => {
  const { context, card } = await openRaceCard({ expectedErrors: [CUT_OFF] });
  const names = await card.names();
  await card.oddsTime.waitFor();
  await context.route('**/rest/**', (route) => route.abort());
  // Refused before they are broken, or the page could connect again at once.
  await control('sockets', 'refuse');
  // Registered right after the refusal, so that a failed check does not leave the sockets refused
  // for later tests.
  onTestFinished(() => control('sockets', 'resume'));
  await control('sockets', 'break');
  await card.top.locator('.old').waitFor();
  expect(await card.names()).toEqual(names);
  // Drops the date and keeps the time of day, which can be compared as text. Odds shown during the
  // cut may not be later than this, and those after it must be.
  const back = hongKongTime().slice(11);
  expect(await card.oddsAt()).toSatisfy((time: string) => time <= back);
  await context.unroute('**/rest/**');
  await control('sockets', 'resume');
  await expect.poll(() => card.oddsAt()).toSatisfy((time: string) => time > back);
  await card.top.locator('.old').waitFor({ state: 'detached' });
});

it('goes on over REST when no socket gets through, and takes the socket again', async () => {
  const { page, card } = await openRaceCard({ expectedErrors: [CUT_OFF] });
  await control('sockets', 'refuse');
  onTestFinished(() => control('sockets', 'resume'));
  const cut = hongKongTime().slice(11);
  await expect.poll(() => card.oddsAt()).toSatisfy((time: string) => time > cut);
  expect(await page.locator('ion-alert').count()).toBe(0);
  let frames = 0;
  // Playwright reports only sockets opened after the listener is set, so a counted frame must come
  // from a new connection.
  page.on('websocket', (socket) => socket.on('framereceived', () => frames++));
  await control('sockets', 'resume');
  await expect.poll(() => frames).toBeGreaterThan(0);
});
