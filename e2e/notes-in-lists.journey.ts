/*
 * Follows one note from its arrival to its alert being switched off and on again. The page opens
 * without notes, the sample notes are then put in on the server's side, and a choice of view
 * fetches them. From there the mark on the run, the bell in the horse's head and the row in the
 * full result have to agree after each change. The steps build on each other: the switch at the
 * end turns the alert on only because it was turned off before.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { giveSampleNotes } from '../server/accounts/sample-notes';
import { fits, misfitsAtEverySize } from './support/fits';
import { openSection } from './support/open-section';
import { accounts, server } from './support/server';

/** The sample notes have an alert on the last race of this one. */
const NOTED = { race: 6, runner: 1 };

const editorOn = (page: Page) => page.locator('ion-modal page-edit-racing-notes');

it('shows what another device has noted, opens it by keys and by a tap, and switches the alert off and on', async () => {
  const { page, horse } = await openSection('Form', NOTED);
  const view = horse.top.locator('form-records-bar').getByLabel('View');
  const run = horse.top.locator('horse-form-records-race-eng').first();
  const bell = horse.head.getByRole('button', { name: 'Racing alert', exact: true });
  await run.getByRole('button', { name: 'Write a note' }).waitFor();
  // Checked after the run is drawn and before the notes are given, so the bell that shows up later
  // can only come with them.
  expect(await bell.count()).toBe(0);

  // The choice of a view is sent, and brings along what others have sent.
  giveSampleNotes(server, accounts.main);
  await view.selectOption({ label: 'Simple' });
  const mark = run.getByRole('button', { name: 'Racing notes, Yellow, Racing alert, words' });
  await mark.waitFor();
  await bell.waitFor();
  await run.scrollIntoViewIfNeeded();
  expect(await misfitsAtEverySize(page)).toEqual([]);

  const editor = editorOn(page);
  await mark.focus();
  await page.keyboard.press('Enter');
  await editor.getByText('直路受困').or(editor.locator('textarea')).first().waitFor();
  await page.keyboard.press('Escape');
  await editor.waitFor({ state: 'detached' });
  // The tap goes to a point on the screen, not to an element, so the run must already be scrolled
  // into view. It lands 30 pixels in from the left edge, at half the height.
  const { x, y, height } = (await run.boundingBox())!;
  await page.touchscreen.tap(x + 30, y + height / 2);
  await editor.waitFor();
  await page.keyboard.press('Escape');
  await editor.waitFor({ state: 'detached' });

  await bell.click();
  const alert = page.locator('ion-modal page-racing-alert');
  await alert.getByText('直路受困').waitFor();
  await fits(page);
  await alert.getByRole('button', { name: 'Switch it off' }).click();
  // Both buttons have the same name: the first is in the alert's own dialog, this one in the
  // confirmation above it.
  await page.locator('ion-alert').getByRole('button', { name: 'Switch it off' }).click();
  await alert.getByText('has no racing alert').waitFor();
  await alert.getByRole('button', { name: 'Close' }).click();
  await bell.waitFor({ state: 'detached' });
  // The same mark as before, with "Racing alert" gone from its name and the colour and words kept.
  await run.getByRole('button', { name: 'Racing notes, Yellow, words' }).waitFor();

  // On again, from the result of that race.
  await run.locator('.record').click();
  await page.getByRole('button', { name: 'Full result' }).click();
  const row = page.locator('race-history-result tbody[aria-current]');
  await row.getByRole('button', { name: /^Racing notes/ }).click();
  await editor.getByRole('switch').click();
  await editor.getByRole('button', { name: 'Save' }).click();
  await editor.waitFor({ state: 'detached' });
  await row.getByRole('button', { name: 'Racing alert', exact: true }).waitFor();
  await horse.back();
  await bell.waitFor();
  await horse.back();
  const card = page
    .locator('page-race-cards horse-eng')
    .filter({ has: page.getByRole('button', { name: 'Racing alert' }) });
  await card.first().waitFor();
});
