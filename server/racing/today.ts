import { existsSync, renameSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { reasonOf } from '../failed-start';
import { wallTime } from '../season/clock';
import { makeSeason } from '../season/make-season';
import { seasonFolder, type SeasonOptions } from '../season/options';
import { SEASON_FILES } from '../season/server-tables';
import { Season } from './season';

/** The calendar day in Hong Kong, "YYYY-MM-DD". */
export const dayOf = (now: number): string => wallTime(now).slice(0, 10);

/**
 * The folder of the season whose meeting is today. On a new day it goes on from where it was: what members noted
 * on yesterday's races lies on the same ones in the past.
 */
export function seasonOfToday(
  dataDir: string,
  { now = Date.now(), ...options }: Omit<SeasonOptions, 'folder' | 'former'> = {},
): string {
  const folder = seasonFolder(dataDir);
  const [next, last] = [`${folder}.new`, `${folder}.old`];
  // A start may have been broken off at any point.
  if (!existsSync(folder) && existsSync(last)) renameSync(last, folder);
  for (const path of [next, last]) rmSync(path, { recursive: true, force: true });

  const raceDay = raceDayOf(folder);
  // A clock that was put back ends no season.
  if (raceDay !== undefined && raceDay >= dayOf(now)) return folder;
  console.log(`Making the races of ${dayOf(now)}…`);
  try {
    makeSeason({ ...options, now, folder: next, ...(raceDay ? { former: folder } : {}) });
  } catch (error) {
    rmSync(next, { recursive: true, force: true });
    if (!raceDay) throw error;
    console.error(`The season cannot go on and stays at ${raceDay}. ${reasonOf(error, dataDir)}`);
    return folder;
  }
  if (existsSync(folder)) renameSync(folder, last);
  renameSync(next, folder);
  rmSync(last, { recursive: true, force: true });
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
