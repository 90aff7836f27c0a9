/*
 * Opens the statistics of a horse with many runs and checks that the figures agree with one
 * another and with the races listed. It then turns to the runs abroad: their replay can be
 * declined, a note on one counts for the horse, and they can be hidden among the form records.
 */
import { expect, it } from 'vitest';
import { fits } from './support/fits';
import { openSection } from './support/open-section';
import { runnerBy } from './support/race-card';

/**
 * Counts the rows of the same horse for each runner of Tonight. Sorted downwards, the horse with
 * the most runs comes first, which gives several seasons to add up.
 */
const RUNS = '(SELECT COUNT(*) FROM RaceHorse o WHERE o.HorseID = Tonight.HorseID)';

it('adds up what a horse has done here, and tells what it won abroad', async () => {
  const { page, horse } = await openSection('Statistics', runnerBy(`${RUNS} DESC`));
  const record = horse.top.locator('horse-stat');
  const seasons = record.locator('table').first();
  await seasons.waitFor();
  const figures = async (rows: string) => {
    // The first word of a line is its label and is dropped: "Total 12 1 2 0 3" becomes [12, 1, 2,
    // 0, 3].
    const lines = await seasons.locator(rows).allInnerTexts();
    return lines.map((line) => line.trim().split(/\s+/).slice(1).map(Number));
  };
  const [total] = await figures('tfoot tr');
  const bySeason = await figures('tbody tr');
  expect(bySeason.length).toBeGreaterThan(2);
  // Each column is added up on its own: seasons [3, 1, 0, 1, 1] and [5, 0, 2, 0, 3] need a total
  // of [8, 1, 2, 1, 4].
  expect(total).toEqual([0, 1, 2, 3, 4].map((i) => bySeason.reduce((sum, season) => sum + season[i]!, 0)));
  await record.getByText('That is all on record').scrollIntoViewIfNeeded();
  await expect.poll(() => record.locator('.race:not(.heads)').count()).toBeGreaterThanOrEqual(total![0]!);
  await fits(page);

  await page.setViewportSize({ width: 1180, height: 820 });
  await horse.section('Overseas').click();
  const races = horse.top.locator('overseas-horse-form-records');
  await races.first().waitFor();
  await expect.poll(() => races.count()).toBe(3);
  await races.getByRole('button', { name: 'Replay' }).click();
  await horse.alert.getByRole('button', { name: 'Cancel' }).click();
  await horse.alert.waitFor({ state: 'detached' });
  expect(await page.locator('video').count()).toBe(0);

  // What is ticked in a note speaks for the horse, or against it.
  const editor = page.locator('page-edit-racing-notes');
  await races.first().locator('note-mark button').dispatchEvent('click');
  await editor.locator('.prosBubble').getByRole('checkbox').first().click();
  await editor.getByRole('button', { name: 'Save' }).click();
  await races.first().getByText('for', { exact: true }).waitFor();
  await fits(page);

  // Developers can take them out of the form records, where they stand among the races here.
  await page.setViewportSize({ width: 1180, height: 820 });
  await horse.section('Form').click();
  const records = horse.top.locator('horse-form-records');
  const runs = records.locator('[data-run]');
  await runs.first().waitFor();
  for (let tap = 0; tap < 6; tap++) await page.locator('app-side-menu small').last().dispatchEvent('click');
  // Scrolling goes on until the closing line is there. Before that, runs from abroad could still
  // be missing, and the count of three would mean little.
  while (!(await records.getByText('That is all on record').count()))
    await runs.last().scrollIntoViewIfNeeded();
  await expect.poll(() => records.locator('[data-run^=abroad]').count()).toBe(3);
  await records.getByRole('button', { name: 'Hide Overseas' }).click();
  // first() finds whichever match is left, so it is detached only when none remains.
  await records.locator('[data-run^=abroad]').first().waitFor({ state: 'detached' });
  await records.getByRole('button', { name: 'Show Overseas' }).waitFor();
});
