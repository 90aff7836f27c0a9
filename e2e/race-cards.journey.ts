import { expect, it, onTestFinished } from 'vitest';
import { control } from './support/control';
import { openDevice, type DeviceOptions } from './support/device';
import { RaceCard, racesOfToday } from './support/race-card';
import { signIn } from './support/sign-in';

/** What the link notes in the console when it is cut. */
const CUT_OFF =
  /WebSocket|ERR_|odds-debug|getRaceHorseAlert|TrackworkFile|HttpError|\[sync\]|401|HorseRaceData/;

async function openRaceCard(options: DeviceOptions = {}) {
  const device = await openDevice({ language: 'EN', ...options });
  await signIn(device.page);
  const card = new RaceCard(device.page);
  await card.waitForOdds();
  return { ...device, card };
}

it('opens on the next race to run, with odds that move', async () => {
  const { card } = await openRaceCard();
  expect(await card.shown()).toBe(racesOfToday().next);
  const odds = async () => (await card.winOdds()).join();
  const first = await odds();
  await expect.poll(odds, { timeout: 60_000 }).not.toBe(first);
});

it('never shows a runner of one race under another, however fast the races change', async () => {
  const { page, context, card } = await openRaceCard();
  const runners: Record<number, string[]> = {};
  for (const race of [3, 5]) {
    await card.race(race).click();
    await expect.poll(() => card.shown()).toBe(race);
    await page.waitForTimeout(500);
    runners[race] = await card.names();
  }
  expect(runners[3]).not.toEqual(runners[5]);

  const devTools = await context.newCDPSession(page);
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: 6 });
  await page.reload();
  await card.race(3).waitFor();
  const pictures = page.evaluate(async () => {
    const seen = new Set<string>();
    for (const end = performance.now() + 4000; performance.now() < end;) {
      await new Promise(requestAnimationFrame);
      const race = document.querySelector('main-header .race[aria-current] .ui-hidden')?.textContent.trim();
      const names = document.querySelector('runner-list')?.querySelectorAll('h3') ?? [];
      seen.add(`${race}|${Array.from(names, (name) => name.ariaLabel).join()}`);
    }
    return [...seen];
  });
  for (const race of [3, 5, 3]) await card.race(race).dispatchEvent('click');
  const shown = (await pictures).map((picture) => picture.split('|') as [race: string, names: string]);
  const full = shown.filter(([race, names]) => /^Race [35]/.test(race) && names);
  expect(full.length).toBeGreaterThan(0);
  for (const [race, names] of full) expect(names.split(',')).toEqual(runners[parseInt(race.slice(5), 10)]);
  expect(await card.shown()).toBe(3);
  expect(await card.names()).toEqual(runners[3]);
});

it('keeps the order by odds, and the result for races that have one', async () => {
  const { card } = await openRaceCard({ size: 'tablet' });
  const { over, next } = racesOfToday();
  const isByOdds = async () => {
    const odds = (await card.winOdds()).filter((value) => value > 0);
    return odds.every((value, i) => i === 0 || value >= odds[i - 1]!);
  };
  await card.orderBy('Odds');
  expect(await isByOdds()).toBe(true);
  await card.open(over[0]!);
  await card.top.getByRole('button', { name: 'Result', exact: true }).click();
  await card.rows.first().locator('.result img').waitFor();
  await card.open(next);
  await card.top.locator('.orderButton', { hasText: 'Odds' }).waitFor();
  expect(await card.rows.locator('.result').count()).toBe(0);
});

it('shows a favourite and a hidden horse again after a reload and on a second device', async () => {
  const { page, card } = await openRaceCard({ expectedErrors: [CUT_OFF] });
  const race = await card.shown();
  const [favourite, hidden] = (await card.names()) as [string, string];
  const looks = (on: RaceCard) => async () =>
    Promise.all(
      [favourite, hidden].map(
        async (name) =>
          /favourite-\w+/.exec((await on.row(name).locator('.sheet').getAttribute('class')) ?? '')?.[0],
      ),
    );
  const expected = ['favourite-yellow', 'favourite-hide'];
  await card.swipe(favourite, 90);
  await card.swipe(hidden, -90);
  await expect.poll(looks(card)).toEqual(expected);
  // Their upload begins at once.
  await page.waitForTimeout(3000);
  await page.reload();
  await card.waitForOdds();
  expect(await card.shown()).toBe(race);
  await expect.poll(looks(card)).toEqual(expected);

  const second = await openRaceCard({ expectedErrors: [CUT_OFF] });
  await expect.poll(looks(second.card), { timeout: 20_000 }).toEqual(expected);
  await second.card.swipe(favourite, -90);
  await second.card.swipe(hidden, 90);
  await second.page.waitForTimeout(2000);
});

it('plays a replay after the user has agreed, and not before', async () => {
  const { page, card } = await openRaceCard();
  const [race] = racesOfToday().over;
  await card.open(race!);
  const replay = card.top.getByRole('button', { name: 'Replay' });
  await replay.click();
  await card.alert.getByRole('button', { name: 'Cancel' }).click();
  await card.alert.waitFor({ state: 'detached' });
  expect(await page.locator('video').count()).toBe(0);
  await replay.click();
  await card.alert.getByRole('button', { name: 'Agree' }).click();
  const day = new Date(Date.now() + 8 * 3_600_000).toISOString().slice(0, 10).replaceAll('-', '');
  const number = String(race).padStart(2, '0');
  const path = `${day.slice(0, 4)}/${day}/${number}/eng/replay-full_${day}_${number}_eng_`;
  expect(await page.locator('video').getAttribute('src')).toContain(path);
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
  const old = await card.oddsTime.innerText();
  await card.top.page().waitForTimeout(4000);
  expect(await card.oddsTime.innerText()).toBe(old);
  expect(await card.names()).toEqual(names);
  await context.unroute('**/rest/**');
  await control('sockets', 'resume');
  await expect.poll(() => card.oddsTime.innerText(), { timeout: 60_000 }).not.toBe(old);
  expect(await card.top.locator('.old').count()).toBe(0);
});

it('fits every width in every language', async () => {
  const { page } = await openRaceCard({ expectedErrors: [CUT_OFF] });
  for (const language of ['EN', 'ZH_TW', 'ZH_CN']) {
    await page.evaluate((code) => (localStorage['value.lang'] = `9 "${code}"`), language);
    await page.reload();
    await page.locator('runner-list article').first().waitFor();
    for (const width of [390, 820, 1024, 1180]) {
      await page.setViewportSize({ width, height: 820 });
      await page.waitForTimeout(300);
      expect(await page.evaluate(partsOutOfSight)).toEqual([]);
    }
  }
});

/** Runs in the page: what stands beyond the left or right edge of the window, but for strips that scroll. */
function partsOutOfSight(): string[] {
  const parts = document.querySelectorAll(
    'main-header button, page-race-cards button, runner-list .win, runner-list .name',
  );
  return [...parts]
    .filter((part) => part.checkVisibility() && !part.closest('.actions, .ui-strip, .at-start, .at-end'))
    .filter((part) => {
      const { left, right } = part.getBoundingClientRect();
      return left < -1 || right > innerWidth + 1;
    })
    .map((part) => part.outerHTML.slice(0, 120));
}
