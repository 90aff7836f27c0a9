/** Binds the entry, by whose id the marks of an entry card are kept. */
export const SQL_ENTRY_HORSE_PREFERENCES = 'SELECT * FROM HorsePreferences WHERE RaceID = ? ORDER BY Seq';

/** Binds the runner. */
export const SQL_CLIENT_HORSE_SETTING = 'SELECT Status FROM ClientHorseSetting WHERE RaceHorseID = ?';
