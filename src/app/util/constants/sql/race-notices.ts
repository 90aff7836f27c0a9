/*
 * Reads what was announced about a race: changes, suspended jockeys and the race comment.
 * Statements with text are functions, so that they pick up the language at each call.
 */
import { jockeyAbbrOf, jockeyNameOf, textOf } from './names';

/** Binds the race. */
export function SQL_GET_RACE_CHANGES_LIST(): string {
  // A change whose message is not found keeps its row, with null as its text.
  return `SELECT ${textOf('ChangeMsgID')} AS Change FROM RaceChange WHERE RaceID = ? ORDER BY RaceChange.ID`;
}

/** The races of the latest meeting that changed. */
export const SQL_GET_RACE_CHANGES = `
  SELECT RaceNum FROM Race
  WHERE RaceDateTime >= (SELECT DATE(MAX(RaceDateTime)) FROM Race)
    AND EXISTS (SELECT 1 FROM RaceChange WHERE RaceChange.RaceID = Race.ID)
  ORDER BY RaceNum`;

/** Binds the race. */
export function SQL_GET_JOCKEY_SUSPENSION(): string {
  return `
    SELECT SuspensionType, JockeyID, ${jockeyNameOf('JockeySuspension.JockeyID')} AS JockeyName,
      ${jockeyAbbrOf('JockeySuspension.JockeyID')} AS JockeyAbbrName
    FROM JockeySuspension WHERE RaceID = ? ORDER BY JockeySuspension.ID`;
}

/** Binds the race. */
export function SQL_GET_MARKETING_RACE_COMMENT(): string {
  // A race without a comment gives one row with null, an unknown race none.
  return `SELECT ${textOf('Race.RaceCommentMsgID')} AS RaceComment FROM Race WHERE Race.ID = ?`;
}
