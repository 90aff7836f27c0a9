/*
 * Takes notes on a horse's past races through all that can happen to them: saving, clearing,
 * leaving without an answer, the end of the app, a second tab and a forced update. One NotesEditor
 * drives one page, so a journey with two devices or tabs has two of them. Saved notes are looked
 * for after a reload or on another device, unsaved ones when the same record is opened again. The
 * marks beside the records show from outside the editor what was kept.
 */
import { encodeOddsFrame, OddsFrameType } from '#protocol/odds-frames';
import { expect, it } from 'vitest';
import { openDevice } from './support/device';
import { fits } from './support/fits';
import { countSent } from './support/marked-runner';
import { NotesEditor } from './support/notes-editor';
import { CUT_OFF, openRaceCard } from './support/open-race-card';
import { pageTime } from './support/page-time';
import { now, server } from './support/server';
import { signIn } from './support/sign-in';

const CLEAR = 'Clear the colour and all ticks?';
const UNSAVED = 'Save your note?';

it('notes what speaks for a horse on a past race, which then carries its mark on every device', async () => {
  const { page, card } = await openRaceCard({ expectedErrors: [CUT_OFF] });
  const notes = new NotesEditor(page);
  await notes.openRecords();
  await notes.open(2);
  await notes.choice('Better than the result').click();
  // No colour was tapped: ticking a point in the horse's favour is enough to bring yellow.
  await notes.chosen('Yellow').waitFor();
  await notes.dialog.getByText('Alert', { exact: true }).click();
  await notes.dialog.getByRole('switch', { checked: true }).waitFor();
  await notes.save();
  await notes.markOf(2, 'Yellow').waitFor();
  await notes.head.getByRole('img', { name: 'Racing notes' }).waitFor();

  // Counting is set up before the reload, so that it covers the connection which the reloaded page
  // opens. The words themselves are typed further down.
  const sent = countSent(page, 'Boxed in from the turn');
  await page.reload();
  await card.waitForOdds();
  await card.open(notes.horse.race);
  // Runner numbers begin at 1 and nth() at 0, so runner 5 is found in row 4.
  await card.rows
    .nth(notes.horse.runner - 1)
    .getByRole('button', { name: 'Racing alert' })
    .waitFor();
  await notes.openRecords();
  await notes.markOf(2, 'Yellow').waitFor();
  await notes.open(2);
  await notes.dialog.getByRole('textbox').fill('Boxed in from the turn');
  await notes.save();
  // The tablet has a storage of its own and can learn the note only through the server, so it is
  // opened once the words have left this device.
  await expect.poll(sent).toBeGreaterThan(0);

  const tablet = await openDevice({ size: 'tablet', language: 'EN', expectedErrors: [CUT_OFF] });
  await signIn(tablet.page);
  const there = new NotesEditor(tablet.page);
  await there.openRecords();
  await there.markOf(2, 'Yellow').waitFor();
  await there.open(2);
  await expect.poll(() => there.choice('Better than the result').getAttribute('aria-checked')).toBe('true');
  await expect.poll(() => there.dialog.getByRole('textbox').inputValue()).toBe('Boxed in from the turn');
  await fits(tablet.page);
});

it('clears a note after a question, and goes on to another record without losing what is not saved', async () => {
  const { page } = await openRaceCard({ expectedErrors: [CUT_OFF] });
  const notes = new NotesEditor(page);
  // A locator is looked up anew at each use, so this one gives the ticks of whichever record is
  // open at that moment.
  const ticked = notes.dialog.getByRole('checkbox', { checked: true });
  await notes.openRecords();
  await notes.open(1);
  await notes.choice('Strong finish').click();
  await notes.save();
  await notes.markOf(1, 'Yellow').waitFor();

  await notes.open(1);
  // Tapping the colour that is already chosen asks to take it away. Keep has to leave the single
  // tick alone, and Clear removes the tick together with the colour.
  await notes.colour('Yellow').click();
  await notes.answer(CLEAR, 'Keep');
  await expect.poll(() => ticked.count()).toBe(1);
  await notes.colour('Yellow').click();
  await notes.answer(CLEAR, 'Clear');
  await expect.poll(() => ticked.count()).toBe(0);
  await notes.chosen('Yellow').waitFor({ state: 'detached' });
  await notes.save();
  // waitFor wants a visible element unless told otherwise. For a record without a note it is
  // enough here that the button is in the page.
  await notes.markOf(1, 'Write a note').waitFor({ state: 'attached' });

  await notes.open(1);
  const bar = notes.dialog.locator('horse-form-record-bar');
  const [first, second] = [await notes.dateOf(1), await notes.dateOf(2)];
  await expect.poll(() => bar.innerText()).toContain(first);
  const words = notes.dialog.getByRole('textbox');
  await words.fill('Watch this one');
  await notes.change(second);
  await notes.alert.getByText(UNSAVED).waitFor();
  // Escape answers the question with neither yes nor no: the move to the second record is dropped,
  // and the words stay in the editor of the first.
  await page.keyboard.press('Escape');
  await notes.alert.waitFor({ state: 'detached' });
  await expect.poll(() => words.inputValue()).toBe('Watch this one');
  await notes.change(second);
  await notes.answer(UNSAVED, 'Save');
  await expect.poll(() => bar.innerText()).toContain(second);
  // The second record starts with its own empty text. Words left over from the first would end up
  // on the wrong race.
  await expect.poll(() => words.inputValue()).toBe('');

  // Whichever way out, the question comes first.
  await words.fill('Not so good');
  for (const leave of [() => notes.back(), () => page.keyboard.press('Escape')]) {
    await leave();
    await notes.alert.getByText(UNSAVED).waitFor();
    // Going back while the question is open closes only the question. The editor stays with its
    // unsaved words, so the second way out starts from the same state as the first.
    await notes.back();
    await notes.alert.waitFor({ state: 'detached' });
  }
  await notes.dialog.getByRole('button', { name: 'Close' }).click();
  await notes.answer(UNSAVED, 'Don’t save');
  await notes.dialog.waitFor({ state: 'detached' });
  // Record 1 was saved on the way to record 2, and words without a tick gave it yellow. Record 2
  // was left without saving, so it still offers to write a note.
  await notes.markOf(1, 'Yellow').waitFor();
  await notes.markOf(2, 'Write a note').waitFor({ state: 'attached' });
});

it('brings back what was written when the phone ended the app, also after a note on another race', async () => {
  const { page, card } = await openRaceCard({ expectedErrors: [CUT_OFF] });
  const notes = new NotesEditor(page);
  const writeAndLeave = async (race: number, words: string) => {
    await notes.open(race);
    await notes.words.fill(words);
    // Stands in for the phone ending the app: the page is told that it goes away, and nobody has
    // pressed Save. The pause after it leaves time to store the words before the reload.
    await page.evaluate(() => dispatchEvent(new Event('pagehide')));
    await pageTime(page, 500);
  };
  await notes.openRecords();
  await writeAndLeave(1, 'Never asked');
  await page.reload();
  await card.waitForOdds();
  await notes.openRecords();
  // A second draft, for another race, is written and saved while the first still waits. Neither
  // step may push out or use up the words kept for race 1.
  await writeAndLeave(2, 'Looked at the odds');
  await notes.save();
  await notes.open(1);
  await notes.dialog.getByText('You had not saved this yet.').waitFor();
  await expect.poll(() => notes.dialog.getByRole('textbox').inputValue()).toBe('Never asked');
  await notes.save();
  // Saving turns the draft into an ordinary note, so the next opening must not call it unsaved any
  // more.
  await notes.open(1);
  expect(await notes.dialog.getByText('You had not saved this yet.').count()).toBe(0);
});

it('has an unsaved note again in the tab that the app moves to, and asks before that one is closed', async () => {
  const { page, context } = await openRaceCard({ expectedErrors: [CUT_OFF] });
  const first = new NotesEditor(page);
  await first.openRecords();
  await first.open(1);
  await first.words.fill('Written in one tab');
  // A page of the same context shares its storage with the first tab, which a newly opened device
  // would not.
  const second = new NotesEditor(await context.newPage());
  await second.page.goto('/');
  await second.page.getByRole('button', { name: 'Use here' }).click();
  await second.openRecords();
  await second.open(1);
  await expect.poll(() => second.words.inputValue()).toBe('Written in one tab');

  await second.words.fill('Closed by mistake');
  // Nobody answers as fast as a journey: the tab would be gone before its last words are kept.
  await pageTime(second.page, 4000);
  // The wait for the dialog has to be in place before the tab is told to close, or the question
  // could come unheard. Without runBeforeUnload, the tab would close without asking.
  const [question] = await Promise.all([
    second.page.waitForEvent('dialog'),
    second.page.close({ runBeforeUnload: true }),
  ]);
  expect(question.type()).toBe('beforeunload');
  await question.accept();
  await first.openRecords();
  await first.open(1);
  await expect.poll(() => first.words.inputValue()).toBe('Closed by mistake');
});

it('has a memo in the making again after an update for odds of another format', async () => {
  const { page } = await openRaceCard({ expectedErrors: [CUT_OFF, /unknown version/] });
  const notes = new NotesEditor(page);
  await notes.openRecords();
  await notes.open(1);
  await notes.memo('Record a memo').click();
  await notes.heard('00:01');
  const race = { raceId: 1, raceNum: 1, time: now() };
  const newer = encodeOddsFrame({ type: OddsFrameType.SharpMoves, ...race, moves: [] });
  // Raising the first byte by one makes an otherwise well-formed frame one that the app reports as
  // of an unknown version. That is what brings up the offer to update.
  newer[0]!++;
  server.sockets.broadcastFrame(newer);
  // Waiting begins before the tap, as the page may load again before the click has returned.
  const restart = page.waitForEvent('load');
  await page.getByRole('button', { name: 'Update now' }).click();
  await restart;
  await notes.openRecords();
  await notes.open(1);
  // The recording was neither stopped nor saved by hand, yet after the restart the record offers
  // it for playing.
  await notes.memo('Play memo').waitFor();
});
