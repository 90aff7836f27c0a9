import { existsSync, renameSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { makeSmallSeason } from '../testing/small-season';
import { seasonFolder } from '../season/options';
import { SEASON_FILES } from '../season/server-tables';
import { Season } from './season';

/** The folder of a season whose meeting is today in Hong Kong, made when the one at hand is of another day. */
export async function seasonOfToday(dataDir: string, now: number): Promise<string> {
  const folder = seasonFolder(dataDir);
  if (raceDayOf(folder) === new Date(now + 8 * 3_600_000).toISOString().slice(0, 10)) return folder;

  // Made aside, so that a start broken off half-way leaves no half season behind.
  const unfinished = `${folder}.new`;
  rmSync(unfinished, { recursive: true, force: true });
  makeSmallSeason(unfinished);
  rmSync(folder, { recursive: true, force: true });
  renameSync(unfinished, folder);
  return folder;
}

function raceDayOf(folder: string): string | undefined {
  if (!existsSync(join(folder, SEASON_FILES.server))) return undefined;
  const season = new Season(folder);
  try {
    return season.setting('raceDate');
  } finally {
    season.close();
  }
}
