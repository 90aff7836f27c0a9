import type { Locator } from 'playwright-core';
import { expect } from 'vitest';
import { HorsePage } from './horse-page';
import { hongKongTime, RaceCard, runnerBy } from './race-card';

const PAST_RACES = '(SELECT COUNT(*) FROM RaceHorse Past WHERE Past.HorseID = Tonight.HorseID)';

/** Tonight's runner that has run most, in a race still to come. */
export const mostRaced = (): ReturnType<typeof runnerBy> =>
  runnerBy(`RaceDateTime < '${hongKongTime()}', ${PAST_RACES} DESC`);

/** The notes on the past races of a runner, over its form records, in English. */
export class NotesEditor extends HorsePage {
  readonly horse = mostRaced();
  readonly dialog = this.page.locator('page-edit-racing-notes');

  /** The newest is number 1. */
  pastRace(number: number): Locator {
    return this.top.locator('[data-run^=race]').nth(number - 1);
  }

  async openRecords(): Promise<void> {
    const card = new RaceCard(this.page);
    if ((await card.shown()) !== this.horse.race) await card.open(this.horse.race);
    await card.rows
      .nth(this.horse.runner - 1)
      .getByRole('heading')
      .getByRole('button')
      .click();
    if (this.page.viewportSize()!.width >= 768) {
      await this.section('Form').click();
    } else {
      await this.top.locator('horse-details-category-tabs .chosen').click();
      await this.page.getByRole('menuitemradio', { name: /^Form/ }).click();
    }
    await this.pastRace(1).waitFor();
  }

  /** What its row shows of the note, as "Yellow"; without one a way to write one. */
  markOf(number: number, sign: string): Locator {
    return this.pastRace(number).locator('note-mark').getByRole('button', { name: sign });
  }

  /** A finger rests on a past race, and again if news has taken it from under the finger. */
  async open(number: number): Promise<void> {
    const run = this.pastRace(number).locator('.run');
    const finger = await this.page.context().newCDPSession(this.page);
    const touch = (
      type: 'touchStart' | 'touchEnd' | 'touchCancel',
      ...touchPoints: { x: number; y: number }[]
    ) => finger.send('Input.dispatchTouchEvent', { type, touchPoints });
    for (let isOpen = false; !isOpen; await touch(isOpen ? 'touchEnd' : 'touchCancel')) {
      await run.scrollIntoViewIfNeeded();
      const { x, y, width, height } = (await run.boundingBox())!;
      await touch('touchStart', { x: x + width / 3, y: y + height / 2 });
      // News can push it below the screen before the finger comes down.
      const isBelow = y + height / 2 > this.page.viewportSize()!.height;
      const hasMoved = async () => isBelow || (await run.boundingBox())?.y !== y;
      await expect
        .poll(async () => (isOpen = await this.dialog.isVisible()) || (await hasMoved()))
        .toBe(true);
    }
    await this.choice('Better than the result').waitFor();
  }

  /** Something to tick. */
  choice(name: string): Locator {
    return this.dialog.getByRole('checkbox', { name });
  }

  colour(name: string): Locator {
    return this.dialog.getByRole('button', { name, exact: true });
  }

  get words(): Locator {
    return this.dialog.getByLabel('Your words');
  }

  /** One of the recorder's controls, as "Play memo". */
  memo(name: string): Locator {
    return this.dialog.locator('recorder').getByRole('button', { name });
  }

  /** Waits until the memo that is recorded or played has come so far, as "00:01". A busy machine may skip a second. */
  async heard(time: string): Promise<void> {
    const times = Array.from({ length: 60 }, (_, second) => `00:${String(second).padStart(2, '0')}`);
    const later = new RegExp(times.slice(times.indexOf(time)).join('|'));
    await this.dialog.locator('recorder time', { hasText: later }).waitFor();
  }

  /** Fails with what the recorder says as soon as it cannot play. */
  async refused(): Promise<never> {
    throw new Error((await this.dialog.locator('recorder [role=alert]').textContent())!);
  }

  chosen(colour: string): Locator {
    return this.dialog.getByRole('button', { name: colour, exact: true, pressed: true });
  }

  /** A question over the editor. */
  async answer(question: string, answer: string): Promise<void> {
    await this.alert.getByText(question).waitFor();
    await this.alert.getByRole('button', { name: answer, exact: true }).click();
    await this.alert.waitFor({ state: 'detached' });
  }

  /** As "24/12/25". */
  async dateOf(number: number): Promise<string> {
    return (await this.pastRace(number).locator('.date').textContent())!.replace(/\s/g, '');
  }

  /** The record that the note is about, with the way to the horse's others. */
  get picker(): Locator {
    return this.dialog.locator('record-picker > button');
  }

  /** Asks for the record of another day. */
  async change(date: string): Promise<void> {
    await this.picker.click();
    await this.page.getByRole('menuitemradio', { name: date }).click();
  }

  async save(): Promise<void> {
    await this.dialog.getByRole('button', { name: 'Save' }).click();
    await this.dialog.waitFor({ state: 'detached' });
  }
}
