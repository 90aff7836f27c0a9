import { RACING_NOTES_CATEGORY, type RACING_NOTES_KEY_TYPE } from '#app/util/enums/notes';

/** 1 when the user has noted something on one of these records. `keys` is a condition, as "= 5". */
export const hasNote = (type: RACING_NOTES_KEY_TYPE, keys: string): string =>
  `EXISTS (SELECT 1 FROM NewUserNotes WHERE KeyType = ${type} AND Key ${keys})`;

/**
 * Whether the notes on these records speak for the horse (1) or against it (0): the latest that ticks anything decides.
 * Null without one: a colour alone takes no side.
 */
export const isNotedForHorse = (type: RACING_NOTES_KEY_TYPE, keys: string): string => `(
  SELECT Category = ${RACING_NOTES_CATEGORY.Pros} FROM NewUserNotes Note
  WHERE KeyType = ${type} AND Key ${keys}
    AND EXISTS (SELECT 1 FROM NewUserNotesOption WHERE UserNotesID = Note.ID AND Checked = 1)
  ORDER BY LastUpdateTime DESC, NotesTypeID LIMIT 1)`;
