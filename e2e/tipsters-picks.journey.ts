/*
 * Follows the tips on the race card. A pick is compared with the runner's own row, then the
 * popover with the tipsters' words is checked for place and order. Hiding one tipster and
 * favouring another must reorder the names and outlast a reload. The names read at the start are
 * the measure for that order at the end. Last comes a race without tips, where the folded section
 * must stay folded.
 */
import { expect, it } from 'vitest';
import { CUT_OFF, openRaceCard } from './support/open-race-card';

/** The race that nobody writes about. */
const SILENT = 6;

it('the race card shows whom the tipsters pick: favourites first, and nobody whom the user has hidden', async () => {
  const { page, card } = await openRaceCard({ expectedErrors: [CUT_OFF] });
  const tips = card.top.locator('race-tips');
  const names = tips.locator('.who .name');
  await names.first().waitFor();
  // With A, B, C here, hiding A and favouring C must later give C, B.
  const [first, second, third] = await names.allInnerTexts();

  // Odds and marks are those of the runner's own row.
  const pick = tips.locator('tipster-pick').first();
  const name = await pick.locator('.name').innerText();
  const row = card.rows.filter({ has: page.getByRole('heading', { name }) });
  // Takes the pick as well as the row, as both hold a runner-odds.
  const win = (where: typeof row) => where.locator('runner-odds').first().innerText();
  await pick.scrollIntoViewIfNeeded();
  // Odds may change between two reads, hence the poll. The digit is asked for because two empty
  // cells would be equal too.
  await expect
    .poll(async () => (await win(pick)) === (await win(row)) && /\d/.test(await win(row)))
    .toBe(true);
  await pick.getByRole('button').click();
  await page.getByRole('dialog', { name }).getByRole('button', { name: 'Pink' }).click();
  await row.locator('.favourite-pink').waitFor();
  await pick.locator('.favourite-pink').waitFor();
  const ground = (where: typeof row) =>
    where.getByRole('button').evaluate((cell) => getComputedStyle(cell).backgroundColor);
  // The second pick has not been marked, so its ground serves as the plain one.
  expect(await ground(pick)).not.toBe(await ground(tips.locator('tipster-pick').nth(1)));

  // What the tipsters say comes after the popover, which has found a place for all of it with the next frame.
  const lastToPick = tips
    .getByRole('listitem')
    .filter({ has: page.locator('tipster-pick', { hasText: name }) })
    .last();
  // The last tipster with this horse is tapped on purpose: coming first in the popover can then
  // not be owed to the order on the card.
  const author = await lastToPick.locator('.who .name').innerText();
  await lastToPick.locator('tipster-pick', { hasText: name }).getByRole('button').click();
  const words = page.getByRole('dialog').filter({ has: page.locator('tips-on-runner li') });
  const roomBelow = await words.evaluate(async (panel) => {
    // A frame callback runs before the paint and the timeout after it, so the place is measured
    // once that frame is done.
    await new Promise((drawn) => requestAnimationFrame(() => setTimeout(drawn)));
    return innerHeight - panel.getBoundingClientRect().bottom;
  });
  expect(roomBelow).toBeGreaterThan(0);
  // The racing file has them in Chinese alone.
  await words.locator('tips-on-runner p').first().waitFor();
  // Among all who pick the horse, the one whose pick was tapped comes first.
  const authors = await words.locator('tips-on-runner li').allInnerTexts();
  // With a single author, the order below would prove nothing.
  expect(authors.length).toBeGreaterThan(1);
  expect(authors[0]).toContain(author);
  await page.keyboard.press('Escape');

  const profile = page.locator('page-race-card-tipster-profile');
  const choose = async (tipster: string, choice: string) => {
    await names.getByText(tipster, { exact: true }).click();
    await profile.getByRole('button', { name: choice, exact: true }).click();
    await profile.getByRole('button', { name: 'Close' }).click();
    // Otherwise the next choice could find the old profile still open.
    await profile.waitFor({ state: 'detached' });
  };
  await choose(first!, 'Hide');
  await choose(third!, 'Favourite');
  const shown = async () => (await names.allInnerTexts()).slice(0, 2);
  await expect.poll(shown).toEqual([third, second]);
  await page.reload();
  await expect.poll(shown).toEqual([third, second]);

  await card.open(SILENT);
  await tips.getByText('No tips for this race').waitFor();
  // Folds the section, which was open; the reload must find it so.
  await tips.getByRole('button', { name: 'Expert tips' }).click();
  await page.reload();
  await tips.getByRole('button', { name: 'Expert tips', expanded: false }).waitFor();
  expect(await names.count()).toBe(0);
});
