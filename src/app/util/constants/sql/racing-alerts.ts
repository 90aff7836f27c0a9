import { RACING_NOTES_KEY_TYPE } from '#app/util/enums/notes';

/** A racing alert stands on one of the horse's records and holds for the horse. */
const RECORDS = [
  ['RaceHorse', RACING_NOTES_KEY_TYPE.RaceHorse],
  ['BarrierTrialHorse', RACING_NOTES_KEY_TYPE.TrialResult],
  ['HorseInjury', RACING_NOTES_KEY_TYPE.HorseInjuryID],
  ['HorseOverseasDetail', RACING_NOTES_KEY_TYPE.OverseaRecord],
] as const;

export const HORSES_WITH_RACING_ALERT = RECORDS.map(
  ([
    table,
    type,
  ]) => `SELECT ${table}.HorseID FROM GeneralNotes JOIN ${table} ON ${table}.ID = GeneralNotes.TypeID
    WHERE GeneralNotes.Type = ${type} AND GeneralNotes.RacingAlert = 1`,
).join(' UNION ALL ');
