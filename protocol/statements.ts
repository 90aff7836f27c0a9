/**
 * Statements that change-log entries name by number. Both sides count them by their place in these
 * lists, and files with older lists are in use: add at the end, and never change or remove one.
 */
import { RACING_TABLES, insertRow, type Table } from './schema';

/** The form of a change-log entry. */
export enum DbLogType {
  /** The entry's text is a whole statement. */
  Regular = 0,
  /** The entry names a numbered statement; its text is the JSON array of the parameters. */
  Predefined = 1,
  New_Predefined = 2,
}

export interface PredefinedStatement {
  readonly SQL: string;
  readonly NumOfParameters: number;
}

/** What users' devices may do to each other's copy of the user's file. */
export const ClientDbLogsPredefinedSQLs: readonly PredefinedStatement[] = [
  'REPLACE INTO HorsePreferences (ID, RaceID, HorseID, Type, Seq, Color, CreateDate) VALUES(?,?,?,?,?,?,?)',
  'UPDATE OddSettings SET ( Type, OddDec, OddInc, WMaxDividend, PMaxDividend, QMaxDividend, QpMaxDividend, WinAlert, PlaceAlert, QuinellaAlert, QuinellaPlaceAlert, Sound) = (?,?,?,?,?,?,?,?,?,?,?,?) where ID = ?;',
  'REPLACE INTO NewUserNotes (ID, NotesTypeID, KeyType, Key, KeyType2, Key2, Notes, Category, ColorType, LastUpdateTime, GeneralNoteID, IsMigrated) VALUES (?,?,?,?,?,?,?,?,?,?,?,?)',
  'REPLACE INTO NewUserNotesOption (ID, UserNotesID, NotesOptionID, Checked, IsMigrated) VALUES(?,?,?,?,?)',
  'REPLACE INTO GeneralNotes (ID, Type, TypeID, Notes, Recording, RacingAlert) VALUES(?,?,?,?,?,?)',
  'UPDATE GeneralNotes SET (Type, TypeID, Notes, Recording, RacingAlert) = (?,?,?,?,?) where ID = ?',
  'UPDATE FinesseSetting SET (Weight, Include) = (?,?) where AlertID = ?',
  'UPDATE ClientParam SET (Name, Value) = (?,?) where ID = ?',
].map(statement);

const GENERAL_NOTES_UPDATE = 5;

/**
 * The parameters to bind for a client statement. Some devices send statement 5 with a sixth value
 * that has no column; the key is the last one in either form.
 */
export function clientParameters<T>(ordinal: number, params: readonly T[]): T[] {
  return ordinal === GENERAL_NOTES_UPDATE && params.length === 7
    ? [...params.slice(0, 5), params[6]]
    : [...params];
}

/** What the server does to the racing file between two whole downloads, by name. */
const RACING = {
  Message: replace(RACING_TABLES.Message),
  Race: replace(RACING_TABLES.Race),
  RaceHorse: replace(RACING_TABLES.RaceHorse),
  Entry: replace(RACING_TABLES.Entry),
  EntryHorse: replace(RACING_TABLES.EntryHorse),
  Dividend: replace(RACING_TABLES.Dividend),
  RaceChange: replace(RACING_TABLES.RaceChange),
  RunnerReplaced: replace(RACING_TABLES.RaceHorseReplaced),
  JockeyTrainerResult: replace(RACING_TABLES.JockeyTrainerResult),
  RaceStart: 'UPDATE Race SET RaceDateTime = ? WHERE ID = ?',
  RaceGoing:
    'UPDATE Race SET TrackCondition = ?, PenetrometerReading = ?, CleggHammerReading = ? WHERE ID = ?',
  RaceTimes: `UPDATE Race SET ${assign([...numbered('SectionTime', 1, 6), ...numbered('CumulativeTime', 1, 6), 'PaceColour'])} WHERE ID = ?`,
  RacePlaced: `UPDATE Race SET ${assign(['First1HorseID', 'First2HorseID', 'Second1HorseID', 'Second2HorseID', 'Third1HorseID', 'Third2HorseID'])} WHERE ID = ?`,
  RacePhotos: 'UPDATE Race SET FinishPhoto = ?, RunningPosPhoto = ? WHERE ID = ?',
  RaceVoided: 'UPDATE Race SET Censored = ? WHERE ID = ?',
  RunnerJockey:
    'UPDATE RaceHorse SET OldJockeyID = JockeyID, JockeyID = ?, Weight = ?, Allowance = ?, IsChangeJockey = 1 WHERE ID = ?',
  RunnerScratched: 'UPDATE RaceHorse SET Scratched = 1, FinishPlace = ? WHERE ID = ?',
  RunnerFromReserve:
    'UPDATE RaceHorse SET HorseNum = ?, Draw = ?, StandByOrder = NULL, IsReplaced = 1 WHERE ID = ?',
  RunnerBodyWeight: 'UPDATE RaceHorse SET HorseWeight = ? WHERE ID = ?',
  RunnerOdds:
    'UPDATE RaceHorse SET WinningOdds = ?, WinningOddsColour = ?, Last5MinWinningOdds = ? WHERE ID = ?',
  RunnerResult: `UPDATE RaceHorse SET ${assign(['FinishPlace', 'LoseLength', ...numbered('RunOrder', 1, 6)])} WHERE ID = ?`,
  RunnerTimes: `UPDATE RaceHorse SET ${assign([...numbered('SelfSectionTime', 1, 6), ...numbered('SelfCumulativeTime', 3, 6), 'PaceColour', 'RaceHorseFastestLastSection'])} WHERE ID = ?`,
  RunnerComments: 'UPDATE RaceHorse SET RunCommentsMsgID = ?, RaceIncidentMsgID = ? WHERE ID = ?',
  HorseRating: 'UPDATE Horse SET HorseRating = ?, LowestRating = ?, HighestRating = ? WHERE ID = ?',
  ChallengePoint:
    'UPDATE ChallengePoint SET Point = ?, TncPrevOddValue = TncOddValue, TncOddValue = ? WHERE RaceDate = ? AND (JockeyID = ? OR TrainerID = ?)',
  RunnerShortComment: 'UPDATE RaceHorse SET ShortCommentMsgID = ? WHERE ID = ?',
} satisfies Record<string, string>;

export type RacingStatement = keyof typeof RACING;

export const RACING_STATEMENTS: readonly PredefinedStatement[] = Object.values(RACING).map(statement);

export const racingOrdinal = (name: RacingStatement): number => Object.keys(RACING).indexOf(name);

/** One statement that fills a table of numbered statements (`PredefinedQuery` or `ClientDbPredefinedQuery`). */
export function insertPredefined(table: Table, statements: readonly PredefinedStatement[], schema = 'main') {
  const rows = statements.map(({ SQL }, ordinal) => `(${ordinal}, '${SQL.replace(/'/g, "''")}')`);
  return `INSERT INTO ${schema}.${table.name} (ID, Query) VALUES ${rows.join(', ')}`;
}

function statement(SQL: string): PredefinedStatement {
  return { SQL, NumOfParameters: SQL.split('?').length - 1 };
}

function replace(table: Table): string {
  return insertRow(table, 'main', 'REPLACE');
}

function numbered(name: string, from: number, to: number): string[] {
  return Array.from({ length: to - from + 1 }, (_, i) => `${name}${from + i}`);
}

function assign(columns: readonly string[]): string {
  return columns.map((column) => `${column} = ?`).join(', ');
}
