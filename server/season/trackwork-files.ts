import { writeFileSync } from 'node:fs';
import { trackworkFileStatements } from '#protocol/schema/index';
import { TRACKWORK_TEXT_COLUMNS, trackworkLine } from '#protocol/trackwork-text';
import { addDays } from './clock';
import type { Horse } from './horses';
import type { Random } from './random';
import { stableRiders } from './stable-riders';
import { workouts, writeWorkouts } from './trackwork';
import { FileWriter, type RowValues } from './writer';

const RECENT_DAYS = 60;

/**
 * Two months of training for every horse in the racing file. What lies before that, for the horses that run
 * soon, is a file of its own, which devices attach when they have it; one day is in both.
 */
export function writeTraining(
  random: Random,
  writer: FileWriter,
  horses: readonly Horse[],
  shown: readonly Horse[],
  today: string,
  paths: { database: string; text: string },
): number {
  const since = addDays(today, -RECENT_DAYS);
  const inTraining = horses.filter((horse) => horse.arrived < today && horse.leaves > today);
  const withRiders = stableRiders(writer);
  let id = 1;
  const latest: RowValues[] = [];
  for (const horse of inTraining) {
    // One horse has its whole career here, to fill the calendars of two years.
    const isRich = horse === shown[0];
    const from = isRich ? addDays(today, -460) : since;
    const company = isRich ? shown.slice(1, 3) : [];
    const rows = withRiders(horse, workouts(random.fork(horse.id), horse, from, today, isRich, company));
    id = writeWorkouts(writer, rows, id);
    latest.push(...rows.slice(-9));
  }

  const older = new FileWriter(paths.database, trackworkFileStatements());
  let olderId = 1_000_001;
  for (const horse of shown.slice(1)) {
    olderId = writeWorkouts(
      older,
      withRiders(horse, workouts(random.fork(horse.id), horse, addDays(since, -120), since)),
      olderId,
    );
  }
  older.close();

  const lines = latest.map((row) =>
    trackworkLine(TRACKWORK_TEXT_COLUMNS.map((column) => row[column] as never)),
  );
  writeFileSync(paths.text, `${TRACKWORK_TEXT_COLUMNS.join(',')}\n${lines.join('\n')}\n`);
  return older.rows;
}
