import { listed, type CodeOf } from './enum';

/** What a racing note judges. The names are stored with the note types of the racing database. */
export const RACING_NOTES_TYPE = listed(
  'RaceDate',
  'WinnerHorse',
  'BarrierTrial_TrialDate',
  'BarrierTrial_WinnerHorse',
  'HorseInjury',
  'OverseaRecord',
);
export type RACING_NOTES_TYPE = CodeOf<typeof RACING_NOTES_TYPE>;

/** Kind of record that a note belongs to. Stored with the note on every device of the user. */
export const RACING_NOTES_KEY_TYPE = listed('RaceHorse', 'TrialResult', 'HorseInjuryID', 'OverseaRecord');
export type RACING_NOTES_KEY_TYPE = CodeOf<typeof RACING_NOTES_KEY_TYPE>;

export const RACING_NOTES_CATEGORY = listed('Pros', 'Cons');
export type RACING_NOTES_CATEGORY = CodeOf<typeof RACING_NOTES_CATEGORY>;

/** Colour of a note; stored. */
export const ReminderColorType = listed('None', 'Yellow', 'Blue', 'Red', 'Green');
export type ReminderColorType = CodeOf<typeof ReminderColorType>;

export const RacingNoteOption = listed(
  'RacingNoteOption_StartBlocked',
  'RacingNoteOption_StartSlow',
  'RacingNoteOption_DrawIssue',
  'RacingNoteOption_TurningIssue',
  'RacingNoteOption_Collision',
  'RacingNoteOption_RunningIssue',
  'RacingNoteOption_JockeyIssue',
  'RacingNoteOption_Accident',
  'RacingNoteOption_HurtSick',
  'RacingNoteOption_GiveUp',
);
