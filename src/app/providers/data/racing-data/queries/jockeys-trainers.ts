import { type Sql } from '#app/platform/sqlite/sqlite.types';
import { Constants } from '#app/util/constants';
import { bind, type Db, getRows } from '#app/providers/data/connection/query';

export const jockeysTrainers = (db: Db) => bind(db, { getBestJockeyTrainer });

/** Season wins of the jockeys and trainers who lead among those of a race, and 0 for the others. */
export interface Leaders {
  HorseID: number;
  JockeyFirstPlaceCount: number;
  TrainerFirstPlaceCount: number;
}

/** One row a runner. */
export function getBestJockeyTrainer(sql: Sql, raceId: number): Promise<Leaders[]> {
  return getRows(sql, Constants.SQL_GET_BEST_JOCKEY_TRAINER, Array(5).fill(raceId));
}
