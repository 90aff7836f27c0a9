/*
 * Drives the board of jockeys and trainers in a browser and checks its switches, colours, columns
 * and layout. Opening it always starts from a race card, which is kept as `card`, so stepping back
 * past the board's own changes ends on that card again. Locators are looked up anew at each use,
 * which lets one Board object serve before and after a change of page, and even for the board of
 * the entries. The app redraws some time after a click or a message from the server, so most
 * results are polled, and a former state is read before the step that changes it.
 */
import type { Locator, Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { control } from './support/control';
import { type DeviceOptions } from './support/device';
import { fits } from './support/fits';
import { CUT_OFF, openRaceCard } from './support/open-race-card';
import { RaceDay } from './support/race-day';

/** Jockeys and trainers against the races of the day, in English. */
class Board extends RaceDay {
  static async open(size: DeviceOptions['size'] = 'tablet'): Promise<Board> {
    const { page, card } = await openRaceCard({ size, expectedErrors: [CUT_OFF] });
    const board = new Board(page, card);
    await board.openFromCard();
    return board;
  }

  private constructor(
    page: Page,
    readonly card: RaceDay,
  ) {
    super(page);
  }

  async openFromCard(): Promise<void> {
    await this.card.top.locator('header-section-buttons').getByRole('button', { name: 'J/T' }).click();
    await this.people.first().waitFor();
  }

  /**
   * Ionic can keep a covered page in the DOM, or put in one that is still on its way, so both
   * classes are shut out. Without that a locator could hit a board that nobody sees.
   */
  override get top(): Locator {
    return this.page.locator('page-jockey-trainer:not(.ion-page-hidden, .ion-page-invisible)');
  }

  /** Their names are buttons. */
  get people(): Locator {
    return this.top.locator('board-table tbody th button');
  }

  names(): Promise<string[]> {
    return this.people.locator('.name').allInnerTexts();
  }

  /** The numbers of the races that have a column. */
  async races(): Promise<number[]> {
    // Only the digits of a head count: "Race 10" would give 10. A head without digits would give
    // 0, because Number('') is 0.
    const heads = await this.top.locator('board-table thead th .number').allInnerTexts();
    return heads.map((head) => Number(head.replace(/\D/g, '')));
  }

  switch(name: string): Locator {
    return this.top.locator('header-jockeys-and-trainers-bar').getByRole('button', { name, exact: true });
  }

  /** The switches that are on. */
  on(): Promise<string[]> {
    return this.top.locator('header-jockeys-and-trainers-bar [aria-pressed=true]').allInnerTexts();
  }

  /** The one highest on the board who has a runner in a race. */
  withRunnerIn(race: number): Locator {
    // The name stands in a th, which nth-of-type does not count among the td cells, so race 4 is
    // the fourth td. This holds only while the first column is race 1. The locator starts from the
    // page because `has` is matched inside each tbody.
    const runner = this.page.locator(`td:nth-of-type(${race}) button`);
    return this.top.locator('board-table tbody').filter({ has: runner }).first();
  }
}

it('goes back through its switches, and the rows with them', async () => {
  const board = await Board.open();
  const jockeys = await board.names();
  expect((await board.races()).length).toBe(10);
  await board.switch('Trainers').click();
  // Waits for the rows to change before they are read as the trainers; read at once, they could
  // still be the jockeys.
  await expect.poll(() => board.names()).not.toEqual(jockeys);
  const trainers = await board.names();
  await board.switch('Favourite').click();
  await expect.poll(() => board.on()).toEqual(['Trainers', 'Favourite', 'Simple']);
  // Each switch was a step in the history. The first step back undoes Favourite and leaves
  // Trainers on, the second returns to Jockeys, and the third leaves the board.
  await board.back();
  await expect.poll(() => board.on()).toEqual(['Trainers', 'Challenge', 'Simple']);
  await expect.poll(() => board.names()).toEqual(trainers);
  await board.back();
  await expect.poll(() => board.names()).toEqual(jockeys);
  await expect.poll(() => board.on()).toEqual(['Jockeys', 'Challenge', 'Simple']);
  await board.back();
  await board.top.waitFor({ state: 'detached' });
});

it('colours all runners of a jockey at once, also on the race card, and follows a race that ends', async () => {
  const board = await Board.open();
  // Found again at each use: once the result of race 4 has reordered the board, this may be
  // another jockey than the one coloured here. The steps after that therefore take the horse's
  // name from the dialog.
  const jockey = board.withRunnerIn(4);
  const runners = jockey.locator('td button');
  // A runner without a colour has no match and gives undefined, so the poll below passes only when
  // every one of the jockey's runners has the class.
  const tints = () =>
    runners.evaluateAll((all) => all.map((runner) => /favourite-\w+/.exec(runner.className)?.[0]));
  const count = await runners.count();
  await jockey.locator('th button').click();
  await board.page.getByRole('button', { name: 'Yellow' }).click();
  await expect.poll(tints).toEqual(Array(count).fill('favourite-yellow'));

  const medals = board.top.locator('board-table').getByRole('img', { name: /^[1-4]$/ });
  // Both are read before the result is sent, as they are what the board is compared with
  // afterwards.
  const [names, former] = [await board.names(), await medals.count()];
  await control('result', '4');
  // The ended race brings places 1 to 4, so 12 medals would become 16. The names are then read
  // without polling: the new order has to be there together with the medals.
  await expect.poll(() => medals.count()).toBe(former + 4);
  expect(await board.names()).not.toEqual(names);

  // One runner leads on to its page, and from there all is found as it was.
  await runners.last().click();
  const dialog = board.page.getByRole('dialog');
  const name = await dialog.getByRole('heading').innerText();
  await dialog.getByRole('button', { name: 'Horse details' }).click();
  await board.page.locator('page-in-race-horse-details').getByText(name).first().waitFor();
  await board.back();
  // Two steps back: the first leads from the horse to the board, the second from the board to the
  // race card, where the colour must show too.
  await board.people.first().waitFor();
  await board.back();
  await board.page.locator('page-race-cards horse-eng .favourite-yellow').first().waitFor();
});

it('leads to every race on a phone, with odds that move', async () => {
  const board = await Board.open('phone');
  expect((await board.races()).length).toBe(10);
  await board.switch('Detail').click();
  // In detail a phone has room for some of the races only. Race 5 is in both halves, so the second
  // begins with it again.
  await expect.poll(() => board.races()).toEqual([1, 2, 3, 4, 5]);
  const odds = () => board.top.locator('board-table .odds').allInnerTexts();
  const first = await odds();
  await expect.poll(odds).not.toEqual(first);
  await board.top.getByRole('button', { name: 'Show races 5 to 10' }).click();
  await expect.poll(() => board.races()).toEqual([5, 6, 7, 8, 9, 10]);
});

it('has a board for the entries, which leaves that of the race day alone', async () => {
  const board = await Board.open();
  const { page, card } = board;
  await board.back();
  await card.top.getByRole('button', { name: 'Menu' }).click();
  await page.getByRole('button', { name: /^Entries/ }).click();
  const entries = page.locator('page-entry-cards');
  await entries.getByRole('button', { name: 'Trainers' }).click();
  // The board of the entries matches the same locators, so the Board object made for the race day
  // can be used on it.
  await board.people.first().waitFor();
  await board.switch('Jockeys').click();
  await expect.poll(() => board.on()).toEqual(['Jockeys', 'Challenge', 'Simple']);
  await board.back();
  await expect.poll(() => board.on()).toEqual(['Trainers', 'Challenge', 'Simple']);
  await board.back();
  await entries.getByRole('button', { name: 'Back' }).click();
  await board.openFromCard();
  // The entries were left on Trainers. Jockeys here shows that the race day's board kept its own
  // choice.
  await expect.poll(() => board.on()).toEqual(['Jockeys', 'Challenge', 'Simple']);
});

it('fits every width in each form', async () => {
  const board = await Board.open();
  await fits(board.page);
  await board.switch('Trainers').click();
  await fits(board.page);
  // Detail is chosen at the width of a phone, and the wide screen is restored before Form and Odds
  // are looked for.
  await board.page.setViewportSize({ width: 390, height: 844 });
  await board.switch('Detail').click();
  await board.page.setViewportSize({ width: 1180, height: 820 });
  for (const [people, view] of [
    ['Trainers', 'Form'],
    ['Jockeys', 'Odds'],
  ] as const) {
    await board.switch(people).click();
    await board.switch(view).click();
    await fits(board.page);
  }
});
