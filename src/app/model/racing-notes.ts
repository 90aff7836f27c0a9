import { type HorseFormRecord } from './horse-form-record';
import {
  type RACING_NOTES_CATEGORY,
  type RACING_NOTES_KEY_TYPE,
  type RACING_NOTES_TYPE,
  type ReminderColorType,
} from '#app/util/enums/notes';

/** Names the record of a horse that a note is about: one of its races, trials, injuries or races abroad. */
export interface RacingNotesParam {
  keyType: RACING_NOTES_KEY_TYPE;
  /** The record's id in the table of its kind; of a race the horse's entry in it, the `RaceHorseID`. */
  key: number;
  horseId: number;
  /** The kind of note to begin with, and in the end the one shown last. */
  type?: RACING_NOTES_TYPE;
  keyType2?: RACING_NOTES_KEY_TYPE;
  key2?: number;
  raceHorseId?: number;
  raceId?: number;
  /** "YYYY-MM-DD": the race day that the page with the record is about; without one, that of the race itself. */
  raceDate?: string;
  /** The horse's races, where the page with the record has them. */
  horseFormRecords?: readonly HorseFormRecord[];
  /** Of the kind shown last, once the editor has closed; null when nothing is stored. */
  UserNotesID?: number | null;
  UserNotesCategory?: RACING_NOTES_CATEGORY | null;
}

/** All that the user has noted on one record. */
export interface UserNotesSet {
  GeneralNotes: GeneralNotes;
  /** By the kind's name in lower case; one entry for every kind that the record can have, stored or not. */
  UserNoteTypes: Record<string, UserNotesType>;
}

/** What holds for the record as a whole. */
export interface GeneralNotes {
  /** Null while nothing of it is stored. */
  ID: number | null;
  Type: RACING_NOTES_KEY_TYPE;
  TypeID: number;
  Notes: string | null;
  /** The number of its voice memo, which is part of the memo's name; 0 without one. */
  Recording: number;
  /** 1 when the horse is to be marked wherever it runs. */
  RacingAlert: number;
}

/** One kind of note on the record, with its colour and its list to tick. */
export interface UserNotesType {
  NotesTypeID: number;
  /** A member of `RACING_NOTES_TYPE`. */
  NotesTypeName: string;
  /** Null without a colour. */
  ColorType: ReminderColorType | null;
  Category: RACING_NOTES_CATEGORY | null;
  NotesOptionList: UserNotesOption[];
  /** Null while it is not stored. */
  UserNotesID: number | null;
  LastUpdateTime: string | null;
  FormattedLastUpdateTime: string;
}

export interface UserNotesOption {
  NotesOptionID: number;
  NotesMsg: string;
  /** 0 speaks for the horse, 1 against it. */
  Category: RACING_NOTES_CATEGORY;
  /** As stored. */
  Checked: number;
  /** As the user has it now. */
  bChecked: boolean;
}

/** What a record's bar tells the editor to head its page with. */
export interface RaceNotesInfo {
  HorseName: string;
  HorseCode: string;
  /** Of the race in its meeting, or of the trial's batch: a text ready to show. */
  RaceNum: string;
  ClassDisplayed: string;
  DistanceDisplayed: string;
  DateTimeDisplayed: string;
  DateTimeShortDisplayed: string;
  /** "--" when nothing is said. */
  RunCommentsMsg: string;
  RaceIncidentMsg: string;
}

/** The reminder that a horse carries wherever it runs. */
export interface RacingAlert {
  /** Null when the horse has none. */
  RacingAlertID: number | null;
  HorseID: number;
  /** The record that it stands on. */
  Type: RACING_NOTES_KEY_TYPE;
  TypeID: number;
  Notes: string | null;
  LastUpdateTime: string | null;
  /** "DD/MM/YYYY HH:mm" */
  FormattedLastUpdateTime?: string;
}

/** What a list shows of the notes on one of its records. */
export interface NoteMark {
  /** Each once. */
  colours: ReminderColorType[];
  /** Empty without any. */
  words: string;
  hasMemo: boolean;
  hasAlert: boolean;
}
