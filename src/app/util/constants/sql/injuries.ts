/*
 * Builds the statement that reads one horse's injuries and folds the user's notes on each into two
 * flags and a colour. Notes are joined by key and then narrowed by type, and the grouping leaves
 * one row an injury. The text is built at each call, because the column for the details follows
 * the language set at that moment.
 */
import { RACING_NOTES_CATEGORY, RACING_NOTES_KEY_TYPE, RACING_NOTES_TYPE } from '#app/util/enums/notes';
import { LANG_NAME } from '#app/util/constants/run-time-values';

/** A horse's injuries, newest first, with what the user noted on each. Binds the horse. */
export function SQL_HORSE_INJURIES(): string {
  // Tested inside each CASE and not in WHERE, so an injury with no note, or only notes of another
  // type, keeps its row.
  const injuryNote = `
    NewUserNotes.ID IS NOT NULL
    AND NotesType.Type = '${RACING_NOTES_TYPE[RACING_NOTES_TYPE.HorseInjury]}' COLLATE NOCASE`;
  // MAX folds several notes into one value: notes in colours 2 and 4 give 4. The flags are text,
  // the colour a number.
  return `
    SELECT
      HorseInjury.ID AS HorseInjuryID,
      InjuryDate,
      Message.${LANG_NAME} AS Details,
      PassExamDate,
      MAX(CASE WHEN ${injuryNote} THEN '1' ELSE '0' END) AS HasInjuryReminder,
      MAX(CASE WHEN ${injuryNote} AND NewUserNotes.Category = ${RACING_NOTES_CATEGORY.Pros}
        THEN '1' ELSE '0' END) AS IsInjuryProReminder,
      MAX(CASE WHEN ${injuryNote} AND NewUserNotes.ColorType IS NOT NULL
        THEN NewUserNotes.ColorType ELSE 0 END) AS ColorInjuryProReminder
    FROM HorseInjury
    LEFT JOIN NewUserNotes
      ON NewUserNotes.KeyType = ${RACING_NOTES_KEY_TYPE.HorseInjuryID} AND NewUserNotes.Key = HorseInjury.ID
    LEFT JOIN NotesType ON NewUserNotes.NotesTypeID = NotesType.ID
    LEFT JOIN Message ON HorseInjury.MsgID = Message.ID
    WHERE HorseID = ?
    GROUP BY HorseInjury.ID
    ORDER BY InjuryDate DESC`;
}
