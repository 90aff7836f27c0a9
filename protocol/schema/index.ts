/**
 * The only place where tables, indexes and triggers are written. The server makes its files from it,
 * the app mends older files from it, and tests run on it. Each file's statements come in order and may
 * run on a file that has some of them already.
 */
import { ARTICLES } from './articles';
import { HORSES, TRACKWORK } from './horses';
import { ODDS } from './odds';
import { RACES } from './races';
import { recordingTriggers } from './recording';
import { createIndexes, createTable, table, type Table } from './table';
import { USER_TABLES } from './user';

export { addColumn, createIndexes, createTable, insertRow, type Column, type Table } from './table';
export { LOCAL_TABLES, USER_TABLES, localFileStatements } from './user';
export { readRecordedStatement, type RecordedStatement } from './recorded-statement';
export { dropTriggers, OWNER_PARAM, RECORDED_TABLES, recordingTriggers, switchRecording } from './recording';

export const RACING_FILE = 'Stelbrune.db';
export const USER_FILE = 'ClientDb.db';

/** The names under which the user's file and the trackwork file are attached to the racing connection. */
export const USER_SCHEMA = 'ClientDb';
export const TRACKWORK_SCHEMA = 'TrackworkDb';

export const RACING_TABLES = {
  Param: table('Param', 'ID INTEGER PRIMARY KEY \n Name TEXT UNIQUE \n Value TEXT'),
  Message: table('Message', 'ID INTEGER PRIMARY KEY \n ZH_TW TEXT \n ZH_CN TEXT \n EN TEXT'),
  PredefinedQuery: table('PredefinedQuery', 'ID INTEGER PRIMARY KEY \n Query TEXT'),
  ...RACES,
  ...HORSES,
  Trackwork: TRACKWORK,
  ...ODDS,
  ...ARTICLES,
} satisfies Record<string, Table>;

export function racingFileStatements(): string[] {
  const tables = Object.values(RACING_TABLES);
  return [...tables.map((entry) => createTable(entry)), ...tables.flatMap((entry) => createIndexes(entry))];
}

/** When every user is alerted at first: on race day, and the night before. All other columns have their defaults. */
export const FIRST_ODD_SETTINGS = [
  { ID: 1, Type: 0, OddDec: 30, OddInc: 30 },
  { ID: 2, Type: 1, OddDec: 25, OddInc: 40 },
] as const;

/** Tables, indexes, recording triggers, and the rows that every user starts with. */
export function userFileStatements(schema = 'main'): string[] {
  const tables = Object.values(USER_TABLES);
  return [
    ...tables.map((entry) => createTable(entry, schema)),
    ...tables.flatMap((entry) => createIndexes(entry, schema)),
    `INSERT INTO ${schema}.RecordingSwitch (Enabled) SELECT 1 WHERE NOT EXISTS (SELECT 1 FROM ${schema}.RecordingSwitch)`,
    // Before the triggers stand, so that no device records and uploads what all devices start with.
    ...FIRST_ODD_SETTINGS.map(
      ({ ID, Type, OddDec, OddInc }) =>
        `INSERT OR IGNORE INTO ${schema}.OddSettings (ID, Type, OddDec, OddInc) VALUES (${ID}, ${Type}, ${OddDec}, ${OddInc})`,
    ),
    ...recordingTriggers(schema),
  ];
}

export function trackworkFileStatements(schema = 'main'): string[] {
  return [createTable(TRACKWORK, schema), ...createIndexes(TRACKWORK, schema)];
}
