import { DbLogType, RACING_STATEMENTS, racingOrdinal, type RacingStatement } from '#protocol/statements';
import type { PlannedEntryRow, PlannedKind } from './server-tables';
import { fieldOf, valueOf, type FileWriter, type RowValues, type Value } from './writer';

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

/** What a device does when it replays the entry. */
export function apply(writer: FileWriter, entry: PlannedEntryRow): void {
  if (entry.Mode === DbLogType.Regular) writer.run(entry.Query);
  else writer.run(RACING_STATEMENTS[entry.Ordinal].SQL, JSON.parse(entry.Query) as Value[]);
}

/** The columns that a numbered statement binds, in order. */
function columnsOf(sql: string): string[] {
  const whole = /^REPLACE INTO \S+ \(([^)]*)\)/.exec(sql);
  if (whole) return whole[1].split(', ').map((name) => name.replace(/`/g, ''));
  return [...sql.matchAll(/(\w+) = \?/g)].map(([, name]) => name);
}
