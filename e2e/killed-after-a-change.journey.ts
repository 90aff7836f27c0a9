/*
 * Stores settings, a secret and a file, kills the browser and looks for them in the next one,
 * which starts on the same profile. Each round reads before it writes, and `expected` carries what
 * one round stored over to the next.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, it, onTestFinished } from 'vitest';
import { launchToKill } from './support/lab/killable-browser';
import { openLab } from './support/lab/lab';

it('remembers settings, secrets and files of a moment before the browser was killed', async () => {
  const lab = await openLab();
  const profile = mkdtempSync(join(tmpdir(), 'stores-'));
  onTestFinished(() => {
    lab.close();
    rmSync(profile, { recursive: true, force: true, maxRetries: 5 });
  });
  // In an empty profile settings and secrets read as null, but a file that does not exist as
  // undefined.
  let expected: unknown = { setting: null, gone: null, secret: null, file: undefined };
  for (const round of [1, 2, 3]) {
    const browser = await launchToKill(profile);
    try {
      await browser.page.goto(lab.url);
      const found = await browser.page.evaluate(async () => {
        const { values, secrets, files } = window;
        await Promise.all([values.load(), secrets.load()]);
        const file = await files.readText('notes/memo.txt');
        return {
          setting: values.get('setting'),
          gone: values.get('gone'),
          secret: secrets.get('secret'),
          file,
        };
      });
      expect(found).toEqual(expected);
      await browser.page.evaluate(async (round) => {
        const { values, secrets, files } = window;
        // Set and removed again before the flush is awaited: the removal has to win, so `gone`
        // reads null in the next round.
        values.set('gone', round);
        values.set('setting', { round, on: true });
        values.remove('gone');
        await Promise.all([
          values.flushed(),
          secrets.set('secret', `s${round}`),
          files.write('notes/memo.txt', `m${round}`),
        ]);
      }, round);
      expected = { setting: { round, on: true }, gone: null, secret: `s${round}`, file: `m${round}` };
    } finally {
      // Runs after a failed check too, so that no browser is left holding the profile when it is
      // deleted.
      await browser.kill();
    }
  }
});
