/*
 * Checks the table that compares the runners of a race by their scores for and against. Comparison
 * switches the view and reads every line in one go as plain data, so that the test can work out
 * for itself which scores should stand out and how a sort should come out. The scores arrive only
 * after the sign-in, so each test waits for a highlighted one before it goes on.
 */
import type { Locator, Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { fits } from './support/fits';
import { CUT_OFF, openRaceCard } from './support/open-race-card';
import { racesOfToday, runnersOf } from './support/race-card';

/** The finesse table, in English. */
class Comparison {
  readonly lines: Locator;

  constructor(private readonly page: Page) {
    this.lines = page.locator('page-race-cards finesse-line');
  }

  async choose(view: 'Compare' | 'Simple'): Promise<void> {
    await this.page.getByRole('button', { name: /^View/ }).click();
    await this.page.getByRole('menuitemradio', { name: view }).click();
    // A phone says once that a tablet shows more.
    if (view === 'Compare') await this.page.getByRole('button', { name: 'OK' }).click();
  }

  sortBy(column: string): Promise<void> {
    return this.page.locator('race-card-finesse-setting .heads').getByText(column, { exact: true }).click();
  }

  /** Each runner's name with its scores, for and against, and which of them are set apart. */
  read() {
    return this.lines.evaluateAll((lines) =>
      lines.map((line) => {
        // Hidden labels are left out, so that a score's index is its column. Scores for and
        // against take turns: even indexes are for, odd ones against.
        const scores = [...line.querySelectorAll('.scores > :not(.ui-hidden)')];
        return {
          name: line.querySelector('h3')!.textContent,
          scores: scores.map((score) => Number(score.textContent)),
          highest: scores.map((score) => score.classList.contains('highest')),
        };
      }),
    );
  }
}

/** Where the scores for a runner by its jockey and trainer stand. */
const JOCKEY_AND_TRAINER = 6;

it('compares the runners, sorts them by a column and sets all of the best apart', async () => {
  const { page, card } = await openRaceCard({ expectedErrors: [CUT_OFF] });
  const comparison = new Comparison(page);
  await comparison.choose('Compare');
  // The alerts of the night come after the sign-in.
  await comparison.lines.locator('.highest').first().waitFor();
  const byNumber = await comparison.read();
  expect(byNumber.map(({ name }) => name)).toEqual(runnersOf(racesOfToday().next));

  // Turns the lines into columns: scores[i] of every runner, in the order of the lines.
  const columns = byNumber[0]!.scores.map((_, i) => byNumber.map(({ scores }) => scores[i]!));
  // Nothing equals Infinity, so no score against a runner is ever expected to stand out. The floor
  // of 1 does the same for a column of zeros: [3, 0, 3] has the best 3, twice, while [0, 0, 0] has
  // the best 1 and no match.
  const best = columns.map((column, i) => (i % 2 ? Infinity : Math.max(1, ...column)));
  expect(byNumber.map(({ highest }) => highest)).toEqual(
    byNumber.map(({ scores }) => scores.map((score, i) => score === best[i])),
  );
  // At least one column must have a shared best score; otherwise the race would not show that all
  // of the best are set apart.
  const shared = columns.filter((column, i) => column.filter((score) => score === best[i]).length > 1);
  expect(shared.length).toBeGreaterThan(0);

  await comparison.sortBy('J/T');
  // The copy keeps byNumber as it was for the later checks. The sort is stable, so runners with
  // equal scores stay in the order of their numbers, and the table has to do likewise.
  const sorted = [...byNumber].sort((a, b) => b.scores[JOCKEY_AND_TRAINER]! - a.scores[JOCKEY_AND_TRAINER]!);
  await expect.poll(() => comparison.read()).toEqual(sorted);

  await comparison.lines.first().getByRole('button', { name: 'Mark this horse' }).click();
  await page.getByRole('button', { name: 'Pink' }).click();
  await comparison.lines.first().locator('.favourite-pink').waitFor();

  await comparison.choose('Simple');
  await card.rows.first().waitFor();
  await expect.poll(() => card.names()).toEqual(byNumber.map(({ name }) => name));
  // The line marked above was the first after sorting, so its runner is sorted[0], wherever it
  // stands in the simple view.
  const marked = card.rows.filter({ hasText: sorted[0]!.name });
  await expect.poll(() => marked.locator('.favourite-pink').count()).toBe(1);
});

it('keeps every runner with its scores and odds at every width, in every language', async () => {
  const { page } = await openRaceCard({ expectedErrors: [CUT_OFF] });
  const comparison = new Comparison(page);
  await comparison.choose('Compare');
  await comparison.lines.locator('.highest').first().waitFor();
  await fits(page);
});
