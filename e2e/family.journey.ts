/*
 * Checks two sections of a horse's page, the vet records and the pedigree, on horses chosen from
 * the race data. The pieces of SQL are orderings for runnerBy, so each test gets the runner that
 * comes first by them instead of a fixed number. The second test goes from the pedigree to a list
 * of relatives and on to one of them, and compares what it finds after coming back with what it
 * read before.
 */
import type { Locator } from 'playwright-core';
import { expect, it } from 'vitest';
import { fits } from './support/fits';
import { openSection } from './support/open-section';
import { runnerBy } from './support/race-card';

const INJURIES = '(SELECT COUNT(*) FROM HorseInjury i WHERE i.HorseID = Tonight.HorseID)';

it('tells how long ago a horse was hurt and whether it is fit again, and of a healthy one that it is', async () => {
  // The runner with the most injuries comes first. The texts expected below belong to this horse,
  // so they depend on the race data.
  const hurt = runnerBy(`${INJURIES} DESC`);
  const { page, horse } = await openSection('Vet records', hurt);
  const injuries = horse.top.locator('horse-injury-records li');
  await injuries.first().waitFor();
  const column = (name: string) => injuries.locator(`.${name}`).allInnerTexts();
  await expect
    .poll(() => column('daysBetween'))
    .toEqual(['12 days ago', '189 days ago', '230 days ago', 'Over 999 days ago']);
  const passed = await column('passExamDate');
  expect(passed.map((text) => /\d\d\/\d\d\/\d\d$/.test(text))).toEqual([true, true, true, true]);
  // A comparison is 1 or 0 in SQLite, so DESC puts the runners of the same race first, and among
  // them the one with the fewest injuries. It has to be the same race, since the page is told only
  // a runner's number.
  await horse.runner(runnerBy(`RaceNum = ${hurt.race} DESC, ${INJURIES}`).runner).click();
  await horse.top.getByText('No injury on record').waitFor();
  await horse.runner(hurt.runner).click();
  await injuries.first().waitFor();
  await fits(page);
});

/** Behind most of its sire's other offspring on turf: it was never placed, and they are many. */
const OUTRUN = `(SELECT (Race.Track > 0 AND own.GoodFirm_W + own.GoodFirm_Q + own.GoodFirm_P + own.YieldHeavy_W + own.YieldHeavy_Q + own.YieldHeavy_P = 0)
  * (SELECT COUNT(*) FROM SireDamResult o WHERE o.SireID = own.SireID AND o.RaceCourse = 0 AND o.GoodFirm_W + o.GoodFirm_Q + o.GoodFirm_P > 0)
  FROM SireDamResult own WHERE own.HorseID = Tonight.HorseID AND own.RaceCourse = 0)`;

it('ranks a horse among its relatives, and finds all as it was after a look at one of them', async () => {
  // The first factor is 1 for a horse never placed on turf and otherwise 0, the second counts its
  // sire's offspring that were. Unplaced with 40 such relatives gives 40; a placed horse gives 0
  // and comes last.
  const { page, horse } = await openSection('Form', runnerBy(`${OUTRUN} DESC`));
  // Relatives open in detail all the same.
  const view = horse.top.getByRole('combobox', { name: 'View' });
  // Chosen so that the detailed view found on the relative's page further down cannot be a mere
  // leftover.
  await view.selectOption({ label: 'Simple' });
  await horse.section('Pedigree').click();
  const sire = horse.top.locator('pedigree .ancestor').first();
  await sire.waitFor();
  await fits(page);
  await page.setViewportSize({ width: 1024, height: 768 });
  await sire.click();

  const relatives = page.locator('page-horse-pedigree-popover');
  const sameSire = relatives.locator('section', { hasText: 'Same sire' }).last();
  const rows = sameSire.locator('[role=row]:not(.heads)');
  await rows.first().waitFor();
  const rankOf = async (row: Locator) => Number(await row.locator('.rank').innerText());
  // The short list has ten rows and then the horse itself, which ranks lower. That is why its rank
  // must be above 10 and also be that of the last row.
  await expect.poll(() => rows.count()).toBe(11);
  const rank = await rankOf(rows.and(relatives.locator('[aria-current]')));
  expect(rank).toBeGreaterThan(10);
  await expect.poll(() => rankOf(rows.last())).toBe(rank);

  await sameSire.getByRole('button', { name: /^Show all/ }).click();
  // In the full list the place follows from the rank: rank 25 is row 24, counted from 0, and the
  // relative just above it is row 23.
  const own = rows.nth(rank - 1);
  await expect.poll(() => own.getAttribute('aria-current')).toBe('true');
  await own.scrollIntoViewIfNeeded();
  // Measured after scrolling. The same height after coming back shows that both the full list and
  // its scroll position were kept.
  const place = (await own.boundingBox())!.y;
  const relative = rows.nth(rank - 2).getByRole('button');
  const name = await relative.innerText();
  await relative.click();
  await horse.head.getByText(name).waitFor();
  await expect.poll(() => view.locator('option:checked').textContent()).toContain('Detailed');
  await horse.back();
  await expect.poll(async () => (await own.boundingBox())?.y).toBe(place);
  await fits(page);
  const track = () => relatives.getByRole('tab', { selected: true }).last().innerText();
  const first = await track();
  const seen = [first];
  for (const arrow of ['Next', 'Next', 'Next', 'Previous']) {
    await relatives.getByRole('button', { name: arrow }).click();
    // Waits until the track has changed before it is noted, or the former one could be noted
    // twice.
    await expect.poll(track).not.toBe(seen.at(-1));
    seen.push(await track());
  }
  // There are three tracks and the arrows go round. From A, three times Next gives B, C and A
  // again, and Previous leads back to C, so `seen` is A, B, C, A, C.
  expect(new Set(seen).size).toBe(3);
  expect(seen.slice(3)).toEqual([first, seen[2]]);
  await horse.back();
  await sire.waitFor();
});
