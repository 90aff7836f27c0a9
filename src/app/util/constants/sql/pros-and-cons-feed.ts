/** Binds the position as text and the name of its row. */
export function SQL_SET_FINESSE_MAX_ID(): string {
  return `INSERT INTO Param (Value, Name) VALUES (?, ?)
    ON CONFLICT (Name) DO UPDATE SET Value = excluded.Value`;
}

/** Binds the race. */
export function SQL_DELETE_FINESSE(): string {
  return 'DELETE FROM RaceHorseAlert WHERE RaceID = ?';
}
