import { expect, it, onTestFinished } from 'vitest';
import { control } from './support/control';
import { openDevice, type DeviceOptions } from './support/device';
import { fits } from './support/fits';
import { hongKongTime, RaceCard, racesOfToday, runnersOf } from './support/race-card';
import { signIn } from './support/sign-in';

/** What the link notes in the console when it is cut. */
const CUT_OFF =
  /WebSocket|ERR_|504|odds-debug|getRaceHorseAlert|TrackworkFile|HttpError|\[sync\]|401|HorseRaceData/;

async function openRaceCard(options: DeviceOptions = {}) {
  const device = await openDevice({ language: 'EN', ...options });
  await signIn(device.page);
  const card = new RaceCard(device.page);
  await card.waitForOdds();
  return { ...device, card };
}

it('opens on the next race to run, with odds that move', async () => {
  const { next } = racesOfToday();
  const { card } = await openRaceCard();
  // It may have started meanwhile.
  expect([next, racesOfToday().next]).toContain(await card.shown());
  const odds = async () => (await card.winOdds()).join();
  const first = await odds();
  await expect.poll(odds).not.toBe(first);
});

it('never shows a runner of one race under another, however fast the races change', async () => {
  const { page, context, card } = await openRaceCard();
  const devTools = await context.newCDPSession(page);
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: 6 });
  // Nothing is read ahead yet.
  await page.reload();
  await card.race(3).waitFor();
  const pictures = await page.evaluate(changeRaces, [3, 5, 3]);
  for (const { race, names } of pictures) expect(names).toEqual(runnersOf(race));
  // Two changes before the first is painted: a tap on race 4, and the arrow back to 3.
  await page.evaluate(() => {
    document.querySelectorAll<HTMLElement>('main-header .race')[3]!.click();
    document.querySelector<HTMLElement>('page-race-cards arrows button')!.click();
  });
  for (const { race, names } of await page.evaluate(changeRaces, []))
    expect({ race, names }).toEqual({ race: 3, names: runnersOf(3) });
});

it('keeps the order by odds, and the result for races that have one', async () => {
  const { card } = await openRaceCard({ size: 'tablet' });
  const { over, next } = racesOfToday();
  // Its odds stand still.
  await card.open(over[0]!);
  await card.waitForOdds();
  await card.orderBy('Odds');
  const odds = async () => (await card.winOdds()).filter((value) => value > 0);
  await expect
    .poll(odds)
    .toSatisfy((shown: number[]) => shown.join() === shown.toSorted((a, b) => a - b).join());

  await card.top.getByRole('button', { name: 'Result', exact: true }).click();
  await card.medals.first().waitFor();
  await card.open(next);
  await card.top.locator('.orderButton', { hasText: 'Odds' }).waitFor();
  await expect.poll(() => card.medals.count()).toBe(0);
});

it('plays a replay after the user has agreed, and asks again, until told not to, for each kind of media', async () => {
  const { page, card } = await openRaceCard();
  const [race] = racesOfToday().over;
  await card.open(race!);
  const replay = card.top.getByRole('button', { name: 'Replay' });
  const answer = async (name: string) => {
    await card.alert.getByRole('button', { name }).click();
    await card.alert.waitFor({ state: 'detached' });
  };
  await replay.click();
  await answer('Cancel');
  expect(await page.locator('video').count()).toBe(0);
  await replay.click();
  await answer('Agree');
  const day = hongKongTime().slice(0, 10).replaceAll('-', '');
  const number = String(race).padStart(2, '0');
  const path = `${day.slice(0, 4)}/${day}/${number}/eng/replay-full_${day}_${number}_eng_`;
  expect(await page.locator('video').getAttribute('src')).toContain(path);

  const close = async () => {
    await page.getByRole('button', { name: 'Close', exact: true }).click();
    await page.locator('app-media-player').waitFor({ state: 'detached' });
  };
  await close();
  await replay.click();
  await card.alert.getByRole('checkbox', { name: "Don't ask again" }).click();
  await answer('Agree');
  await page.locator('video').waitFor();
  await close();
  await replay.click();
  await page.locator('video').waitFor();
  await close();
  await card.top.getByRole('button', { name: 'Photo finish' }).first().click();
  await card.alert.waitFor();
});

it('keeps the card without a network, says how old the odds are, and goes on when it is back', async () => {
  const { context, card } = await openRaceCard({ expectedErrors: [CUT_OFF] });
  const names = await card.names();
  await card.oddsTime.waitFor();
  await context.route('**/rest/**', (route) => route.abort());
  await control('sockets', 'refuse');
  onTestFinished(() => control('sockets', 'resume'));
  await control('sockets', 'break');
  await card.top.locator('.old').waitFor();
  expect(await card.names()).toEqual(names);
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
  page.on('websocket', (socket) => socket.on('framereceived', () => frames++));
  await control('sockets', 'resume');
  await expect.poll(() => frames).toBeGreaterThan(0);
});

it('keeps every runner with its odds at every width, in every language', async () => {
  const { page } = await openRaceCard({ expectedErrors: [CUT_OFF] });
  await page.locator('runner-list .win', { hasText: /\d/ }).first().waitFor();
  await fits(page);
  // It ends in English.
  await page.getByRole('button', { name: 'Detail', exact: true }).click();
  await fits(page);
});

/** Runs in the page: taps race after race and gives each state of the card that a frame showed, but for empty ones. */
async function changeRaces(races: number[]): Promise<{ race: number; names: string[] }[]> {
  const tabs = () => [...document.querySelectorAll<HTMLElement>('main-header .race')];
  const pictures = new Map<string, { race: number; names: string[] }>();
  const look = async () => {
    await new Promise(requestAnimationFrame);
    const race = tabs().findIndex((tab) => tab.ariaCurrent) + 1;
    const rows = document.querySelector('runner-list')?.querySelectorAll('h3') ?? [];
    const names = Array.from(rows, (row) => row.ariaLabel!);
    if (names.length) pictures.set(`${race} ${names}`, { race, names });
    return names.length > 0;
  };
  for (const race of races) {
    tabs()[race - 1]!.click();
    await look();
  }
  while (!(await look()));
  // What was asked for before must not come after.
  for (const end = performance.now() + 3000; performance.now() < end;) await look();
  return [...pictures.values()];
}
