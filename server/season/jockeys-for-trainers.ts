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
  const count = (condition: string) => `
    REPLACE INTO JockeyTrainerResult SELECT JockeyID, TrainerID, COUNT(*), SUM(FinishPlace = 1), SUM(FinishPlace = 2),
      SUM(FinishPlace = 3)
    FROM Race CROSS JOIN RaceHorse ON RaceID = Race.ID
    WHERE Season = ${seasonOf(today)} AND Censored = 0 AND ${inSql.hasStarted('FinishPlace')} AND ${condition}
    GROUP BY JockeyID, TrainerID`;
  writer.run(count(`RaceDateTime < '${today}'`));
  for (const race of races.filter(({ isVoid }) => !isVoid)) {
    const { id, number } = race.plan;
    const ofRace = `(JockeyID, TrainerID) IN (SELECT JockeyID, TrainerID FROM RaceHorse WHERE RaceID = ${id})`;
    log.addText(placedAt(race), number, 'result', count(ofRace));
  }
}
