import { existsSync, mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type TestProject } from 'vitest/node';
import { makeSeason } from '../../server/season/make-season';
import { RACE_NIGHT } from './race-night';

declare module 'vitest' {
  interface ProvidedContext {
    /** The moment at which every journey file begins, milliseconds since the epoch. */
    raceNight: number;
    /** The folder of a season for that night, which each server copies. */
    season: string;
  }
}

export default function setup(project: TestProject): () => void {
  if (!existsSync('dist/app/index.html')) throw new Error('Build the app first: npm run build');
  const season = mkdtempSync(join(tmpdir(), 'raceday-season-'));
  makeSeason({ folder: season, now: RACE_NIGHT, meetings: 26 });
  project.provide('season', season);
  project.provide('raceNight', RACE_NIGHT);
  return () => rmSync(season, { recursive: true, force: true });
}
