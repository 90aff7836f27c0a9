import { RACING_NOTES_KEY_TYPE } from '#app/util/enums/notes';

/** A racing alert stands on one of the horse's records and holds for the horse. */
const RECORDS = [
  ['RaceHorse', RACING_NOTES_KEY_TYPE.RaceHorse],
  ['BarrierTrialHorse', RACING_NOTES_KEY_TYPE.TrialResult],
  ['HorseInjury', RACING_NOTES_KEY_TYPE.HorseInjuryID],
  ['HorseOverseasDetail', RACING_NOTES_KEY_TYPE.OverseaRecord],
] as const;

const selected = (columns: string) =>
  RECORDS.map(
    ([table, type]) => `SELECT ${table}.HorseID${columns} FROM GeneralNotes
      JOIN ${table} ON ${table}.ID = GeneralNotes.TypeID
      WHERE GeneralNotes.Type = ${type} AND GeneralNotes.RacingAlert = 1`,
  ).join(' UNION ALL ');

export const HORSES_WITH_RACING_ALERT = selected('');

/** The general notes that carry one, each with its horse. */
export const GENERAL_NOTES_WITH_ALERT = selected(', GeneralNotes.*');
