import { existsSync, renameSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { wallTime } from '../season/clock';
import { makeSeason } from '../season/make-season';
import { seasonFolder, type SeasonOptions } from '../season/options';
import { SEASON_FILES } from '../season/server-tables';
import { Season } from './season';

/** The calendar day in Hong Kong, "YYYY-MM-DD". */
export const dayOf = (now: number): string => wallTime(now).slice(0, 10);

/** The folder of a season whose meeting is today, made when the one at hand is of another day. */
export function seasonOfToday(dataDir: string, options: Omit<SeasonOptions, 'folder'> = {}): string {
  const folder = seasonFolder(dataDir);
  if (raceDayOf(folder) === dayOf(options.now ?? Date.now())) return folder;

  // Made aside, so that a start broken off half-way leaves no half season behind.
  const unfinished = `${folder}.new`;
  rmSync(unfinished, { recursive: true, force: true });
  makeSeason({ ...options, folder: unfinished });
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
