/*
 * Opens a long past race from a horse's statistics, goes through the views of its result, then
 * visits another runner's page and comes back. The name and the comment read in the first view are
 * kept and compared with what later views show, and the layout is measured along the way.
 */
import type { Locator } from 'playwright-core';
import { expect, it } from 'vitest';
import { fits, misfitsAtEverySize } from './support/fits';
import { HorsePage } from './support/horse-page';
import { openSection } from './support/open-section';
import { runnerBy } from './support/race-card';

/** When a horse that is still to run tonight was last in one of the longest races, which have six sections. */
const LONG_RACE = `CASE WHEN RaceNum > 3 THEN (
  SELECT MAX(Old.RaceDateTime) FROM RaceHorse Past JOIN Race Old ON Old.ID = Past.RaceID
  WHERE Past.HorseID = Tonight.HorseID AND Past.FinishPlace < 15 AND Old.SectionTime6 > 0) END`;

it('tells in four views how a race was run, and keeps the horse in sight that one came from', async () => {
  // The latest such race ranks first. For races 1 to 3 the CASE yields NULL, which SQLite puts
  // last in descending order.
  const { page, horse } = await openSection('Statistics', runnerBy(`${LONG_RACE} DESC`));
  await horse.top.locator('horse-stat button.race').first().click();

  // Ionic leaves covered pages in the document, so they are ruled out here.
  const top = page.locator('page-race-history-n-dividend:not(.ion-page-hidden, .ion-page-invisible)');
  const views = top.locator('race-history-category-tabs').getByRole('tab');
  // nth counts from 0. The first tab needs no tap, as its view is read just as the page opens.
  const [sections, comments, incidents] = [1, 2, 3].map((i) => views.nth(i)) as [Locator, Locator, Locator];
  const runners = top.locator('result-runners tbody');
  const marked = top.locator('result-runners tbody[aria-current]');
  await runners.last().waitFor();
  await expect.poll(() => runners.count()).toBe(14);
  const name = await marked.locator('runner-name').innerText();

  // Four calls above the last two.
  const calls = await marked.locator('run-positions span').allInnerTexts();
  expect(calls.map((line) => line.split(' ').length)).toEqual([4, 2]);
  await marked.locator('.finish').click();
  const comment = await marked.locator('run-details p').first().innerText();
  await fits(page);

  await sections.click();
  await marked.locator('.section6', { hasText: /^\d\d\.\d\d$/ }).waitFor();
  await expect.poll(() => marked.locator('runner-name').innerText()).toBe(name);
  await fits(page);

  await comments.click();
  const said = marked.locator('.comment');
  await said.waitFor();
  // The details in the first view may say more than the comment alone, so containing it is enough.
  expect(comment).toContain(await said.innerText());
  expect(await misfitsAtEverySize(page)).toEqual([]);

  await incidents.click();
  await runners.first().locator('.comment').waitFor();
  expect(await misfitsAtEverySize(page)).toEqual([]);

  // Another runner's page, and back to what one was reading.
  const other = runners.first().locator('runner-name button');
  const otherName = await other.innerText();
  await other.click();
  const next = new HorsePage(page);
  // The button reads like '7 Some Horse'; without the number, 'Some Horse' is looked for in the
  // head.
  await next.head.getByText(otherName.replace(/^\d+ /, '')).first().waitFor();
  await next.back();
  await other.waitFor();
  // Back must restore the chosen view as well as the page.
  await expect.poll(() => incidents.getAttribute('aria-selected')).toBe('true');
});
