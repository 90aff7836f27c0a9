/*
 * Follows the racing data on a device from the first slow download to a start with no network at
 * all. The first journey signs in once, cuts the network off, and restarts to show that pictures,
 * data and sign-in come from what is stored. The second writes a later meeting into the tables
 * through the control and expects the app to move on to it after a reload.
 */
import { expect, it, onTestFinished } from 'vitest';
import { AccountPages } from './support/account-pages';
import { control } from './support/control';
import { openDevice } from './support/device';
import { RaceDay } from './support/race-day';
import { accounts } from './support/server';
import { atTheRaces, signIn } from './support/sign-in';

/** Bytes a second at which the data takes some seconds. */
const WEAK = 300_000;

it('fetches the racing data once, and then works and starts without a network or another sign-in', async () => {
  const { page, context } = await openDevice({
    language: 'EN',
    storesApp: true,
    expectedErrors: [/ERR_INTERNET_DISCONNECTED|504|AdBanner|LiveRadio|UserRecords/],
  });
  const network = await context.newCDPSession(page);
  // Throughput is in bytes a second, and -1 lifts the limit again. The percentage waited for below
  // is easily missed at full speed, hence the slow start.
  const receive = (downloadThroughput: number) =>
    network.send('Network.emulateNetworkConditions', {
      offline: false,
      latency: 0,
      downloadThroughput,
      uploadThroughput: -1,
    });
  const { phoneNumber, password } = accounts.main;
  await receive(WEAK);
  await new AccountPages(page).signIn(phoneNumber, password);
  await page.getByText(/^\d+%$/).waitFor();
  await receive(-1);
  await atTheRaces(page);

  // As soon as the app is stored, its first page takes from there what it has not shown before.
  await page.waitForFunction(() => navigator.serviceWorker.controller);
  await context.setOffline(true);
  await page.getByRole('button', { name: 'Menu' }).click();
  const pictures = page.locator('app-side-menu .entry img');
  // every() is true for an empty list, so without a first picture the check below would pass
  // before the menu has drawn one.
  await pictures.first().waitFor();
  const areThere = () =>
    pictures.evaluateAll((images: HTMLImageElement[]) =>
      images.every(({ complete, src }) => complete && src.startsWith('http')),
    );
  await expect.poll(areThere).toBe(true);
  await context.setOffline(false);

  // Listening begins before the reload, so that a download asked for early in the start is noted
  // too.
  const downloads: string[] = [];
  page.on('request', (request) => {
    if (request.url().includes('/download/racing')) downloads.push(request.url());
  });
  await page.reload();
  await atTheRaces(page);
  expect(downloads).toEqual([]);

  // As a new version leaves it: another drawing under the same name.
  const icon = page.locator('img[src="assets/img/icon.svg"]').first();
  const widthOfIcon = () => icon.evaluate((image: HTMLImageElement) => image.naturalWidth);
  // The drawing put in its place is 7 wide. Only if the icon is wider beforehand does a width of 7
  // at the end prove where it came from.
  await expect.poll(widthOfIcon).toBeGreaterThan(7);
  await page.evaluate(async (address) => {
    const drawing = '<svg xmlns="http://www.w3.org/2000/svg" width="7" height="7"/>';
    // Whichever cache answers for the icon, it has to hold the new drawing, so each one that knows
    // the address is changed.
    for (const name of await caches.keys()) {
      const cache = await caches.open(name);
      if (await cache.match(address))
        await cache.put(address, new Response(drawing, { headers: { 'Content-Type': 'image/svg+xml' } }));
    }
  }, '/assets/img/icon.svg');

  await context.setOffline(true);
  await page.reload();
  await atTheRaces(page);
  await page.locator('page-race-cards').getByRole('heading').nth(3).waitFor();
  await expect.poll(widthOfIcon).toBe(7);
});

it('moves on to the next meeting as soon as its race card is out', async () => {
  const { page } = await openDevice({ language: 'EN', expectedErrors: [/ERR_|WebSocket|\[sync\]/] });
  await signIn(page);
  const races = new RaceDay(page);
  await races.race(2).waitFor();
  // Both inserts below use negative ids, which is how the added rows are told from the others
  // here. Runners go before the race that their RaceID points at.
  onTestFinished(async () => {
    await control('log', 'DELETE FROM RaceHorse WHERE ID < 0');
    await control('log', 'DELETE FROM Race WHERE ID < 0');
  });
  const columns = 'RaceNum, Track, RaceCourse, RaceDistance, Class';
  await control(
    'log',
    `INSERT INTO Race (ID, RaceDateTime, ${columns}) SELECT -1, datetime(RaceDateTime, '+4 days'), ${columns}
      FROM Race WHERE RaceNum = 1 ORDER BY RaceDateTime DESC LIMIT 1`,
  );
  // The sign keeps the new ids apart: horse 12 becomes row -12, running in race -1 as number 12.
  await control(
    'log',
    'INSERT INTO RaceHorse (ID, RaceID, HorseID, HorseNum) SELECT -ID, -1, ID, ID FROM Horse LIMIT 3',
  );
  // A start looks for news when the races of before are on screen.
  await page.reload();
  const count = () => races.top.getByRole('button', { name: /^Race \d/ }).count();
  // The added meeting has a single race, so one button means that the earlier meeting has left the
  // screen.
  await expect.poll(count).toBe(1);
  await races.top.locator('runner-list').getByRole('heading').nth(2).waitFor();
});
