/*
 * Writes a tiny sample season as two database files, one with the racing data and one for the
 * server. Each path goes to `write` with its table statements and its rows, and the folder comes
 * back for the server's options. The times in the server's file are counted from NOON, so a test
 * with a fixed clock knows what lies ahead and what is past.
 */
import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { RACING_FILE, racingFileStatements } from '#protocol/schema/index';
import { SEASON_FILES, serverFileStatements } from '../season/server-tables';
import { Database } from '../store/database';

/** Noon of the sample day in Hong Kong. */
export const NOON = Date.parse('2026-12-23T12:00:00+08:00');

/** The least that a server can play: one race at noon with two runners, three log entries, two of them planned. */
export function makeLeastSeason(folder: string): string {
  mkdirSync(folder, { recursive: true });
  write(join(folder, RACING_FILE), racingFileStatements(), [
    "INSERT INTO Param VALUES (1, 'ClientDbLog.MaxID', '1'), (2, 'ClientDbLog.ForceUpdateVersion', '7')",
    "INSERT INTO Message VALUES (1, '冬至盃', '冬至杯', 'Winter Cup'), (2, '快馬', '快马', 'Fast Horse')",
    `INSERT INTO Race (ID, RaceNum, RaceDateTime, RaceNameMsgID) VALUES (71, 1, '2026-12-23 12:00:00', 1)`,
    `INSERT INTO Horse (ID, Code, HorseNameMsgID) VALUES (5, 'A005', 2), (6, 'A006', 2)`,
    `INSERT INTO RaceHorse (ID, RaceID, HorseID, HorseNum) VALUES (501, 71, 5, 1), (502, 71, 6, 2)`,
  ]);
  // With the clock at NOON both plans are still ahead, at 12:03 (180,000 ms) and 13:00 (3,600,000
  // ms), while runner 2 was scratched a millisecond ago.
  write(join(folder, SEASON_FILES.server), serverFileStatements(), [
    "INSERT INTO Setting VALUES ('raceDate', '2026-12-23'), ('entryDate', '2026-12-27'), ('version', '7')",
    "INSERT INTO LogEntry VALUES (1, 0, 0, 'SELECT 1'), (2, 1, 3, '[5,NULL,\"EN\"]')",
    `INSERT INTO PlannedEntry VALUES (1, ${NOON + 180_000}, 1, 'result', 0, 0, 'SELECT 2'),
      (2, ${NOON + 3_600_000}, NULL, 'raceCard', 0, 0, 'SELECT 3')`,
    `INSERT INTO OddsRace (RaceID, RaceNum, StartTime) VALUES (71, 1, ${NOON})`,
    `INSERT INTO OddsRunner (RaceID, HorseNum, ScratchedTime) VALUES (71, 1, NULL), (71, 2, ${NOON - 1})`,
    "INSERT INTO RunnerComment VALUES (501, 7, '穩', '稳', 'Solid', 10, 1)",
  ]);
  return folder;
}

function write(path: string, tables: string[], rows: string[]): void {
  const db = new Database(path);
  db.transaction(() => {
    // Tables come before rows, since an insert needs its table.
    for (const statement of [...tables, ...rows]) db.exec(statement);
  });
  db.close();
}
