/** Of a statement about `Race`: its winner is known. Each start asks this and the next, so they read no runners. */
export const ENDED = 'First1HorseID IS NOT NULL';

/** Of a statement about `Race`: nobody waits for its result any more. */
export const IS_OVER = `(Censored > 0 OR ${ENDED}) AS IsOver`;

// What the win pool pays tells that a race is over. A voided race pays nothing, and is over all the same.
const TOTAL_WIN = `CASE WHEN Censored > 0 THEN 1 ELSE (
    SELECT coalesce(SUM(coalesce(Amount, 1)), 0) FROM Dividend WHERE RaceID = Race.ID AND Pool = 1
  ) END AS TotalWin`;

/** Binds the start and the end of the day and the race number. */
export const SQL_CHECK_RACE_END = `
  SELECT ID AS RaceID, RaceNum, ${TOTAL_WIN} FROM Race WHERE RaceDateTime BETWEEN ? AND ? AND RaceNum = ?`;

/** Binds the start and the end of the day. */
export const SQL_CHECK_ALL_RACE_END = `
  SELECT ID AS RaceID, RaceNum, ${TOTAL_WIN} FROM Race WHERE RaceDateTime BETWEEN ? AND ? ORDER BY RaceNum`;

/** Binds the race. */
export const SQL_CHECK_RACE_IF_VOIDED = 'SELECT Censored FROM Race WHERE ID = ?';
