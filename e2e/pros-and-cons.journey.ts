/*
 * Two end-to-end tests check the alerts on a horse's page: that reactions to them last, and that
 * quick changes of runner do not mix them up. Alerts opens a runner's page and sets a reaction by
 * touch or by keys, while viewOf reads it back from the label of the control. The first test
 * follows two reactions through a reload, another view of the card and a second device. The second
 * records in each frame what the page shows and compares it with texts read at rest.
 */
import type { Locator } from 'playwright-core';
import { expect, it } from 'vitest';
import { FinesseFavType } from '#app/util/enums/pros-and-cons';
import { openDevice } from './support/device';
import { fits } from './support/fits';
import { HorsePage } from './support/horse-page';
import { countSent } from './support/marked-runner';
import { CUT_OFF, openRaceCard } from './support/open-race-card';
import { pageTime } from './support/page-time';
import { RaceCard } from './support/race-card';
import { signIn } from './support/sign-in';

/**
 * The label of the control while no reaction is chosen, and again after one is taken back.
 */
const UNSAID = 'Your view of this';

/** What speaks for and against a horse, on its page, in English. */
class Alerts extends HorsePage {
  readonly said = this.top.locator('finesse-alerts');
  readonly pro = this.said.locator('.Pro li').first();
  readonly con = this.said.locator('.Con li').first();
  readonly choices = this.page.getByRole('menuitemradio');

  async open(runner: number): Promise<void> {
    // Runners count from one and nth from zero, so open(1) takes row 0.
    const row = new RaceCard(this.page).rows.nth(runner - 1);
    await row.getByRole('heading').getByRole('button').click();
    await this.con.waitFor();
    // What stands above comes a moment later, and a finger would miss.
    const place = async () => JSON.stringify(await this.pro.boundingBox());
    // Ends when two readings in a row agree. The empty string equals no reading, so there is at
    // least one wait; the boxes are compared as text because each call gives a new object.
    for (let last = '', now = await place(); now !== last; now = await place()) {
      last = now;
      await pageTime(this.page, 500);
    }
  }

  viewOf(alert: Locator): Promise<string | null> {
    return alert.locator('.reaction').getAttribute('aria-label');
  }

  /** The finger rests on the control, slides onto a reaction and lifts. */
  async slide(alert: Locator, reaction: string): Promise<void> {
    // Playwright's own touchscreen can tap but not slide, so the gesture goes through the DevTools
    // protocol, which ties it to Chromium.
    const finger = await this.page.context().newCDPSession(this.page);
    // Called without a point, as for touchEnd, this sends an empty list: no finger is left on the
    // screen.
    const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: Point[]) =>
      finger.send('Input.dispatchTouchEvent', { type, touchPoints });
    const from = await middleOf(alert.locator('.reaction'));
    await touch('touchStart', from);
    // Measured after touchStart, as the choices are not in the page until the control is touched.
    const to = await middleOf(this.choices.and(this.page.getByLabel(reaction)));
    // From x 100 to x 200 the finger passes 130 and 160 and stops at 200, the middle of the
    // reaction, before it lifts.
    for (const way of [0.3, 0.6, 1])
      await touch('touchMove', { x: from.x + (to.x - from.x) * way, y: from.y + (to.y - from.y) * way });
    await touch('touchEnd');
  }

  /** With the keyboard alone, from the alert's control. */
  async press(alert: Locator, ...keys: string[]): Promise<void> {
    await alert.locator('.reaction').focus();
    await this.page.keyboard.press('Enter');
    await this.choices.first().waitFor();
    // The last key must be one that closes the choices, such as Enter or Escape, or the wait below
    // runs out.
    for (const key of keys) await this.page.keyboard.press(key);
    await this.choices.first().waitFor({ state: 'detached' });
  }
}

interface Point {
  x: number;
  y: number;
}

async function middleOf(part: Locator): Promise<Point> {
  // The box is measured from the corner of the viewport, as touch points are. A box at x 10 with a
  // width of 40 gives 30.
  const { x, y, width, height } = (await part.boundingBox())!;
  return { x: x + width / 2, y: y + height / 2 };
}

it('keeps what the user thinks of an alert, also after a reload and on the next device', async () => {
  // What a device asks for while the other one takes the sign-in over stays without an answer.
  const expectedErrors = [CUT_OFF, /fetching odds/];
  const { page, card } = await openRaceCard({ expectedErrors });
  const alerts = new Alerts(page);
  await alerts.open(1);
  // Scrolled before it is measured: a scroll during the slide would shift the box that is compared
  // afterwards.
  await alerts.pro.scrollIntoViewIfNeeded();
  const place = await alerts.pro.boundingBox();
  await alerts.slide(alerts.pro, 'Matters most');
  await expect.poll(() => alerts.viewOf(alerts.pro)).toBe('Matters most');
  expect(await alerts.choices.count()).toBe(0);
  expect(await alerts.pro.boundingBox()).toEqual(place);

  // The last change of them all; what had not left before the reload is sent again.
  const sent = countSent(page, `, ${FinesseFavType.DISLIKE})"`);
  await page.reload();
  await card.waitForOdds();
  await alerts.open(1);
  await expect.poll(() => alerts.viewOf(alerts.pro)).toBe('Matters most');
  // The arrow moves from the first reaction to the second: with it Enter gives 'Worries me most',
  // without it 'Worries me'.
  await alerts.press(alerts.con, 'ArrowRight', 'Enter');
  await expect.poll(() => alerts.viewOf(alerts.con)).toBe('Worries me most');
  // The same again takes it back, and Escape leaves all as it is.
  await alerts.press(alerts.con, 'ArrowRight', 'Enter');
  await expect.poll(() => alerts.viewOf(alerts.con)).toBe(UNSAID);
  await alerts.press(alerts.con, 'Escape');
  await alerts.press(alerts.con, 'Enter');
  await expect.poll(() => alerts.viewOf(alerts.con)).toBe('Worries me');
  // The second device may sign in only after this, or it could read the reactions before the last
  // one was sent.
  await expect.poll(sent).toBeGreaterThan(0);
  await page.getByRole('contentinfo').getByRole('button', { name: 'Cards' }).click();
  await page.getByRole('button', { name: /^View: / }).click();
  await page.getByRole('menuitemradio', { name: 'Boxes' }).click();
  const box = page.locator('race-horse-alert-box').first();
  await box.getByAltText('Matters most').waitFor();
  await box.getByAltText('Worries me').waitFor();

  const tablet = await openDevice({ size: 'tablet', language: 'EN', expectedErrors });
  // Can be built before the sign-in, as a locator looks for nothing until it is used.
  const onTablet = new Alerts(tablet.page);
  await signIn(tablet.page);
  await onTablet.open(1);
  await expect.poll(() => onTablet.viewOf(onTablet.pro)).toBe('Matters most');
  await expect.poll(() => onTablet.viewOf(onTablet.con)).toBe('Worries me');
  await fits(tablet.page);
});

it('never shows the alerts of another runner, however fast one goes on', async () => {
  const { page } = await openRaceCard({ expectedErrors: [CUT_OFF] });
  const alerts = new Alerts(page);
  await alerts.open(1);
  // The text of each runner's alerts at rest, by number, as the measure for the quick round below.
  const own: Record<string, string> = {};
  for (const runner of [1, 2, 3]) {
    await alerts.runner(runner).click();
    // All three numbers on the page must have changed, '2 2 2' for runner 2, before the alerts are
    // read as that runner's own.
    await expect.poll(() => alerts.numbers()).toBe([runner, runner, runner].join(' '));
    const read = async () => (own[runner] = await alerts.said.innerText());
    await expect.poll(read).toMatch(/./);
  }
  // One look a frame, at whom the strip and the alerts speak of.
  await page.evaluate(() => {
    // The page and the later evaluate share this set through window. A state that lasts for many
    // frames is kept once.
    const seen = (window.seenAlerts = new Set<string>());
    const look = () => {
      const runner = document.querySelector('in-race-horses-tabs .chosen b')!.textContent;
      seen.add(`${runner}: ${document.querySelector<HTMLElement>('finesse-alerts')!.innerText}`);
      requestAnimationFrame(look);
    };
    look();
  });
  // No wait for the alerts between the taps, so that answers may overlap. The round ends on runner
  // 1, whose text is awaited next.
  for (const runner of [2, 1, 3, 2, 3, 1]) await alerts.runner(runner).click();
  await expect.poll(() => alerts.said.innerText()).toBe(own[1]);
  const seen = await page.evaluate(() => [...window.seenAlerts!]);
  // The first character is the runner, which is enough for 1 to 3. '2: ' with no alerts passes, as
  // does '2: ' with the text of runner 2; with the text of runner 1 it fails.
  const isOwn = (look: string) => look.endsWith(': ') || look === `${look[0]}: ${own[look[0]!]}`;
  expect(seen.filter((look) => !isOwn(look))).toEqual([]);
});

declare global {
  interface Window {
    seenAlerts?: Set<string>;
  }
}
