/*
 * Goes from a horse's form to the trial it ran in, changes batch, year and day there, and returns
 * to the same record. `TrialDay` reads the visible trial page, while the journey keeps texts from
 * before each change to compare with those after it. Names, day and distance are taken from the
 * page itself, so no particular horse or date is needed.
 */
import type { Locator, Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { fits } from './support/fits';
import { HorsePage } from './support/horse-page';
import { CUT_OFF, openRaceCard } from './support/open-race-card';

/** The page of a trial day. */
class TrialDay {
  readonly top: Locator;

  constructor(page: Page) {
    // Leaves out pages that Ionic keeps in the document but does not show.
    this.top = page.locator('page-barrier-trial:not(.ion-page-hidden, .ion-page-invisible)');
  }

  choice(name: 'Year' | 'Month' | 'Day'): Locator {
    return this.top.getByLabel(name, { exact: true });
  }

  get horses(): Locator {
    return this.top.locator('barrier-trial-table li h3');
  }

  /** What the chooser says. */
  async day(): Promise<string> {
    return (await this.top.locator('day-chooser label > span').allInnerTexts()).join(' ').trim();
  }
}

it('goes from a horse to its trial, to the other batches and to any other day', async () => {
  const { page, card } = await openRaceCard({ size: 'tablet', expectedErrors: [CUT_OFF] });
  // The next race is for new horses, which have run in trials alone.
  const name = card.rows.first().getByRole('heading').getByRole('button');
  // Kept to recognise the horse among the runners of its trial.
  const ownName = await name.getAttribute('aria-label');
  await name.click();
  const horse = new HorsePage(page);
  await horse.top.locator('horse-details-category-tabs').getByRole('button', { name: /^Form/ }).click();
  const row = horse.top.locator('horse-form-records-barrier-trial .record').first();
  const date = await row.locator('.date').innerText();
  await row.click();

  const trial = new TrialDay(page);
  await trial.horses.first().waitFor();
  await expect.poll(() => trial.top.locator('li[aria-current] h3').innerText()).toBe(ownName);
  const dayShown = await trial.day();
  // The day is the third word of the chooser. Going through `Number` drops a leading zero: a date
  // that begins with 07 must show as 7.
  expect(dayShown.split(' ').at(2)).toBe(String(Number(date.slice(0, 2))));

  // Its alert has a bell, as wherever the horse is named.
  const own = trial.top.locator('li[aria-current]');
  await own.getByRole('button', { name: 'Write a note' }).press('Enter');
  const note = page.locator('page-edit-racing-notes');
  await note.getByRole('switch').click();
  await note.getByRole('button', { name: 'Save' }).click();
  await own.getByRole('heading').getByRole('button', { name: 'Racing alert' }).waitFor();

  // Another batch changes head and table together.
  const field = await trial.horses.allInnerTexts();
  const other = trial.top.locator('[role=tab][aria-selected=false]').first();
  // The tab ends in the distance: one ending in 1200 must lead to a heading that contains 1200m.
  const metres = /\d+$/.exec(await other.innerText())![0];
  await other.click();
  await expect.poll(() => trial.horses.allInnerTexts()).not.toEqual(field);
  await expect.poll(() => trial.top.locator('trial-head h2').innerText()).toContain(`${metres}m`);

  // Last year lands on its last month, last day and first batch.
  await trial.choice('Year').selectOption({ index: 0 });
  await expect.poll(() => trial.choice('Month').inputValue()).toMatch(/-12$/);
  const lastBatch = trial.top.locator('[role=tab][aria-selected=true]');
  await expect.poll(() => lastBatch.innerText()).toMatch(/^Batch 1/);
  // Serves as the yardstick for the quick changes below, which end on the same year.
  const lastYear = await trial.horses.allInnerTexts();

  // Through the years faster than they can be read: the last choice counts.
  const year = trial.choice('Year');
  // All four changes are sent within one call, with no pause for an answer. The order 1, 0, 1, 0
  // ends on last year, so a late answer for index 1 must not replace its table.
  await year.evaluate((select: HTMLSelectElement) => {
    for (const index of [1, 0, 1, 0]) {
      select.selectedIndex = index;
      select.dispatchEvent(new Event('change'));
    }
  });
  await expect.poll(() => trial.horses.allInnerTexts()).toEqual(lastYear);
  // The chooser has to agree with the table, not just the table with the last choice.
  expect(await year.evaluate((select: HTMLSelectElement) => select.selectedIndex)).toBe(0);
  await fits(page);

  await page.evaluate(() => history.back());
  await row.waitFor();
  // The first five characters of the date are enough to know the record again.
  await expect.poll(() => row.locator('.date').innerText()).toContain(date.slice(0, 5));
});
