/*
 * Checks the statistics page in four journeys: the user's own order of tables and its way to a
 * second device, the change of race and the way back, the arrival from another page, and the
 * widths. Tables are found by their titles, and the list of titles read from the page serves as
 * the record of their order. Most expectations are polled with a function, because the page
 * changes some time after a tap.
 */
import { expect, it } from 'vitest';
import { openDevice } from './support/device';
import { fits } from './support/fits';
import { countSent } from './support/marked-runner';
import { OddsPage } from './support/odds-page';
import { CUT_OFF, openRaceCard } from './support/open-race-card';
import { signIn } from './support/sign-in';
import { StatisticsPage } from './support/statistics-page';

const DRAWS = 'Draws';
const JOCKEY_DRAW = 'Jockey and draw';
const PARTNERS = 'Jockey and trainer';

it('has the tables in the order that the user gave them, on every device', async () => {
  // What a device asks for while the other one takes the sign-in over stays without an answer.
  const expectedErrors = [CUT_OFF, /fetching odds/];
  const { page, card } = await openRaceCard({ expectedErrors });
  const statistics = new StatisticsPage(page);
  // Looks within one table, since the buttons have the same names in each.
  const button = (table: string, name: string) =>
    statistics.table(table).getByRole('button', { name, exact: true });
  await statistics.open('Best draws');
  // The order before any pin. The expected orders below are built from it, so nothing may be
  // pinned yet.
  const first = await statistics.titles();
  expect(await statistics.top.getByRole('button', { name: 'Pin', pressed: true }).count()).toBe(0);
  await button(DRAWS, 'Pin').click();
  await button(PARTNERS, 'Pin').click();
  const others = first.filter((title) => title !== DRAWS && title !== PARTNERS);
  // The latest pin goes to the front: draws were pinned first and partners second, so partners
  // lead.
  await expect.poll(() => statistics.titles()).toEqual([PARTNERS, DRAWS, ...others]);
  await button(PARTNERS, 'Pin').click();
  // A second tap takes the pin off. The table does not stay in front but stands right behind the
  // pinned one, ahead of the others.
  const order = [DRAWS, PARTNERS, ...others];
  await expect.poll(() => statistics.titles()).toEqual(order);

  // Counts from before the reload, so that nothing the new page sends is missed.
  const sent = countSent(page, 'stats-hidden-tables');
  await page.reload();
  await card.waitForOdds();
  await statistics.open('Best draws');
  await expect.poll(() => statistics.titles()).toEqual(order);
  await button(JOCKEY_DRAW, 'Hide').click();
  await statistics.table(JOCKEY_DRAW).getByRole('table').waitFor({ state: 'detached' });
  // The hiding has to have left the phone before the tablet signs in, or the tablet could not know
  // of it.
  await expect.poll(sent).toBeGreaterThan(0);

  const tablet = await openDevice({ size: 'tablet', language: 'EN', expectedErrors });
  const onTablet = new StatisticsPage(tablet.page);
  await signIn(tablet.page);
  await onTablet.open();
  await expect.poll(() => onTablet.titles()).toEqual(order);
  // A hidden table keeps its title and its place in the order; only its rows are gone. That is why
  // the title list above still equals the full order.
  expect(await onTablet.table(JOCKEY_DRAW).getByRole('table').count()).toBe(0);
  await onTablet.table(JOCKEY_DRAW).getByRole('button', { name: 'Show' }).click();
  await onTablet.table(JOCKEY_DRAW).getByRole('table').waitFor();
});

it('stands at the table that it was opened for, and changes all tables with the race', async () => {
  const { page } = await openRaceCard({ expectedErrors: [CUT_OFF] });
  const statistics = new StatisticsPage(page);
  const { top } = statistics;
  await statistics.open('Jockey and trainer');
  await expect.poll(() => statistics.below(PARTNERS)).toBe(0);

  const runners = () => statistics.table(DRAWS).locator('tbody th').allInnerTexts();
  // Kept as the last stop of the way back at the end of the journey.
  const started = await statistics.shown();
  const ofFirst = await runners();
  // The taps in between are overtaken.
  for (const race of [7, 9, 5]) await statistics.race(race).click();
  await expect.poll(runners).not.toEqual(ofFirst);
  expect(await statistics.below((await statistics.titles())[0]!)).toBe(0);

  const tapped = statistics.table(DRAWS).locator('tbody th button:enabled').first();
  // Read before the tap, because the same runner is chosen by name from the menu below.
  const name = await tapped.locator('.name').innerText();
  await tapped.click();
  await page.getByRole('button', { name: 'Pink' }).click();
  await top.locator('stat-header button').click();
  await page.getByRole('menuitemradio', { name }).click();
  for (const table of [DRAWS, JOCKEY_DRAW, PARTNERS]) {
    const rows = () =>
      statistics
        .table(table)
        .locator('tbody tr')
        .evaluateAll((all) => all.map((row) => row.className));
    // One row with the colour shows two things at once: the choice in the header leaves a single
    // runner in each table, and the mark set in one table appears in all three.
    await expect.poll(rows).toEqual(['favourite-pink']);
  }

  // The races were tapped as 7, 9, 5, so going back gives 9, 7 and then the first one. Overtaken
  // taps count as steps too.
  for (const race of [9, 7, started]) {
    await statistics.back();
    await expect.poll(() => statistics.shown()).toBe(race);
  }
  await expect.poll(runners).toEqual(ofFirst);
});

it('begins at the top with a race that was chosen on another page', async () => {
  const { page } = await openRaceCard({ expectedErrors: [CUT_OFF] });
  const statistics = new StatisticsPage(page);
  await statistics.open();
  // Scrolls away from the start, so that standing at the top later cannot be a leftover.
  await statistics.top.locator('section').last().scrollIntoViewIfNeeded();
  const goTo = (name: string) =>
    page
      .locator('.ion-page:not(.ion-page-hidden, .ion-page-invisible) > ion-header')
      .getByRole('button', { name, exact: true })
      // The header has gone out of sight with what was read.
      .dispatchEvent('click');
  await goTo('Odds');
  const odds = new OddsPage(page);
  await odds.race(7).click();
  // The race has to have changed on the odds page before the journey leaves it.
  await expect.poll(() => odds.raceNum()).toBe(7);
  await goTo('Stats');
  await expect.poll(() => statistics.shown()).toBe(7);
  const [first] = await statistics.titles();
  await expect.poll(() => statistics.below(first!)).toBe(0);
  const header = () => statistics.top.locator('ion-header').boundingBox();
  // A header that is not rendered has no box. The result is then undefined, which is not 0, and
  // the poll tries again.
  await expect.poll(async () => (await header())?.y).toBe(0);
});

it('fits every width', async () => {
  const { page } = await openRaceCard({ expectedErrors: [CUT_OFF] });
  const statistics = new StatisticsPage(page);
  await statistics.open();
  // Its runners have records in all tables; the next one's have hardly run.
  await statistics.race(5).click();
  // Empty tables would fit easily, so the width is measured only once this one has runners.
  await statistics.table('Record on yielding').locator('tbody button').first().waitFor();
  await fits(page);
  await statistics.top.locator('tbody button:enabled').first().click();
  await page.getByRole('dialog').waitFor();
  await fits(page);
  await page.keyboard.press('Escape');
  // The dialog has to be gone before the header behind it can be tapped.
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  await statistics.top.locator('stat-header button').click();
  // A long name.
  await page.getByRole('menuitemradio', { name: 'Wooden Clog Mascot' }).click();
  await fits(page);
});
