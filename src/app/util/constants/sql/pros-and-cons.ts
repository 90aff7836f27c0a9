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
