/** Of a statement about `Race`: its winner is known. Each start asks this and the next, so they read no runners. */
export const ENDED = 'First1HorseID IS NOT NULL';

/** Of a statement about `Race`: nobody waits for its result any more. A race may be declared void long before its time. */
export const OVER = `(Censored > 0 OR ${ENDED})`;
export const IS_OVER = `${OVER} AS IsOver`;

/** Binds the start and the end of the day and the race number. */
export const SQL_CHECK_RACE_END = `
  SELECT ID AS RaceID, RaceNum, ${OVER} AS TotalWin FROM Race WHERE RaceDateTime BETWEEN ? AND ? AND RaceNum = ?`;

/** Binds the start and the end of the day. */
export const SQL_CHECK_ALL_RACE_END = `
  SELECT ID AS RaceID, RaceNum, ${OVER} AS TotalWin FROM Race WHERE RaceDateTime BETWEEN ? AND ? ORDER BY RaceNum`;

/** Binds the race. */
export const SQL_CHECK_RACE_IF_VOIDED = 'SELECT Censored FROM Race WHERE ID = ?';
