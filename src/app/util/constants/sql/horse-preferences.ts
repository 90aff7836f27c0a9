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

/**
 * Binds id, race, horse, type, colour and time. A horse keeps its place as long as it keeps its type; one that
 * changes it goes behind all others of the race, so that favourites stand in the order in which they were marked.
 */
export const SQL_STORE_HORSE_PREFERENCE = `
  REPLACE INTO HorsePreferences (ID, RaceID, HorseID, Type, Color, CreateDate, Seq)
  SELECT ?1, ?2, ?3, ?4, ?5, ?6, coalesce(
    (SELECT MIN(Seq) FROM HorsePreferences WHERE RaceID = ?2 AND HorseID = ?3 AND Type = ?4),
    (SELECT MAX(Seq) + 1 FROM HorsePreferences WHERE RaceID = ?2),
    0)`;

/** Binds race, horse and the id of the one row that stays. */
export const SQL_REMOVE_OTHER_HORSE_PREFERENCES =
  'DELETE FROM HorsePreferences WHERE RaceID = ? AND HorseID = ? AND ID <> ?';
