import { expect, it } from 'vitest';
import { openDevice } from './support/device';
import { countSent } from './support/marked-runner';
import { NotesEditor } from './support/notes-editor';
import { CUT_OFF, openRaceCard } from './support/open-race-card';
import { atTheRaces, signIn } from './support/sign-in';

const [FORMER, LATER, NEW] = ['Boxed in', 'Unlucky, not slow', 'Wide throughout'] as const;

it('keeps the words from one device and the alert that another one has switched on offline', async () => {
  const { page } = await openRaceCard({ expectedErrors: [CUT_OFF] });
  const phone = new NotesEditor(page);
  const sent = new Map<string, () => number>();
  for (const words of [FORMER, LATER, NEW]) sent.set(words, countSent(page, words));
  const write = async (race: number, words: string) => {
    await phone.open(race);
    await phone.words.fill(words);
    await phone.save();
    await expect.poll(sent.get(words)!).toBeGreaterThan(0);
  };
  // Each sign-in ends the one on the other device.
  const signInAgain = async (notes: NotesEditor) => {
    await notes.alert.getByText('Please sign in again').waitFor();
    await notes.alert.getByRole('button', { name: 'OK' }).click();
    await signIn(notes.page);
    await notes.openRecords();
  };
  await page.reload();
  await atTheRaces(page);
  await phone.openRecords();
  await write(1, FORMER);

  // The backup of each day may be due while the tablet is cut off.
  const expectedErrors = [CUT_OFF, /zipClientDb|clientDbUpload/];
  const away = await openDevice({ size: 'tablet', language: 'EN', expectedErrors });
  await signIn(away.page);
  const tablet = new NotesEditor(away.page);
  const alertOf = ({ dialog }: NotesEditor) => dialog.getByRole('switch', { checked: true });
  await tablet.openRecords();
  await tablet.markOf(1, 'words').waitFor();
  await away.context.setOffline(true);
  for (const race of [1, 2]) {
    await tablet.open(race);
    await tablet.dialog.getByText('Alert me when it runs').click();
    await alertOf(tablet).waitFor();
    await tablet.save();
  }
  // One of the notes was there before, the other is new on both.
  await signInAgain(phone);
  await write(1, LATER);
  await write(2, NEW);

  await away.context.setOffline(false);
  for (const notes of [tablet, phone]) {
    await signInAgain(notes);
    for (const [i, words] of [LATER, NEW].entries()) {
      await notes.open(i + 1);
      await expect.poll(() => notes.words.inputValue()).toBe(words);
      await alertOf(notes).waitFor();
      await notes.dialog.getByRole('button', { name: 'Close' }).click();
      await notes.dialog.waitFor({ state: 'detached' });
    }
  }
});
