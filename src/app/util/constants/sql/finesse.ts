/** Grades of a race's horses. Binds the race. */
export function SQL_ALERT_GRADE(): string {
  return `
    SELECT HorseID, AlertHorseGrade, AlertJockeyTrainerGrade, AlertTrackworkGrade, AlertRaceGrade, AlertRunGrade,
      AlertTotalGrade, AlertTotalScore
    FROM RaceHorseAlertGrade WHERE RaceID = ?`;
}

/** How many alerts a runner has in each group, for and against. Binds the race and the runner. */
export function SQL_GET_FINESSE_NUM_OF_ITEMS(): string {
  return `
    SELECT AlertGroup, AlertType, COUNT(*) AS NumOfItems
    FROM RaceHorseAlert JOIN AlertDefinition USING (AlertID)
    WHERE RaceID = ? AND RaceHorseID = ? GROUP BY AlertGroup, AlertType`;
}

/** Every kind of alert with the user's weight for it, 0 when it is left out. */
export const SQL_FINESSE_WEIGHTS = `
  SELECT AlertDefinition.AlertID, AlertGroup, AlertType,
    CASE WHEN coalesce(Include, 1) = 0 THEN 0 ELSE coalesce(Weight, 1) END AS Weight
  FROM AlertDefinition LEFT JOIN FinesseSetting USING (AlertID)`;

/** Binds the race. */
export const SQL_FINESSE_SCORES = 'SELECT HorseID, AlertID, Score FROM RaceHorseAlert WHERE RaceID = ?';
