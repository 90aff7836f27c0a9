/*
 * Two end-to-end tests check the statistics on the race card: the medals beside the horses of a
 * finished race, and the marking of a horse and the folding of the box. medalsByHorse reads the
 * tables into pairs of name and picture, which the first test holds against the order of the rows
 * by result.
 */
import type { Locator } from 'playwright-core';
import { expect, it } from 'vitest';
import { CUT_OFF, openRaceCard } from './support/open-race-card';
import { racesOfToday } from './support/race-card';

it('gives medals to the first four of a race that is over, unless its result is hidden', async () => {
  const { card } = await openRaceCard({ expectedErrors: [CUT_OFF] });
  const box = card.top.locator('stat-race-card');
  await box.getByRole('row').getByRole('button').first().waitFor();
  // Waits for all six tables, as a box still being filled would have no pictures either.
  await expect.poll(() => box.getByRole('table').count()).toBe(6);
  expect(await box.locator('img').count()).toBe(0);

  await card.open(racesOfToday().over[0]!);
  await card.orderBy('Result');
  await expect.poll(() => card.medals.count()).toBe(4);
  // Read after the four medals are there, when the rows stand in the order of the result.
  const byResult = await card.names();
  await box.locator('img').first().waitFor();
  const lines = await medalsByHorse(box);
  expect(lines.length).toBeGreaterThan(8);
  for (const [name, medal] of lines) {
    // Second place asks for ico-medals-small-2.svg, fifth for no picture. A name missing from the
    // rows gives place 0 and fails, as no medal has that number.
    const place = byResult.indexOf(name) + 1;
    expect([name, medal]).toEqual([name, place <= 4 ? `ico-medals-small-${place}.svg` : undefined]);
  }

  await card.top.getByRole('button', { name: 'Hide the result' }).click();
  await expect.poll(() => box.locator('img').count()).toBe(0);
});

it('marks a horse for all views, and stays folded over a restart', async () => {
  const { page, card } = await openRaceCard({ expectedErrors: [CUT_OFF] });
  const line = card.top.locator('stat-race-card tbody tr:has(th button)').first();
  const horse = line.getByRole('button', { name: 'Mark this horse' });
  const name = await line.getByRole('rowheader').innerText();
  // Reads the colour as painted, so a class without any effect on the row would not pass.
  const colour = () => line.evaluate((row) => getComputedStyle(row).backgroundColor);
  const plain = await colour();
  await horse.click();
  await page.getByRole('button', { name: 'Pink' }).click();
  await card.top.locator('stat-race-card tr.favourite-pink', { hasText: name }).first().waitFor();
  expect(await colour()).not.toBe(plain);
  await card.rows.filter({ hasText: name }).locator('.favourite-pink').waitFor();

  // Found only while unfolded; after the reload the same button is looked for as folded, which
  // shows that the state was kept.
  const fold = card.top.getByRole('button', { name: 'Stats', expanded: true });
  await fold.click();
  await page.reload();
  await card.waitForOdds();
  await card.top.getByRole('button', { name: 'Stats', expanded: false }).click();
  await horse.waitFor();
});

/** The last table names jockeys and trainers instead. */
function medalsByHorse(box: Locator): Promise<[name: string, medal?: string][]> {
  // evaluateAll does not wait, so the caller first waits for a picture. A line without one gives
  // undefined; otherwise the file name is what follows the last slash.
  return box
    .locator('table:not(:last-child) tr:has(.num)')
    .evaluateAll((lines) =>
      lines.map((line) => [
        line.querySelector('th')!.textContent!.trim(),
        line.querySelector('img')?.src.split('/').at(-1),
      ]),
    );
}
