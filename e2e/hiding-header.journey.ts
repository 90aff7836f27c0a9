import { expect, it } from 'vitest';
import { openGallery } from './support/gallery';
import { openRaces } from './support/open-race-card';
import { RaceCard } from './support/race-card';

const gallery = openGallery();
/** A race of fourteen. */
const FULL_FIELD = 5;

/** A race card, with the pointer on its runners. */
async function readRaceCard(size: 'phone' | 'tablet') {
  const { page } = await openRaces({ size });
  const card = new RaceCard(page);
  const { top, rows } = card;
  // A small field would be in sight as a whole.
  await card.open(FULL_FIELD);
  await rows.first().hover();
  const header = top.locator('ion-header');
  const topOf = async (part: typeof header) => (await part.boundingBox())!.y;
  return { page, header, firstRow: rows.first(), heads: top.locator('horse-head').first(), topOf };
}

it('makes room on a phone while one reads on, and comes back with the first turn upwards', async () => {
  const { page, header, firstRow, heads, topOf } = await readRaceCard('phone');
  const { height } = (await header.boundingBox())!;
  await expect.poll(() => topOf(firstRow)).toBeGreaterThanOrEqual(height);
  await page.mouse.wheel(0, 600);
  await expect.poll(() => topOf(header)).toBe(-height);
  await expect.poll(() => topOf(heads)).toBe(0);
  // On its side it has another height, and no edge of it may peep out.
  const end = () => header.evaluate((it) => Math.round(it.getBoundingClientRect().bottom));
  await page.setViewportSize({ width: 844, height: 390 });
  await expect.poll(async () => (await header.boundingBox())!.height).not.toBe(height);
  await expect.poll(end).toBe(0);
  await page.setViewportSize({ width: 390, height: 844 });
  await expect.poll(async () => [await topOf(header), await topOf(heads)]).toEqual([-height, 0]);
  await page.mouse.wheel(0, -height);
  await expect.poll(() => topOf(header)).toBe(0);
  await expect.poll(() => topOf(heads)).toBe(height);
  // Nor does it take the names of the columns along when it gets lower half way out.
  await page.mouse.wheel(0, height - 4);
  await expect.poll(() => topOf(header)).toBe(4 - height);
  await page.setViewportSize({ width: 844, height: 390 });
  await expect.poll(async () => [await end(), await topOf(heads)]).toEqual([0, 0]);
});

it('keeps still under a tap while it is partly out of sight, and the race opens', async () => {
  const { page, header, topOf } = await readRaceCard('phone');
  await page.evaluate(() => (document.activeElement as HTMLElement).blur());
  await page.mouse.wheel(0, 30);
  await expect.poll(() => topOf(header)).toBe(-30);
  const card = new RaceCard(page);
  const { x, y, width, height } = (await card.race(FULL_FIELD + 1).boundingBox())!;
  await page.touchscreen.tap(x + width / 2, y + height / 2);
  await expect.poll(() => card.shown()).toBe(FULL_FIELD + 1);
});

it('stays where it is on a tablet', async () => {
  const { page, header, firstRow, topOf } = await readRaceCard('tablet');
  // On a higher one, the whole field would be in sight.
  await page.setViewportSize({ width: 1180, height: 480 });
  const before = await topOf(firstRow);
  await page.mouse.wheel(0, 600);
  await expect.poll(() => topOf(firstRow)).toBeLessThan(before);
  await expect.poll(() => topOf(header)).toBe(0);
});

it('hears a finger swipe upwards, which scrolls the page as well', async () => {
  const page = await gallery.newPage({ viewport: { width: 390, height: 800 } });
  await page.goto('/reading');
  await page.getByText('Line 1', { exact: true }).hover();
  const finger = await page.context().newCDPSession(page);
  // A swipe is quick: the finger has a clock of its own, whatever the machine's pace.
  let timestamp = Date.now() / 1000;
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...at: number[]) => {
    timestamp += 0.02;
    const touchPoints = at.map((y) => ({ x: 200, y }));
    return finger.send('Input.dispatchTouchEvent', { type, touchPoints, timestamp });
  };
  await touch('touchStart', 600);
  for (let y = 560; y >= 320; y -= 40) await touch('touchMove', y);
  await touch('touchEnd');
  await page.getByText('Swiped: up').waitFor({ state: 'attached' });
  const lineTop = async () => (await page.getByText('Line 1', { exact: true }).boundingBox())!.y;
  await expect.poll(lineTop).toBeLessThan(0);
});
