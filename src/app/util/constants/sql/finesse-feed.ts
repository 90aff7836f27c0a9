/**
 * The races to fetch finesse alerts for, in race order: of the latest meeting, or the one race whose id is bound.
 * `maxID` tells how far this device has come, which is kept by race number and counts only while the race has
 * rows: the race of that number a week ago had a feed of its own. `lastID` is the last entry of the race's feed
 * where the server has announced it.
 */
export function SQL_FINESSE_RACES(isAllRaces: boolean): string {
  const which = isAllRaces ? 'RaceDateTime >= (SELECT DATE(MAX(RaceDateTime)) FROM Race)' : 'ID = ?';
  return `
    SELECT ID AS RaceID, RaceNum,
      CASE WHEN EXISTS (SELECT 1 FROM RaceHorseAlert WHERE RaceHorseAlert.RaceID = Race.ID) THEN
        (SELECT CAST(Value AS INTEGER) FROM Param WHERE Name = 'RaceHorseAlert.MaxRace' || RaceNum || 'ID')
      END AS maxID,
      (SELECT CAST(Value AS INTEGER) FROM Param WHERE Name = 'RaceHorseAlert.LastID.' || Race.ID) AS lastID
    FROM Race WHERE ${which} ORDER BY RaceNum`;
}

/** Binds the position as text and the name of its row. */
export function SQL_SET_FINESSE_MAX_ID(): string {
  return `INSERT INTO Param (Value, Name) VALUES (?, ?)
    ON CONFLICT (Name) DO UPDATE SET Value = excluded.Value`;
}

/** Binds the race. */
export function SQL_DELETE_FINESSE(): string {
  return 'DELETE FROM RaceHorseAlert WHERE RaceID = ?';
}

/** Binds the race. */
export function SQL_DELETE_FINESSE_GRADES(): string {
  return 'DELETE FROM RaceHorseAlertGrade WHERE RaceID = ?';
}
