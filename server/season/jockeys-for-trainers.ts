/*
 * Fills the table of jockey and trainer pairs with this season's counts, then logs a statement for
 * each race that is not void, which counts again when its result is due.
 */
import { inSql } from '#protocol/placing';
import { placedAt } from './card';
import { seasonOf } from './clock';
import { firstIdOfSeason } from './ids';
import type { DayLog } from './log';
import type { CardRace } from './today';
import type { FileWriter } from './writer';

/** What each jockey has done this season for each trainer. Each result renews the counts of those who were in it. */
export function writeJockeysForTrainers(
  writer: FileWriter,
  log: DayLog,
  races: readonly CardRace[],
  today: string,
): void {
  const count = `
    REPLACE INTO JockeyTrainerResult SELECT JockeyID, TrainerID, COUNT(*), SUM(FinishPlace = 1), SUM(FinishPlace = 2),
      SUM(FinishPlace = 3)
    FROM RaceHorse WHERE RaceID >= ${firstIdOfSeason(seasonOf(today))} AND ${inSql.hasStarted('FinishPlace')}`;
  const byPair = 'GROUP BY JockeyID, TrainerID';
  writer.run(`${count} ${byPair}`);
  for (const race of races.filter(({ isVoid }) => !isVoid)) {
    const { id, number } = race.plan;
    // Limits the recount to pairs in this race, but still counts their whole season: a pair with
    // 10 earlier starts gets 11, not 1.
    const ofRace = `(JockeyID, TrainerID) IN (SELECT JockeyID, TrainerID FROM RaceHorse WHERE RaceID = ${id})`;
    log.addText(placedAt(race), number, 'result', `${count} AND ${ofRace} ${byPair}`);
  }
}
