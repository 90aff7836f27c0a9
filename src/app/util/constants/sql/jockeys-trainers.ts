import { LEADING_WINS, withLeaders } from './leaders';

/** Binds the race five times. */
export const SQL_GET_BEST_JOCKEY_TRAINER = (isCounted?: string) => `
  ${withLeaders(isCounted)} SELECT HorseID, ${LEADING_WINS} FROM RaceHorse Runner WHERE RaceID = ?`;
