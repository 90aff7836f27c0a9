import { RACING_TABLES } from '#protocol/schema/index';
import { DbLogType, RACING_STATEMENTS, racingOrdinal, type RacingStatement } from '#protocol/statements';
import { MINUTE } from './clock';
import { SERVER_TABLES, type PlannedEntryRow, type PlannedKind } from './server-tables';
import { fieldOf, valueOf, type FileWriter, type RowValues, type Value } from './writer';

/** The change log of the day goes on from here. */
const FIRST_ENTRY = 5001;

/** The change log of the sample day: every change with the moment at which it becomes known. */
export class DayLog {
  private readonly planned: Omit<PlannedEntryRow, 'ID'>[] = [];

  /** One numbered statement; its parameters are taken from the row by column. */
  add(due: number, raceNum: number | null, kind: PlannedKind, name: RacingStatement, row: RowValues): void {
    const ordinal = racingOrdinal(name);
    this.planned.push({
      DueTime: due,
      RaceNum: raceNum,
      Kind: kind,
      // Both forms mean the same, and devices must take either.
      Mode: this.planned.length % 2 ? DbLogType.Predefined : DbLogType.New_Predefined,
      Ordinal: ordinal,
      Query: JSON.stringify(
        columnsOf(RACING_STATEMENTS[ordinal].SQL).map((column) => valueOf(row, fieldOf(column))),
      ),
    });
  }

  addText(due: number, raceNum: number | null, kind: PlannedKind, sql: string): void {
    this.planned.push({
      DueTime: due,
      RaceNum: raceNum,
      Kind: kind,
      Mode: DbLogType.Regular,
      Ordinal: 0,
      Query: sql,
    });
  }

  /** In the order in which they become known. */
  entries(firstId: number): PlannedEntryRow[] {
    return [...this.planned]
      .sort((a, b) => a.DueTime - b.DueTime)
      .map((entry, i) => ({ ID: firstId + i, ...entry }));
  }
}

/**
 * Sorts the day's changes into what the racing file knows already, what a device finds in the change log, and
 * what is still to come. The file is some minutes old, so that every device has something to replay.
 */
export function writeLog(
  writer: FileWriter,
  server: FileWriter,
  log: DayLog,
  {
    now,
    version,
    brokenEntries,
    upToDate,
  }: { now: number; version: string; brokenEntries?: boolean; upToDate: boolean },
): void {
  const entries = log.entries(FIRST_ENTRY);
  const published = entries.filter(({ DueTime }) => DueTime <= now);
  const known = upToDate ? published : published.filter(({ DueTime }) => DueTime <= now - 40 * MINUTE);
  known.forEach((entry) => replay(entry, (sql, params) => writer.run(sql, params)));
  const position = known.at(-1)?.ID ?? FIRST_ENTRY - 1;
  const param = (ID: number, Name: string, Value: string) =>
    writer.insert(RACING_TABLES.Param, { ID, Name, Value });
  param(1, 'ClientDbLog.MaxID', String(position));
  param(2, 'ClientDbLog.ForceUpdateVersion', version);
  param(3, 'ClientDbLog.MaxSeq', '0');

  // A first entry stands for all before, so that the log is never empty.
  const insert = (ID: number, Mode: number, Ordinal: number, Query: string) =>
    server.insert(SERVER_TABLES.LogEntry, { ID, Mode, Ordinal, Query });
  insert(FIRST_ENTRY - 1, 0, 0, `UPDATE Param SET Value = '0' WHERE Name = 'ClientDbLog.MaxSeq'`);
  published.forEach(({ ID, Mode, Ordinal, Query }) => insert(ID, Mode, Ordinal, Query));
  if (brokenEntries) {
    const next = (published.at(-1)?.ID ?? FIRST_ENTRY - 1) + 1;
    insert(next, 0, 0, 'INSERT INTO NoSuchTable VALUES (1)');
    insert(next + 1, 1, RACING_STATEMENTS.length + 50, '[1,NULL]');
  }
  entries.slice(published.length).forEach((entry) => server.insert(SERVER_TABLES.PlannedEntry, { ...entry }));
}

export type LogLine = Pick<PlannedEntryRow, 'Mode' | 'Ordinal' | 'Query'>;

/** What a device does when it comes to the entry. */
export function replay(entry: LogLine, run: (sql: string, params: Value[]) => unknown): void {
  if (entry.Mode === DbLogType.Regular) run(entry.Query, []);
  else run(RACING_STATEMENTS[entry.Ordinal].SQL, JSON.parse(entry.Query) as Value[]);
}

/** The columns that a numbered statement binds, in order. */
function columnsOf(sql: string): string[] {
  const whole = /^REPLACE INTO \S+ \(([^)]*)\)/.exec(sql);
  if (whole) return whole[1].split(', ').map((name) => name.replace(/`/g, ''));
  return [...sql.matchAll(/(\w+) = \?/g)].map(([, name]) => name);
}
