/*
 * Takes one data folder through several starts on different days and checks which season each
 * start gets. The steps build on each other: each finds the folder as the one before left it.
 */
import { cpSync, existsSync, mkdtempSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { expect, it, onTestFinished, vi } from 'vitest';
import { epochOf } from '../season/clock';
import { seasonFolder } from '../season/options';
import { smallSeason } from '../season/small-season';
import { Season } from './season';
import { seasonOfToday } from './today';

it('goes on with the season on a new day alone, whatever a start before it left behind', () => {
  const dataDir = mkdtempSync(join(tmpdir(), 'season-of-today-'));
  onTestFinished(() => rmSync(dataDir, { recursive: true }));
  const folder = seasonFolder(dataDir);
  // A copy, so that the renames and the broken state below don't touch the small season itself.
  cpSync(dirname(smallSeason().server), folder, { recursive: true });
  /** The days of the meeting and of the latest past one, and when the season was made. */
  const startedAt = (time: string) => {
    const season = new Season(seasonOfToday(dataDir, { now: epochOf(time), pictures: false }));
    const [day, version] = [season.setting('raceDate'), season.setting('version')];
    // A bare day sorts before any time on that day, so the meeting's own races don't count as
    // past.
    const past = season.racing.get<{ Day: string }>(
      'SELECT MAX(DATE(RaceDateTime)) Day FROM Race WHERE RaceDateTime < ?',
      day,
    );
    // The next start may rename or remove the folder, so the files are closed first.
    season.close();
    return [day, past?.Day, version];
  };

  const first = startedAt('2026-01-08 23:59:58');
  expect(first[0]).toBe('2026-01-08');
  // The clock went back a day; the equal version shows that nothing was made anew.
  expect(startedAt('2026-01-07 12:00:00')).toEqual(first);

  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  onTestFinished(() => error.mockRestore());
  renameSync(join(folder, 'state.json'), join(dataDir, 'state.json'));
  // Broken JSON makes the new season fail, and the start falls back on the old one.
  writeFileSync(join(folder, 'state.json'), '{');
  expect(startedAt('2026-01-09 00:00:01')).toEqual(first);
  expect(error).toHaveBeenCalledWith(expect.stringContaining('stays at 2026-01-08'));
  renameSync(join(dataDir, 'state.json'), join(folder, 'state.json'));

  // Killed while the new season took the place of the old one.
  renameSync(folder, `${folder}.old`);
  cpSync(join(`${folder}.old`, 'state.json'), join(`${folder}.new`, 'state.json'));
  // The old folder is put back first and then continued, so its meeting day is now the latest past
  // one.
  expect(startedAt('2026-01-09 00:00:01')).toEqual(['2026-01-09', '2026-01-08', '20260109000001']);
  expect([`${folder}.old`, `${folder}.new`].filter(existsSync)).toEqual([]);
});
