/*
 * Reads the sharp moves on screen and checks them by pool, as a list, for one runner and across
 * races. SharpMoves holds the locators and turns the lines into plain text that can be compared.
 * One journey shuts the sockets and filters the answers over HTTP, so that it decides when new
 * moves arrive. Another records what is drawn in each frame while races change quickly, because a
 * wrong line might be visible only for a moment.
 */
import type { Locator, Page, Route } from 'playwright-core';
import { expect, it, onTestFinished } from 'vitest';
import { decodeOddsFrame, frameFromBase64, OddsFrameType } from '#protocol/odds-frames';
import { control } from './support/control';
import { openDevice, type DeviceOptions } from './support/device';
import { fits } from './support/fits';
import { CUT_OFF, openRaceCard } from './support/open-race-card';
import { RaceCard, racesOfToday, runnersOf } from './support/race-card';
import { signIn } from './support/sign-in';

/** The tab with the sharp moves of a race. */
class SharpMoves {
  constructor(readonly page: Page) {}

  get odds(): Locator {
    return this.page.locator('page-odds-hot-trend');
  }
  get cards(): Locator {
    return this.odds.locator('odds-history-thumb-view section');
  }
  get lines(): Locator {
    return this.odds.locator('sharp-moves .line');
  }
  get horse(): Locator {
    return this.odds.getByLabel('Horse', { exact: true });
  }

  static async open(options: DeviceOptions = {}): Promise<SharpMoves> {
    const { page } = await openRaceCard({ expectedErrors: [CUT_OFF], ...options });
    return SharpMoves.openFromCard(page);
  }

  /**
   * Starts from an open race card and returns once a line is there, so it needs a race that has at
   * least one move.
   */
  static async openFromCard(page: Page): Promise<SharpMoves> {
    const moves = new SharpMoves(page);
    await page.getByRole('button', { name: 'Odds', exact: true }).click();
    await moves.odds.getByRole('tab', { name: 'Sharp moves' }).click();
    await moves.lines.first().waitFor();
    return moves;
  }

  /** What each card shows: its pool and the number of its moves. */
  onCards(): Promise<string[]> {
    return this.cards.evaluateAll((cards) =>
      cards.map(
        (card) => `${card.querySelector('h2')!.textContent} ${card.querySelectorAll('.line').length}`,
      ),
    );
  }

  /** All moves of every pool. */
  async unfold(): Promise<void> {
    const more = this.odds.getByRole('button', { name: 'More', exact: true });
    // One pool is opened at a time, and the lines have to grow before the next look. Otherwise a
    // button that is about to go could be tapped a second time.
    while (await more.count()) {
      const lines = await this.lines.count();
      await more.first().click();
      await expect.poll(() => this.lines.count()).toBeGreaterThan(lines);
    }
  }

  /** Time, runners and odds of the moves on screen. */
  async shown(): Promise<string[]> {
    // All lines are read in a single call, so they belong to the same moment even if moves keep
    // coming in.
    const texts = await this.lines.evaluateAll((lines) =>
      lines.map((line) =>
        ['time', '.who', '.odds']
          .map((cell) => line.querySelector(cell)!.textContent.trim().replace(/\s+/g, ' '))
          .join(' '),
      ),
    );
    // Sorting makes the two forms comparable, as they put the same moves in a different order.
    return texts.sort();
  }

  horseChosen(): Promise<string> {
    return this.horse.evaluate((select: HTMLSelectElement) => select.selectedOptions[0]!.text.trim());
  }
}

it('shows the moves by pool, six of each at first, and new ones without a socket in both forms', async () => {
  // With sockets refused, moves have to come in the answers to commands, where hold can keep them
  // back.
  await control('sockets', 'refuse');
  onTestFinished(() => control('sockets', 'resume'));
  let isHeld = true;
  const hold = async (route: Route) => {
    const response = await route.fetch();
    const isMove = (frame: string) =>
      decodeOddsFrame(frameFromBase64(frame)).type === OddsFrameType.SharpMoves;
    // The function given to parse sees every key of the answer. Only lists called "frames" lose
    // their sharp moves, and only while isHeld is true; other values pass unchanged.
    const body = JSON.parse(await response.text(), (key, value) =>
      key === 'frames' && isHeld ? (value as string[]).filter((frame) => !isMove(frame)) : (value as unknown),
    ) as object;
    await route.fulfill({ response, json: body });
  };
  // On a device that knows no moves yet.
  const { page, context } = await openDevice({ language: 'EN', expectedErrors: [CUT_OFF] });
  await context.route('**/rest/command**', hold);
  // Waits for answers still in the hands of hold, so that none is cut off half-way when the
  // journey ends.
  onTestFinished(() => context.unrouteAll({ behavior: 'wait' }));
  await signIn(page);
  await new RaceCard(page).waitForOdds();
  const moves = await SharpMoves.openFromCard(page);

  await moves.odds.getByRole('button', { name: 'By pool' }).click();
  await expect.poll(() => moves.onCards()).toEqual(['Win 6', 'Quinella 3', 'Place 0', 'Quinella Place 0']);
  await moves.cards.nth(2).getByText('No sharp moves yet').waitFor();
  // Win has nine moves and shows six, so its card is the one with a button for more. Quinella has
  // three and needs none.
  await moves.odds.getByRole('button', { name: 'More', exact: true }).click();
  await expect.poll(() => moves.onCards()).toContain('Win 9');
  await moves.horse.selectOption({ index: 1 });
  await expect.poll(() => moves.onCards()).toEqual(['Win 1', 'Quinella 2', 'Place 0', 'Quinella Place 0']);
  await moves.horse.selectOption({ index: 0 });
  // Going back to all horses folds the card again: six lines, not the nine that had been opened.
  await expect.poll(() => moves.onCards()).toContain('Win 6');

  // From here on, the answers pass whole. Place had no moves until now, so a line on its card
  // proves that new ones arrived without a socket.
  isHeld = false;
  await expect.poll(() => moves.onCards()).not.toContain('Place 0');
  await moves.unfold();
  const onCards = await moves.shown();
  await moves.odds.getByRole('button', { name: 'As a list' }).click();
  await expect.poll(() => moves.shown()).toEqual(onCards);
});

it('asks for one runner in one race only, however the next race is reached', async () => {
  const moves = await SharpMoves.open();
  const { page, odds, horse } = moves;
  const { next } = racesOfToday();
  const ways = [
    () => odds.getByRole('button', { name: 'Next', exact: true }).click(),
    () => odds.getByRole('button', { name: new RegExp(`^Race ${next}(,|$)`) }).click(),
    () => page.goBack(),
  ];
  for (const go of ways) {
    // The first option stands for all horses, so index 5 is runner 5, and its text begins with "5
    // ".
    await horse.selectOption({ index: 5 });
    await expect.poll(() => moves.horseChosen()).toMatch(/^5 /);
    await go();
    await expect.poll(() => moves.horseChosen()).toBe('All horses');
  }
});

it('never shows a move of another race, however fast one goes from race to race', async () => {
  const { page, odds, lines, horse } = await SharpMoves.open({ size: 'tablet' });
  const slow = await page.context().newCDPSession(page);
  // A processor four times slower keeps the states between two races on screen for longer, where
  // the look below can catch them.
  await slow.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  await page.evaluate(() => {
    // Entries have the form "3 5 Name": race, runner number, runner. The set drops repeats, so
    // looking at every frame does not make it grow without end.
    const seen = new Set<string>();
    Object.assign(window, { seen });
    const look = () => {
      const race = document.querySelector('page-odds-hot-trend .race[aria-current] .ui-hidden')!.textContent;
      for (const runner of document.querySelectorAll('page-odds-hot-trend sharp-moves .runner'))
        seen.add(
          `${parseInt(race.replace('Race ', ''), 10)} ${runner.textContent.trim().replace(/\s+/g, ' ')}`,
        );
      // Asks to run again before the next frame is drawn. A look at the end alone would miss a
      // line that was wrong only during a change.
      requestAnimationFrame(look);
    };
    look();
  });
  const step = odds.getByRole('button', { name: 'Next', exact: true });
  // Choosing a horse and stepping on follow each other without a wait, as each change has to
  // overtake the one before.
  for (let i = 0; i < 4; i++) {
    await horse.selectOption({ index: 1 + i });
    await step.click();
  }
  await odds.getByRole('tab', { name: 'Latest' }).click();
  await step.click();
  await odds.getByRole('tab', { name: 'Sharp moves' }).click();
  await lines.first().waitFor();
  const seen = await page.evaluate(() => [...(window as unknown as { seen: Set<string> }).seen]);
  const races = new Set(seen.map((text) => parseInt(text, 10)));
  // With fewer than three races seen, the comparison below would prove little.
  expect(races.size).toBeGreaterThan(2);
  for (const race of races) {
    const names = runnersOf(race);
    const shown = seen.filter((text) => parseInt(text, 10) === race);
    // Runner numbers are places in the list plus one: the fifth name of race 3 has to read "3 5
    // Name". Entries that match no runner are kept, so a failure shows which ones were wrong.
    expect(shown.filter((text) => !names.some((name, i) => text === `${race} ${i + 1} ${name}`))).toEqual([]);
  }
});

it('keeps every move whole at every width, as a list and by pool', async () => {
  const { page, odds } = await SharpMoves.open();
  await fits(page);
  // It ends in English.
  await odds.getByRole('button', { name: 'By pool' }).click();
  await fits(page);
});
