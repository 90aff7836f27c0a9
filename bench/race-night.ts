import { cpSync, mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { RACE_NIGHT } from '../e2e/support/race-night';
import { seasonOfToday } from '../server/racing/today';
import { seasonFolder, type SeasonOptions } from '../server/season/options';

/**
 * A quarter of an hour after the journeys: the next race is the fifth, whose 14 runners fill every screen. It is so at the
 * beginning of each figure, however long those before it took; its server and its pages share one clock.
 */
export function clockOfRaceNight(): { now: () => number; timeShift: number } {
  const timeShift = RACE_NIGHT + 14 * 60_000 - Date.now();
  return { now: () => Date.now() + timeShift, timeShift };
}

const folder = mkdtempSync(join(tmpdir(), 'bench-seasons-'));
process.on('exit', () => rmSync(folder, { recursive: true, force: true }));

/** The same season whatever the day, so that the figures can be compared. It is made once for all of them. */
export function seasonOfRaceNight(
  dataDir: string,
  options: Pick<SeasonOptions, 'meetings' | 'races' | 'fromFirstRace'> = {},
): string {
  const made = join(folder, JSON.stringify(options));
  cpSync(seasonOfToday(made, { now: RACE_NIGHT, ...options }), seasonFolder(dataDir), { recursive: true });
  return seasonFolder(dataDir);
}
