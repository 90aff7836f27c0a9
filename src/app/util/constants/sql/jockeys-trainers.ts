import { LEADING_WINS, WITH_LEADERS } from './leaders';

/** Binds the race five times. */
export const SQL_GET_BEST_JOCKEY_TRAINER = `
  ${WITH_LEADERS} SELECT HorseID, ${LEADING_WINS} FROM RaceHorse Runner WHERE RaceID = ?`;
