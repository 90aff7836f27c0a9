import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { openDevice } from './support/device';
import { NotesEditor } from './support/notes-editor';
import { CUT_OFF, openRaceCard } from './support/open-race-card';
import { showSection } from './support/open-section';
import { runnerBy } from './support/race-card';
import { atTheRaces, signIn } from './support/sign-in';

/** The note on the last race of the runner that has run most. */
async function openNote(page: Page): Promise<NotesEditor> {
  const runs = '(SELECT COUNT(*) FROM RaceHorse Past WHERE Past.HorseID = Tonight.HorseID)';
  const horse = await showSection(page, 'Form', runnerBy(`${runs} DESC`));
  const editor = new NotesEditor(page);
  await editor.open(horse.top.locator('[data-run^=race]').first());
  return editor;
}

it('a memo that is recorded without a connection is heard on the other device, once the app is open again', async () => {
  const expectedErrors = [CUT_OFF, /RecorderComponent/];
  const { page, context } = await openRaceCard({ size: 'tablet', expectedErrors });
  const editor = await openNote(page);
  await editor.button('Record a memo').click();
  await editor.recorder.getByText('The microphone is blocked.').waitFor();
  await editor.words.fill('One to follow');

  await context.setOffline(true);
  await context.grantPermissions(['microphone']);
  await editor.button('Record a memo').click();
  await editor.recorder.getByText('00:02').waitFor();
  await editor.button('Stop recording').click();
  await editor.button('Play memo').click();
  await editor.recorder.getByText('00:01').waitFor();
  await editor.save();
  await page.goto('about:blank');
  await context.setOffline(false);
  await page.goto('/');
  await atTheRaces(page);
  await (await openNote(page)).button('Play memo').click();
  await editor.recorder.getByText('00:01').waitFor();

  const tablet = await openDevice({ size: 'tablet', language: 'EN', expectedErrors });
  await signIn(tablet.page);
  const onTablet = await openNote(tablet.page);
  await expect.poll(() => onTablet.words.inputValue()).toBe('One to follow');
  await onTablet.button('Play memo').click();
  await onTablet.recorder.getByText('00:01').waitFor();
  await onTablet.button('Delete memo').click();
  await onTablet.button('Record a memo').waitFor();
  await tablet.page.keyboard.press('Escape');
  await tablet.page.getByText('Save your note?').waitFor();
});
