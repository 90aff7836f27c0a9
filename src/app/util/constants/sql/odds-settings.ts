/** The set for the odds of the race day, which the table of latest odds goes by. */
export const SQL_GET_ODDS_TABLE_LATEST = 'SELECT * FROM OddSettings WHERE Type = 0';

/** Binds the type of the set: 0 for the race day, 1 for the night before. */
export const SQL_GET_ODD_SETTINGS = 'SELECT * FROM OddSettings WHERE Type = ?';
