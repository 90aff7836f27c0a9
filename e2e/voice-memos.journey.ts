/*
 * Records a memo offline after a first try with the microphone blocked, and follows it to a second
 * device, where it is played and deleted. The editor's time display serves as proof that sound is
 * being recorded or played.
 */
import { expect, it } from 'vitest';
import { openDevice } from './support/device';
import { NotesEditor } from './support/notes-editor';
import { CUT_OFF, openRaceCard } from './support/open-race-card';
import { atTheRaces, signIn } from './support/sign-in';

it('a memo that is recorded without a connection is heard on the other device, once the app is open again', async () => {
  const expectedErrors = [CUT_OFF, /RecorderComponent/];
  const { page, context } = await openRaceCard({ expectedErrors, guardsMicrophone: true });
  const notes = new NotesEditor(page);
  await notes.openRecords();
  await notes.open(1);
  await notes.memo('Record a memo').click();
  await notes.dialog.getByText('The microphone is blocked.').waitFor();
  await notes.words.fill('One to follow');

  await context.setOffline(true);
  await context.grantPermissions(['microphone']);
  await notes.memo('Record a memo').click();
  // Recording goes on until two seconds are shown, so that playing has enough to reach 00:01.
  await notes.heard('00:02');
  await notes.memo('Stop recording').click();
  await notes.memo('Play memo').click();
  await notes.heard('00:01');
  await notes.save();
  // The app is closed while still offline, so the memo has to outlast it and be sent by the app
  // that is opened next.
  await page.goto('about:blank');
  await context.setOffline(false);
  await page.goto('/');
  await atTheRaces(page);
  await notes.openRecords();
  await notes.open(1);
  await notes.memo('Play memo').click();
  await notes.heard('00:01');

  const tablet = await openDevice({ size: 'tablet', language: 'EN', expectedErrors });
  await signIn(tablet.page);
  const there = new NotesEditor(tablet.page);
  await there.openRecords();
  await there.open(1);
  await expect.poll(() => there.words.inputValue()).toBe('One to follow');
  await there.memo('Play memo').click();
  await there.heard('00:01');
  await there.memo('Delete memo').click();
  await there.memo('Record a memo').waitFor();
  await tablet.page.keyboard.press('Escape');
  await there.answer('Save your note?', 'Save');
  await there.dialog.waitFor({ state: 'detached' });
  // Opened anew to show that the deletion was saved and not just shown.
  await there.open(1);
  await there.memo('Record a memo').waitFor();
});
