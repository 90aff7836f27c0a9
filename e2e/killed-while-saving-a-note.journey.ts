/*
 * Kills the browser at a different step of saving a note each time and checks at the next start
 * that words, colour and memo belong to one round. All rounds share one profile. `killAfterSteps`
 * is installed before the app's code and stays idle until `stepsLeft` is set right before the
 * save; `roundOf` then reads in a new browser what the kill left behind.
 */
import { cpSync, mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, inject, it, onTestFinished } from 'vitest';
import { setUp } from './support/browser';
import { launchToKill } from './support/lab/killable-browser';
import { NotesEditor } from './support/notes-editor';
import { leadingTo, PREPARED_URL, profileIn } from './support/prepared-device';
import { serverUrl, timeShift } from './support/server';
import { atTheRaces } from './support/sign-in';

const KILLS = Number(process.env['KILLS'] ?? 4);
const BROWSER = [
  leadingTo(serverUrl),
  '--use-fake-device-for-media-stream',
  '--use-fake-ui-for-media-stream',
];
/**
 * Neighbouring rounds differ in colour, so the words of one with the colour of the next give a
 * mixed note away: round 2 is Yellow, round 3 Red.
 */
const colourOf = (round: number) => ['Yellow', 'Red'][round % 2]!;

/** Runs in the page before the app: when as many things were stored or sent as `stepsLeft` says, the browser is killed. */
function killAfterSteps(): void {
  const tell = window as unknown as { stepsLeft?: number; killNow(): void };
  const count = (owner: object, name: string) => {
    const own = Reflect.get(owner, name) as (...parameters: unknown[]) => unknown;
    Reflect.set(owner, name, function (this: unknown, ...parameters: unknown[]) {
      // With 3 steps left, two calls pass and the third asks for the kill before it goes on
      // itself. Further calls count below 0, so the kill is asked for once.
      if (tell.stepsLeft !== undefined && --tell.stepsLeft === 0) tell.killNow();
      return own.apply(this, parameters);
    });
  };
  count(IDBObjectStore.prototype, 'put');
  count(Worker.prototype, 'postMessage');
  count(WebSocket.prototype, 'send');
}

/** The round in which the note was written, of which every part has to tell. */
async function roundOf(editor: NotesEditor): Promise<number> {
  await expect.poll(() => editor.words.inputValue()).toMatch(/^Round \d+$/);
  const round = Number((await editor.words.inputValue()).slice('Round '.length));
  await expect.poll(() => editor.colour(colourOf(round)).getAttribute('aria-pressed')).toBe('true');
  await editor.memo('Play memo').click();
  await Promise.race([editor.heard('00:01'), editor.refused()]);
  return round;
}

async function write(editor: NotesEditor, round: number): Promise<void> {
  await editor.words.fill(`Round ${round}`);
  const colour = editor.colour(colourOf(round));
  // After a lost save the colour may be right already: round 2 that still finds the note of round
  // 0 finds Yellow pressed.
  if ((await colour.getAttribute('aria-pressed')) !== 'true') await colour.click();
  if (round > 0) await editor.memo('Delete memo').click();
  await editor.memo('Record a memo').click();
  // So long that a busy machine hears its first second too.
  await editor.heard('00:02');
  await editor.memo('Stop recording').click();
  await editor.memo('Play memo').waitFor();
}

it(
  `has the old note or the new one, whole and with its memo, after each of ${KILLS} kills during a save`,
  { timeout: KILLS * 120_000 },
  async () => {
    const profile = mkdtempSync(join(tmpdir(), 'killed-note-'));
    // The kills work on a copy, so the prepared profile itself stays as it was.
    cpSync(profileIn(inject('prepared')), profile, { recursive: true });
    onTestFinished(() => rmSync(profile, { recursive: true, force: true, maxRetries: 5 }));
    const found: number[] = [];
    let isCalledSaved = true;
    // Round 0 only writes, the last one, `KILLS + 1`, only reads, and those between do both.
    for (let round = 0; round <= KILLS + 1; round++) {
      const { page, kill } = await launchToKill(profile, ...BROWSER);
      await setUp(page.context(), { timeShift, language: 'EN' });
      await page.context().addInitScript(killAfterSteps);
      await page.exposeFunction('killNow', kill);
      await page.setViewportSize({ width: 1180, height: 820 });
      await page.goto(PREPARED_URL);
      await atTheRaces(page);
      const editor = new NotesEditor(page);
      await editor.openRecords();
      await editor.open(1);
      if (round > 0) {
        found.push(await roundOf(editor));
        // A save that was reported done leaves only its own round as an answer. After one cut off,
        // what was found before it is allowed too: if round 2 found 1 and its save failed, round 3
        // may find 1 or 2.
        const old = isCalledSaved ? [] : [found.at(-2) ?? 0];
        expect([...old, round - 1]).toContain(found.at(-1));
      }
      if (round <= KILLS) {
        await write(editor, round);
        // The first one is stored undisturbed. A save takes fewer than ten steps.
        const steps = round > 0 ? ((round + 1) % 10) + 1 : undefined;
        await page.evaluate((stepsLeft) => Object.assign(window, { stepsLeft }), steps);
        isCalledSaved = await editor.save().then(
          () => true,
          () => false,
        );
      }
      // Also ends the rounds whose save was over before the steps ran out.
      await kill();
    }
    if (process.env['KILLS']) console.log(found.join(' '));
  },
);
