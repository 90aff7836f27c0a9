/*
 * End-to-end tests follow the race card through quick changes of race, its order by odds, the list
 * of races and the consent for replays. Where a wrong state might last a single frame, changeRaces
 * runs inside the page and returns the states it saw, which are compared with the names from
 * runnersOf. The other tests act through the card's locators and wait for what should appear or
 * go. The steps about consent depend on their order, as an answer that is kept changes what later
 * taps do.
 */
import { expect, it } from 'vitest';
import { openRaceCard } from './support/open-race-card';
import { pageTime } from './support/page-time';
import { hongKongTime, racesOfToday, runnersOf } from './support/race-card';

it('never shows a runner of one race under another, however fast the races change', async () => {
  const { page, context, card } = await openRaceCard();
  const devTools = await context.newCDPSession(page);
  // Makes the processor six times slower, so that a state between two races has more time to be
  // seen.
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: 6 });
  // Nothing is read ahead yet.
  await page.reload();
  await card.race(3).waitFor();
  // Only the source of changeRaces reaches the page, so it can use nothing else from this module;
  // the races and the last name go in as an argument.
  const pictures = await page.evaluate(changeRaces, { races: [3, 5, 3], last: runnersOf(3).at(-1)! });
  // The rows that fit the screen come first.
  for (const { race, names } of pictures) expect(names).toEqual(runnersOf(race).slice(0, names.length));
  // The loop above accepts a card that is partly filled; this asks that the whole list was shown
  // at least once.
  expect(pictures).toContainEqual({ race: 3, names: runnersOf(3) });
  // Two changes before the first is painted: a tap on race 4, and the arrow back to 3.
  await page.evaluate(() => {
    document.querySelectorAll<HTMLElement>('main-header .race')[3]!.click();
    document.querySelector<HTMLElement>('page-race-cards arrows button')!.click();
  });
  // With no races to tap it only watches, until the last runner of race 3 is there and for three
  // seconds more.
  const third = await page.evaluate(changeRaces, { races: [], last: runnersOf(3).at(-1)! });
  for (const { race, names } of third)
    expect({ race, names }).toEqual({ race: 3, names: runnersOf(3).slice(0, names.length) });
  expect(third).toContainEqual({ race: 3, names: runnersOf(3) });
});

it('keeps the order by odds, and the result for races that have one', async () => {
  const { card } = await openRaceCard({ size: 'tablet' });
  const { over, next } = racesOfToday();
  // Its odds stand still.
  await card.open(over[0]!);
  await card.waitForOdds();
  await card.orderBy('Odds');
  const odds = async () => (await card.winOdds()).filter((value) => value > 0);
  // 2.5, 4, 12 passes and 4, 2.5, 12 does not. The comparator is needed, as a plain sort goes by
  // text and would put 12 before 4.
  await expect
    .poll(odds)
    .toSatisfy((shown: number[]) => shown.join() === shown.toSorted((a, b) => a - b).join());

  await card.top.getByRole('button', { name: 'Result', exact: true }).click();
  await card.medals.first().waitFor();
  await card.open(next);
  await card.top.locator('.orderButton', { hasText: 'Odds' }).waitFor();
  await expect.poll(() => card.medals.count()).toBe(0);
  // With results shown, too: only beside how a horse ran today must its last run be short.
  await card.rows.getByText('days ago').first().waitFor();
});

it('closes the list of races by a tap beside it, which opens nothing there', async () => {
  const { page, card } = await openRaceCard();
  const menu = card.top.locator('race-dropdown-menu');
  await menu.getByRole('button').click();
  await menu.getByRole('menu').waitFor();
  // Measured with the menu open and clicked by coordinates: a click on the locator would first
  // wait until nothing covers the button.
  const name = (await card.rows.first().locator('h3 button').boundingBox())!;
  await page.mouse.click(name.x + name.width / 2, name.y + name.height / 2);
  await menu.getByRole('menu').waitFor({ state: 'detached' });
  // A page opened by mistake needs time to change the address; checked at once, the path would
  // prove little.
  await pageTime(page, 500);
  expect(new URL(page.url()).pathname).toBe('/race-cards');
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
  // The day 2026-03-05 becomes 20260305 and race 7 becomes 07, so the path starts with
  // 2026/20260305/07/eng/.
  const day = hongKongTime().slice(0, 10).replaceAll('-', '');
  const number = String(race).padStart(2, '0');
  const path = `${day.slice(0, 4)}/${day}/${number}/eng/replay-full_${day}_${number}_eng_`;
  await expect.poll(() => page.locator('video').getAttribute('src')).toContain(path);

  const close = async () => {
    await page.getByRole('button', { name: 'Close', exact: true }).click();
    await page.locator('app-media-player').waitFor({ state: 'detached' });
  };
  await close();
  // Agreeing once is not remembered: the alert must come again, and this time the box is ticked.
  await replay.click();
  await card.alert.getByRole('checkbox', { name: 'Don’t ask again' }).click();
  await answer('Agree');
  await page.locator('video').waitFor();
  await close();
  // No answer is given here, so the video can appear only if the alert stays away.
  await replay.click();
  await page.locator('video').waitFor();
  await close();
  // What was ticked for the replay does not cover the photo finish, which must still ask.
  await card.top.getByRole('button', { name: 'Photo finish' }).first().click();
  await card.alert.waitFor();
});

interface Picture {
  race: number;
  names: string[];
}

/**
 * Runs in the page: taps race after race, waits for the last runner, and gives each state of the card that a frame
 * showed, but for empty ones.
 */
async function changeRaces(wanted: { races: number[]; last: string }): Promise<Picture[]> {
  // Looked up afresh on every call, so that tabs drawn anew are found.
  const tabs = () => [...document.querySelectorAll<HTMLElement>('main-header .race')];
  const pictures = new Map<string, Picture>();
  const look = async () => {
    await new Promise(requestAnimationFrame);
    // Without a current tab findIndex gives -1, and the race is 0.
    const race = tabs().findIndex((tab) => tab.ariaCurrent) + 1;
    const rows = document.querySelector('runner-list')?.querySelectorAll('h3') ?? [];
    const names = Array.from(rows, (row) => row.ariaLabel!);
    // The key joins race and names: the same state is stored once, while the names of one race
    // under another get an entry of their own.
    if (names.length) pictures.set(`${race} ${names}`, { race, names });
    return names.at(-1);
  };
  for (const race of wanted.races) {
    tabs()[race - 1]!.click();
    await look();
  }
  // The work is done in the condition. If the wanted name never comes last, only the time limit of
  // the test ends this.
  while ((await look()) !== wanted.last);
  // What was asked for before must not come after.
  for (const end = performance.now() + 3000; performance.now() < end;) await look();
  return [...pictures.values()];
}
