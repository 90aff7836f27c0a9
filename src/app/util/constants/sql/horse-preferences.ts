/** The user's marks of a race, each with the horse's number. Binds the race. */
export const SQL_HORSE_PREFERENCES = `
  SELECT HorsePreferences.*, RaceHorse.HorseNum FROM HorsePreferences
  LEFT JOIN RaceHorse ON RaceHorse.RaceID = HorsePreferences.RaceID AND RaceHorse.HorseID = HorsePreferences.HorseID
  WHERE HorsePreferences.RaceID = ?`;

/** All horses of a race in the order of their numbers, reserves last. Binds the race. */
export const SQL_RUNNERS_TO_PREFER = `
  SELECT RaceID, HorseID, HorseNum FROM RaceHorse WHERE RaceID = ? ORDER BY HorseNum < 0, ABS(HorseNum)`;

/** Binds the entry, by whose id the marks of an entry card are kept. */
export const SQL_ENTRY_HORSE_PREFERENCES = 'SELECT * FROM HorsePreferences WHERE RaceID = ? ORDER BY Seq';

/** Binds the runner. */
export const SQL_CLIENT_HORSE_SETTING = 'SELECT Status FROM ClientHorseSetting WHERE RaceHorseID = ?';
