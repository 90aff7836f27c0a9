/*
 * Runs the real script in separate processes, in a temporary folder with a tiny package of its
 * own.
 */
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { expect, it, onTestFinished } from 'vitest';

it('lets several starts wait for each other, and builds once for all of them', async () => {
  const cwd = mkdtempSync(join(tmpdir(), 'prepare-'));
  onTestFinished(() => rmSync(cwd, { recursive: true, force: true }));
  // Holds the first build open until all three have started; otherwise it could end before the
  // others had to wait.
  const wait = 'until [ -e all-wait ]; do sleep 0.1; done';
  const build = `${wait}; mkdir -p dist/app && touch dist/app/index.html && echo once >> built`;
  writeFileSync(join(cwd, 'package.json'), JSON.stringify({ engines: { node: '>=20' }, scripts: { build } }));
  // With no packages listed, `install` finds nothing to do and never calls npm.
  writeFileSync(join(cwd, 'package-lock.json'), JSON.stringify({ packages: {} }));
  const ends: Promise<unknown[]>[] = [];
  // The second keeps its turn at `install` while waiting for `build`, so the third waits as well.
  for (const steps of [['build'], ['install', 'build'], ['install']]) {
    const start = spawn('node', [resolve('tools/prepare.mjs'), ...steps], { cwd });
    onTestFinished(() => void start.kill());
    ends.push(once(start, 'exit'));
    // It builds, or says that it waits.
    await once(start.stdout, 'data');
  }
  writeFileSync(join(cwd, 'all-wait'), '');
  expect((await Promise.all(ends)).map(([code]) => code)).toEqual([0, 0, 0]);
  expect(readFileSync(join(cwd, 'built'), 'utf8')).toBe('once\n');
});
