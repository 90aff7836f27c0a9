import { inSql } from '#protocol/placing';
import { placedAt } from './card';
import { seasonOf } from './clock';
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
  const count = (runs: string, condition: string) => `
    REPLACE INTO JockeyTrainerResult SELECT JockeyID, TrainerID, COUNT(*), SUM(FinishPlace = 1), SUM(FinishPlace = 2),
      SUM(FinishPlace = 3)
    FROM ${runs}
    WHERE Season = ${seasonOf(today)} AND Censored = 0 AND ${inSql.hasStarted('FinishPlace')} AND ${condition}
    GROUP BY JockeyID, TrainerID`;
  writer.run(count('RaceHorse JOIN Race ON Race.ID = RaceID', `RaceDateTime < '${today}'`));
  for (const race of races.filter(({ isVoid }) => !isVoid)) {
    const { id, number } = race.plan;
    const ofRace = `(JockeyID, TrainerID) IN (SELECT JockeyID, TrainerID FROM RaceHorse WHERE RaceID = ${id})`;
    log.addText(placedAt(race), number, 'result', count(BY_SEASON, ofRace));
  }
}

/** Devices find the season's races by an index, which is many times faster than looking through all rides of the jockeys. */
const BY_SEASON = 'Race CROSS JOIN RaceHorse ON RaceID = Race.ID';
