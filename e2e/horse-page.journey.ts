/*
 * Opens a runner from the race card and moves on from there: through other runners and races and
 * back again, by arrows, through the sections, and with taps faster than a slow phone can follow.
 * openHorse leads to the page and remembers where the row stood; shows waits until the parts of
 * the page agree on one runner. The later journeys measure scroll positions, so their steps build
 * on each other and cannot change places.
 */
import { expect, it } from 'vitest';
import { type DeviceOptions } from './support/device';
import { HorsePage } from './support/horse-page';
import { NotesEditor } from './support/notes-editor';
import { CUT_OFF, openRaceCard } from './support/open-race-card';
import { pageTime } from './support/page-time';
import { racesOfToday, runnersOf } from './support/race-card';

/** A race of fourteen. */
const FULL_FIELD = 5;

/** A member who taps on a runner of a race card. */
async function openHorse(race: number, runner: number, options: DeviceOptions = {}) {
  // The options come last, so a caller can replace the expected errors as well as choose a device.
  const { page, card } = await openRaceCard({ expectedErrors: [CUT_OFF], ...options });
  if ((await card.shown()) !== race) await card.open(race);
  const row = card.rows.nth(runner - 1);
  await row.scrollIntoViewIfNeeded();
  // Measured after scrolling and before the tap, since this is the height at which the row must
  // stand again on the way back.
  const place = (await row.boundingBox())!.y;
  await row.getByRole('heading').getByRole('button').click();
  const horse = new HorsePage(page);
  await shows(horse, runner);
  return { page, card, horse, row, place };
}

/** Strip, head and section all speak of this runner. */
async function shows(horse: HorsePage, runner: number): Promise<void> {
  // Polled, because the three parts need not change at the same moment. For runner 9 the text has
  // to become "9 9 9".
  await expect.poll(() => horse.numbers()).toBe([runner, runner, runner].join(' '));
}

it('goes back through runners and races to the race card, where it was', async () => {
  const { card, horse, row, place } = await openHorse(FULL_FIELD, 12);
  for (const runner of [9, 13]) {
    await horse.runner(runner).click();
    await shows(horse, runner);
  }
  await horse.race(FULL_FIELD + 1).click();
  // Another race opens at its first runner.
  await shows(horse, 1);
  await expect.poll(() => horse.shown()).toBe(FULL_FIELD + 1);
  await horse.runner(2).click();
  await shows(horse, 2);
  // The way here in reverse: 12, 9 and 13 in the full field, then 1 and 2 in the next race. Four
  // steps back lead to runner 12, and a fifth leaves for the race card.
  for (const [race, runner] of [
    [FULL_FIELD + 1, 1],
    [FULL_FIELD, 13],
    [FULL_FIELD, 9],
    [FULL_FIELD, 12],
  ] as const) {
    await horse.back();
    await shows(horse, runner);
    await expect.poll(() => horse.shown()).toBe(race);
  }
  await horse.back();
  await card.top.waitFor();
  await expect.poll(() => card.shown()).toBe(FULL_FIELD);
  await expect.poll(async () => (await row.boundingBox())?.y).toBe(place);
});

it('steps from runner to runner by the arrows of a phone, and the strip follows', async () => {
  const { horse } = await openHorse(FULL_FIELD, 7);
  await horse.top.getByRole('button', { name: 'Next', exact: true }).click();
  await shows(horse, 8);
  await horse.top.getByRole('button', { name: 'Previous', exact: true }).click();
  await shows(horse, 7);
});

it('keeps the place in a section when it jumps by itself, and the header of a phone as it is', async () => {
  const { page } = await openRaceCard({ expectedErrors: [CUT_OFF] });
  const horse = new NotesEditor(page);
  await horse.openRecords();
  const heightOfHeader = async () =>
    Math.round((await horse.top.locator('ion-header').boundingBox())!.height);
  const height = await heightOfHeader();
  // At least six runners remain after leaving out the one that is open, and goOn takes one at each
  // of its six calls below. A further call could find the list empty.
  const others = [1, 2, 3, 4, 5, 6, 7].filter((runner) => runner !== horse.horse.runner);
  const goOn = async () => {
    const runner = others.shift()!;
    // A real click would first scroll the tab into view and so move what is being measured. The
    // event reaches it without that.
    await horse.runner(runner).dispatchEvent('click');
    // As a set, the numbers may stand on the page any number of times, as long as they are all the
    // same.
    await expect
      .poll(async () => new Set((await horse.numbers()).split(' ')))
      .toEqual(new Set([`${runner}`]));
  };
  const room = () =>
    horse.top.evaluate(async (top) => {
      const { scrollHeight, scrollTop, clientHeight } = await top
        .querySelector('ion-content')!
        .getScrollElement();
      // The pixels still left below: 2000 high, scrolled by 600 in a window of 800, leaves 600.
      return scrollHeight - scrollTop - clientHeight;
    });
  const scroll = async (way: number) => {
    // A section that is not read yet would not move.
    await expect.poll(room).toBeGreaterThanOrEqual(way);
    // The wheel turns whatever is under the pointer, so the pointer goes below the header and onto
    // the content.
    await page.mouse.move(200, height + 100);
    await page.mouse.wheel(0, way);
  };
  /** Of the page, and of its header. */
  const places = async () => {
    // Lets movements come to rest, as a reading taken at once could catch the page half way.
    await pageTime(page, 500);
    return horse.top.evaluate(async (top) => {
      const { scrollTop } = await top.querySelector('ion-content')!.getScrollElement();
      return [scrollTop, top.querySelector('ion-header')!.getBoundingClientRect().top].map(Math.round);
    });
  };

  // Down by the height of the header and 200 more, then up by that height, leaves the page at 200
  // with the whole header back. A header of 180 gives 380 and then 200.
  await scroll(height + 200);
  await expect.poll(async () => (await places())[0]).toBe(height + 200);
  await scroll(-height);
  await expect.poll(places).toEqual([200, 0]);
  const filter = horse.top.getByLabel('Races shown');
  await filter.selectOption({ label: 'Placed' });
  // The shorter list starts at the top. Taking the filter back must bring the 200 back too, with
  // the header in sight both times.
  await expect.poll(places).toEqual([0, 0]);
  await filter.selectOption({ label: 'All' });
  await expect.poll(places).toEqual([200, 0]);
  await goOn();
  expect((await places())[1]).toBe(0);

  const choose = async (section: string) => {
    await horse.top.locator('horse-details-category-tabs .chosen').click();
    await page.getByRole('menuitemradio', { name: section }).click();
  };
  for (const section of ['Pedigree', 'Statistics']) {
    await choose(section);
    await scroll(200);
    // The header leaves pixel by pixel with the page, so 200 down puts its top at -200. This also
    // shows that the chosen section began at 0.
    await expect.poll(places).toEqual([200, -200]);
    await goOn();
    expect(await places()).toEqual([200, -200]);
  }

  // Here, it is the block of comments that keeps its place, and the page moves.
  await choose('Pros & cons');
  // Measured anew, since the header need not be as high in this section as in the first. Its top
  // stands at minus its height when it is wholly out of sight.
  const away = -(await heightOfHeader());
  await scroll(1000);
  await expect.poll(async () => (await places())[1]).toBe(away);
  // A turn back by 100 brings out 100 pixels of the header, and this part must stay as it is while
  // the runners change.
  await scroll(-100);
  await expect.poll(async () => (await places())[1]).toBe(away + 100);
  const [former] = await places();
  for (let runner = 0; runner < 3; runner++) {
    await goOn();
    expect((await places())[1]).toBe(away + 100);
  }
  expect((await places())[0]).not.toBe(former);
});

it('speaks of the last of ten runners alone, however fast they were tapped on a slow phone', async () => {
  const { page, horse } = await openHorse(FULL_FIELD, 1, { size: 'tablet' });
  const names = runnersOf(FULL_FIELD);
  const devTools = await page.context().newCDPSession(page);
  // Makes the processor six times slower for this page, so that taps 100 milliseconds apart can
  // overtake the work they cause.
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: 6 });
  // By the page's own hand: each of these clicks would wait for the one before.
  const seen = await page.evaluate(async () => {
    const tabs = document.querySelectorAll<HTMLElement>('page-in-race-horse-details span.tab');
    const mixed: string[] = [];
    // Leaves out the first tab, which is open already, and taps the ten from index 1 to 10. These
    // are the runners 2 to 11.
    for (const tab of [...tabs].slice(1, 11)) {
      tab.click();
      await new Promise((resolve) => setTimeout(resolve, 100));
      const head = document.querySelector<HTMLElement>('page-in-race-horse-details ion-header section');
      const number = head?.querySelector('.silks b')?.textContent;
      const isSeen = head && getComputedStyle(head).visibility === 'visible';
      // A head may be hidden while it changes. What counts as mixed is a visible one with another
      // number than the tab just tapped.
      if (isSeen && number !== tab.querySelector('b')!.textContent) mixed.push(`${number}`);
    }
    return mixed;
  });
  expect(seen).toEqual([]);
  await shows(horse, 11);
  // Names count from 0, so names[10] belongs to runner 11, the last one tapped.
  await expect.poll(() => horse.head.getByRole('heading').innerText()).toBe(names[10]);
});

it('reads the new odds in head and strip as they come, and speaks the language that is chosen', async () => {
  // An outsider: its odds move with every frame, a favourite's may stand for minutes.
  const { page, horse } = await openHorse(racesOfToday().next, 3);
  const odds = () =>
    Promise.all(
      ['span.chosen', 'ion-header section'].map((part) =>
        horse.top.locator(part).locator('runner-odds, win-place .odds').allInnerTexts(),
      ),
    );
  // The first of the two lists is that of the strip. It must hold a digit, or a change from no
  // odds to some would pass for a movement.
  const [first] = await odds();
  expect(first!.join()).toMatch(/\d/);
  await expect.poll(async () => (await odds())[0]!.join()).not.toBe(first!.join());
  // Each list becomes one string, and a set of size 1 means that strip and head read alike.
  // Polled, since one may be ahead of the other for a moment.
  await expect.poll(async () => new Set((await odds()).map(String)).size).toBe(1);

  const draw = horse.head.locator('.draw dd');
  await expect.poll(() => draw.innerText()).toMatch(/^\d+$/);
  // Sent straight to the entry, so the side menu need not be opened first.
  await page.locator('app-side-menu [lang="zh-Hant-HK"]').dispatchEvent('click');
  // In Chinese the draw stands in a circle, 7 as ⑦. The range covers 1 to 20.
  await expect.poll(() => draw.innerText()).toMatch(/^[①-⑳]$/);
  const { y, height } = (await horse.top.locator('ion-header').boundingBox())!;
  const section = (await horse.top.locator('ion-content .ui-card').first().boundingBox())!;
  // After the change of language the first card must still begin below the header, not under it.
  expect(section.y).toBeGreaterThanOrEqual(y + height);
});
