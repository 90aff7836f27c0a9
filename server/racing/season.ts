import { join } from 'node:path';
import { type DbLogEntry } from '#protocol/sync';
import { RACING_FILE } from '#protocol/schema/index';
import {
  SEASON_FILES,
  type PlannedEntryRow,
  type PlannedKind,
  type SettingName,
} from '../season/server-tables';
import { Database } from '../store/database';

/** The sample season as the server plays it: the racing file stays as made, the change log grows through the day. */
export class Season {
  /** What the server plays out. */
  readonly db: Database;
  /** The racing file as a new device downloads it. */
  readonly racing: Database;
  readonly folder: string;
  /** Hears of each race whose result or dividends have just come out. */
  onResult: (raceNum: number) => void = () => {};
  /** Hears of each race that a runner has just left, or a reserve has come into. */
  onRunnersChange: (raceNum: number) => void = () => {};

  constructor(folder: string) {
    this.folder = folder;
    this.db = new Database(join(folder, SEASON_FILES.server));
    this.racing = new Database(join(folder, RACING_FILE), { readOnly: true });
  }

  setting(name: SettingName): string {
    return this.db.get<{ Value: string }>('SELECT Value FROM Setting WHERE Name = ?', name)?.Value ?? '';
  }

  maxLogId(): number {
    return this.db.get<{ ID: number | null }>('SELECT MAX(ID) ID FROM LogEntry')?.ID ?? 0;
  }

  logAfter(id: number, limit: number): DbLogEntry[] {
    return this.db.all<DbLogEntry>(
      'SELECT ID id, Mode mode, Ordinal ordinal, Query query FROM LogEntry WHERE ID > ? ORDER BY ID LIMIT ?',
      id,
      limit,
    );
  }

  /** Moves the entries whose time has come into the change log, and tells how many. */
  publishDue(now: number): number {
    return this.publishNow('DueTime <= ?', now);
  }

  /** The same for all planned entries that fit the condition. */
  publishNow(condition: string, ...values: number[]): number {
    const due = this.db.all<PlannedEntryRow>(
      `SELECT * FROM PlannedEntry WHERE ${condition} ORDER BY DueTime, ID`,
      ...values,
    );
    if (due.length === 0) return 0;
    this.db.transaction(() => {
      this.append(due.map(({ Mode, Ordinal, Query }) => ({ mode: Mode, ordinal: Ordinal, query: Query })));
      this.db.run(`DELETE FROM PlannedEntry WHERE ${condition}`, ...values);
    });
    const racesWith = (...kinds: PlannedKind[]) =>
      new Set(due.filter(({ Kind }) => kinds.includes(Kind)).map(({ RaceNum }) => RaceNum!));
    racesWith('scratched', 'replaced').forEach((raceNum) => this.onRunnersChange(raceNum));
    racesWith('result', 'dividend').forEach((raceNum) => this.onResult(raceNum));
    return due.length;
  }

  /** Adds entries to the end of the change log; call it inside a transaction when there are many. */
  append(entries: Omit<DbLogEntry, 'id'>[]): void {
    let id = this.maxLogId();
    for (const { mode, ordinal, query } of entries) {
      this.db.run(
        'INSERT INTO LogEntry (ID, Mode, Ordinal, Query) VALUES (?, ?, ?, ?)',
        ++id,
        mode,
        ordinal,
        query,
      );
    }
  }

  /** The latest race day that the change log has brought out, "YYYY-MM-DD". */
  latestRaceDay(): string {
    const cardWaits = this.db.get("SELECT 1 FROM PlannedEntry WHERE Kind = 'raceCard'");
    return this.setting(cardWaits ? 'raceDate' : 'entryDate');
  }

  /** The last race of the day that has started, and the last one whose result is out; -1 for none. */
  progress(now: number): { lastStartedRaceId: number; lastEndedRaceId: number } {
    const last = (condition: string) =>
      this.db.get<{ ID: number | null }>(
        `SELECT MAX(RaceID) ID FROM OddsRace WHERE StartTime <= ? ${condition}`,
        now,
      )?.ID ?? -1;
    return {
      lastStartedRaceId: last(''),
      lastEndedRaceId: last("AND RaceNum NOT IN (SELECT RaceNum FROM PlannedEntry WHERE Kind = 'result')"),
    };
  }

  /** Runners of today that are out by now, as "race id-horse number". */
  withdrawnRunners(now: number): Set<string> {
    const rows = this.db.all<{ Runner: string }>(
      "SELECT RaceID || '-' || HorseNum Runner FROM OddsRunner WHERE ScratchedTime <= ?",
      now,
    );
    return new Set(rows.map(({ Runner }) => Runner));
  }

  close(): void {
    this.db.close();
    this.racing.close();
  }
}
