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

/** The kinds of note that each kind of record can have. The first is the one to begin with. */
export const NOTE_TYPES_OF: Readonly<Record<RACING_NOTES_KEY_TYPE, readonly RACING_NOTES_TYPE[]>> = {
  [RACING_NOTES_KEY_TYPE.RaceHorse]: [RACING_NOTES_TYPE.RaceDate, RACING_NOTES_TYPE.WinnerHorse],
  [RACING_NOTES_KEY_TYPE.TrialResult]: [
    RACING_NOTES_TYPE.BarrierTrial_TrialDate,
    RACING_NOTES_TYPE.BarrierTrial_WinnerHorse,
  ],
  [RACING_NOTES_KEY_TYPE.HorseInjuryID]: [RACING_NOTES_TYPE.HorseInjury],
  [RACING_NOTES_KEY_TYPE.OverseaRecord]: [RACING_NOTES_TYPE.OverseaRecord],
};

/** Colour of a note; stored. */
export const ReminderColorType = listed('None', 'Yellow', 'Blue', 'Red', 'Green');
export type ReminderColorType = CodeOf<typeof ReminderColorType>;

/** For a style; nothing without a colour. */
export const noteColour = (colour: ReminderColorType | null | undefined): string =>
  colour ? `var(--note-${ReminderColorType[colour]!.toLowerCase()})` : '';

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
