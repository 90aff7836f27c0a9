import { execFileSync } from 'node:child_process';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type TestProject } from 'vitest/node';
import { makeSeason } from '../../server/season/make-season';
import { seasonFolder } from '../../server/season/options';
import { prepareDevice } from './prepared-device';
import { RACE_NIGHT } from './race-night';

declare module 'vitest' {
  interface ProvidedContext {
    /** The moment at which every journey file begins, milliseconds since the epoch. */
    raceNight: number;
    /** A data folder for that night, which each server copies: a season, accounts and a member's device. */
    prepared: string;
  }
}

export default async function setup(project: TestProject): Promise<() => void> {
  // Else a journey would look at the app as it was.
  execFileSync('node', ['tools/prepare.mjs', 'build'], { stdio: 'inherit' });
  const dataDir = mkdtempSync(join(tmpdir(), 'raceday-prepared-'));
  const remove = () => rmSync(dataDir, { recursive: true, force: true, maxRetries: 5 });
  try {
    makeSeason({ folder: seasonFolder(dataDir), now: RACE_NIGHT, meetings: 26 });
    await prepareDevice(dataDir);
  } catch (error) {
    remove();
    throw error;
  }
  project.provide('prepared', dataDir);
  project.provide('raceNight', RACE_NIGHT);
  return remove;
}
