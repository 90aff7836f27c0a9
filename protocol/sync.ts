import { type CommandReply } from './commands';

/** One entry of the server's change log. */
export interface DbLogEntry {
  id: number;
  /** 0: `query` is a whole statement; 1 and 2: it holds the parameters of predefined statement `ordinal` as a JSON array. */
  mode: number;
  ordinal: number;
  query: string;
}

/** Answers WS_GET_DB_TRANSACTION_LOGS_REQUEST and …REQUEST2: the entries after `startId`. */
export interface DbLogPage extends CommandReply {
  DbLog: DbLogEntry[];
  /** More entries follow the last one of this page. */
  hasNext: boolean;
  maxLogId: number;
  /** The forced-update version that the server is at. */
  version: string;
  /** True when the local file is of an older version, or ahead of the log: download the racing database whole. */
  fullUpdate: boolean;
  /** Path of a change-log file that holds the rest up to `maxLogId`; sent in place of entries when there are many. */
  logFile?: string;
}

/** A change-log file: a JSON array of these, in the order of the fields of `DbLogEntry`. */
export type DbLogFileEntry = [id: number, mode: number, ordinal: number, query: string];

/** Answers the finesse feed of one race; an entry with id -1 does not move the reader's position. */
export interface RaceHorseAlertPage extends CommandReply {
  DbLog: { id: number; query: string }[];
  hasNext: boolean;
  maxLogId: number;
}

/**
 * A change record of the user, as it is uploaded and as it comes back. `id` is the device's own number on the way up
 * and the server's on the way down; a record that the server has lost goes up under the server's former number.
 */
export interface UserRecord {
  id: number;
  userid: string;
  query: string;
  date: string;
  rollbackaction: string | null;
  /** Of a record that goes up under the server's number. */
  hasServerId?: boolean;
  /** As in `DbLogEntry`, where `query` holds the parameters of a client statement. */
  mode?: number;
  ordinal?: number;
}

/** Answers WS_CODE_GET_CLIENT_DB_TRANSACTION_LOGS_REQUEST: the records after `startId`, oldest first. */
export interface UserRecordPage extends CommandReply {
  DbLog: UserRecord[];
  hasNext: boolean;
  maxLogId: number;
}

/**
 * Answers an upload of change records. Sending a record again is harmless: the same number, date and text are
 * stored once. `ids` gives, for each record sent, the number under which the server keeps it. It differs from the
 * one sent when another device had taken that number first; the device then reads the page after its former
 * position and replays it in order, which brings all devices of the account to the same rows. A record that the server
 * cannot take has null in its place, and the others are stored.
 */
export interface UserRecordsStored extends CommandReply {
  ids: (number | null)[];
  maxLogId: number;
}
