/*
 * Two end-to-end tests drive the scoring settings for pros and cons, one from the comparison of a
 * race and one from a runner's alerts. Weights holds the locators and the steps: compare shows the
 * scores, open brings up the dialog that turnTo and choose work in, and leave waits until it has
 * gone. The first test leaves a whole category out, restores the defaults, then doubles one kind
 * and looks for it on a second device. The second changes a weight beside the alert itself and
 * finds it again in the dialog.
 */
import type { Locator, Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { type Device, openDevice } from './support/device';
import { fits } from './support/fits';
import { countSent } from './support/marked-runner';
import { CUT_OFF, openRaceCard } from './support/open-race-card';
import { signIn } from './support/sign-in';

const SETTINGS = 'Pros & cons: your scoring';

/** The comparison of the race, and what the user lets count there, in English. */
class Weights {
  readonly dialog: Locator;
  readonly kinds: Locator;
  private readonly card: Locator;

  constructor(private readonly page: Page) {
    this.dialog = page.locator('page-finesse-settings');
    this.kinds = this.dialog.locator('li button');
    // Pages that were left can stay in the document, so without the two classes excluded this
    // could match a card that is not on screen.
    this.card = page.locator('page-race-cards:not(.ion-page-hidden, .ion-page-invisible)');
  }

  async compare(): Promise<void> {
    await this.page.getByRole('button', { name: /^View: / }).click();
    await this.page.getByRole('menuitemradio', { name: 'Compare' }).click();
    // Callers read the scores straight after this, and allInnerTexts does not wait for anything to
    // appear.
    await this.card.locator('finesse-line .highest').first().waitFor();
  }

  /** All that speaks for and against the runners in a category. */
  async scores(category: string): Promise<string[]> {
    return this.card.locator('.scores', { hasText: category }).locator('b, b + span').allInnerTexts();
  }

  async open(): Promise<void> {
    await this.card.getByRole('button', { name: SETTINGS }).first().click();
    await this.kinds.first().waitFor();
  }

  /**
   * A string matches any part of the name, so 'Horse' still finds the tab once its name also says
   * 'Left out'.
   */
  tab(name: string | RegExp): Locator {
    return this.dialog.getByRole('tab', { name });
  }

  /** The kinds of another category stand there until the next frame. */
  async turnTo(name: string): Promise<void> {
    await this.tab(name).click();
    await this.dialog.getByRole('tab', { name, selected: true }).waitFor();
  }

  /** With a second tap too many, which reaches nothing below. */
  async choose(kind: Locator, weight: string): Promise<void> {
    await kind.click();
    const choice = this.page.getByRole('menuitemradio', { name: weight });
    await choice.evaluate(tapTwice);
    // An open menu would catch the click on the next kind, so the step ends when the choice has
    // gone.
    await choice.waitFor({ state: 'detached' });
  }

  /** By keys, as all other ways out it keeps what was changed. */
  async leave(): Promise<void> {
    await this.page.keyboard.press('Escape');
    await this.dialog.waitFor({ state: 'detached' });
  }
}

/** Runs in the page: so quickly that no machine is too busy for it. */
function tapTwice(choice: Element): void {
  const { left, top } = choice.getBoundingClientRect();
  const place = { clientX: left + 9, clientY: top + 9 };
  for (let tap = 0; tap < 2; tap++) {
    // Looked up anew for each tap, as the first may have closed the menu: the second then hits
    // whatever lies at that point.
    const hit = document.elementFromPoint(place.clientX, place.clientY)!;
    hit.dispatchEvent(new MouseEvent('click', { ...place, bubbles: true, detail: 1 }));
  }
}

/**
 * An empty list counts as nothing too, so the false expected of the first reading also proves that
 * scores were found.
 */
const nothing = (scores: string[]) => scores.every((score) => score === '0');

it('lets a category count for nothing, an alert twice, and all as before, on every device', async () => {
  const phone: Device = await openRaceCard({ expectedErrors: [CUT_OFF] });
  const { page } = phone;
  const weights = new Weights(page);
  await weights.compare();
  // A phone says once that a tablet shows more.
  await page.getByRole('button', { name: 'OK' }).click();
  const before = await weights.scores('Horse');
  expect(nothing(before)).toBe(false);

  await weights.open();
  await weights.turnTo('Horse');
  // The first kind is set by keys alone. Each selector asks for focus, so a key waits until the
  // menu has moved it: to the checked choice on opening, then up to the first one.
  await weights.kinds.first().press('Enter');
  await page.locator('[role=menuitemradio][aria-checked=true]:focus').press('ArrowUp');
  await page.locator('[role=menuitemradio]:first-child:focus').press('Enter');
  // The first kind is skipped, as the keys have set it already.
  for (const kind of (await weights.kinds.all()).slice(1)) await weights.choose(kind, 'Left out');
  await weights.tab(/Horse.*Left out/).waitFor();
  await fits(page);
  await weights.leave();
  await expect.poll(async () => nothing(await weights.scores('Horse'))).toBe(true);

  await weights.open();
  await weights.dialog.getByRole('button', { name: 'Back to defaults' }).click();
  await weights.dialog.getByRole('button', { name: 'Save' }).click();
  await expect.poll(() => weights.scores('Horse')).toEqual(before);

  // Alert 51, the first of the running style, with its weight.
  const sent = countSent(page, ', 51, 2, 1)');
  await page.reload();
  await weights.compare();
  await weights.open();
  await weights.choose(weights.kinds.first(), 'Counts double');
  await weights.leave();
  // The tablet opens after this, as it could otherwise load the weights before the change has left
  // the phone.
  await expect.poll(sent).toBeGreaterThan(0);

  const tablet = await openDevice({ size: 'tablet', language: 'EN', expectedErrors: [CUT_OFF] });
  await signIn(tablet.page);
  const there = new Weights(tablet.page);
  await there.compare();
  await there.open();
  await expect.poll(() => there.kinds.first().innerText()).toMatch(/×\s*2$/);
});

it('weighs an alert beside its score, and its block leads to the settings of that category', async () => {
  const { page, card } = await openRaceCard({ expectedErrors: [CUT_OFF] });
  await card.rows.nth(1).getByRole('heading').getByRole('button').click();
  const block = page.locator('finesse-alerts .block').filter({ hasText: 'J/T' }).first();
  await block.getByRole('button', { name: 'How it counts' }).first().click();
  await fits(page);
  // Taken by its place in the menu; the next line expects it to be the one that counts double.
  await page.getByRole('menuitemradio').last().click();
  await block.getByText(/×\s*2/).first().waitFor();

  await block.getByRole('button', { name: SETTINGS }).click();
  const weights = new Weights(page);
  // Neither compare nor open is needed here, since the block has led to the dialog. waitFor
  // accepts a single match, so just one kind may carry × 2.
  await weights.kinds.filter({ hasText: /×\s*2$/ }).waitFor();
  await expect.poll(() => weights.tab('J/T').getAttribute('aria-selected')).toBe('true');
});
