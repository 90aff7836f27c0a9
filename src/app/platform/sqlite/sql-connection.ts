/*
 * Sends a connection's statements, transactions, batches and attachments over a link to the
 * engine, which knows the connection by its id. Single statements take their turn in the queue,
 * while a transaction or batch holds it until it has ended. Inside a transaction, statements go
 * straight to the link, since the held queue would keep them waiting for that very transaction.
 * Steps that set up the connection are remembered once they succeed, and reopening replays them in
 * a fresh engine.
 */
import type { BatchReport } from './engine/sqlite-engine';
import type { RawResult } from './engine/sqlite-files';
import type { EngineLink } from './engine-link';
import { fromFault, SqliteError } from './sqlite-error';
import type {
  Row,
  Sql,
  SqlAttachment,
  SqlBatchItem,
  SqlConnection,
  SqlOpenRequest,
  SqlResultSet,
  SqlValue,
} from './sqlite.types';
import type { SqlQueue } from './sql-queue';

/** A transaction that runs no statement for this long has lost its owner, or waits for itself. */
const TRANSACTION_IDLE_MS = 10_000;

/** A WITH may lead to either; `replace(…)` is a function, REPLACE alone writes. */
const ONLY_READS = /^\s*(SELECT\b|WITH\b(?!.*\b(INSERT|UPDATE|DELETE|REPLACE(?!\s*\())\b))/is;

/** Statements that tie files and settings to a connection; a fresh worker needs them again. */
const SET_UP = /^\s*(ATTACH|DETACH|PRAGMA\s+[\w.]+\s*=)/i;

/** A connection as the page has it. Its statements wait for their turn, and the engine runs them. */
export class LinkedConnection implements SqlConnection {
  /**
   * Steps in the order in which they succeeded; each takes the call to use, because a replay goes
   * another way than the first run.
   */
  private readonly setUp: ((call: EngineLink['call']) => Promise<unknown>)[] = [];

  constructor(
    private readonly request: SqlOpenRequest,
    readonly attached: readonly string[],
    private readonly id: number,
    private readonly link: EngineLink,
    private readonly queue: SqlQueue,
    private readonly forget: (connection: LinkedConnection) => void,
  ) {}

  get name(): string {
    return this.request.name;
  }

  async executeSql(sql: string, params: readonly SqlValue[] = []): Promise<SqlResultSet> {
    const run = () => this.link.call('run', this.id, sql, toBind(params));
    const result = await this.queue.run(() =>
      // A query changes nothing, so it may run again; a write may have reached the disk.
      ONLY_READS.test(sql) ? this.link.retry(run) : run(),
    );
    if (SET_UP.test(sql)) this.setUp.push((call) => call('run', this.id, sql, []));
    return toResultSet(result);
  }

  transaction<T>(work: (tx: Sql) => Promise<T>): Promise<T> {
    return this.queue.hold(async () => {
      // Nothing has run in the transaction yet, so beginning again on a fresh worker loses no
      // work.
      await this.link.retry(() => this.link.call('begin', this.id));
      const tx = new Transaction((sql, params) => this.link.call('run', this.id, sql, toBind(params), true));
      try {
        const result = await Promise.race([work(tx), tx.abandoned]);
        // Ended before the commit goes out: a statement that `work` left behind now fails with
        // 'closed' in place of running outside the transaction.
        tx.end();
        await this.link.call('commit', this.id);
        return result;
      } catch (error) {
        tx.end();
        await this.rollBack();
        throw error;
      }
    });
  }

  batch(items: readonly SqlBatchItem[]): Promise<(SqlResultSet | Error)[]> {
    // Functions cannot be posted to a worker, so the engine learns only whether there is an
    // `onError`; the question itself is asked here.
    const steps = items.map(({ sql, params = [], onError }) => ({
      sql,
      params: toBind(params),
      mayFail: onError !== undefined,
    }));
    return this.queue.hold(async () => {
      const results: (SqlResultSet | Error)[] = [];
      let report: BatchReport = await this.link.call('batch', this.id, steps);
      for (;;) {
        results.push(...report.results.map(toResultSet));
        if (!report.failed) return results;
        const error = fromFault(report.failed);
        // With five items of which the third fails, two results arrive, so items[2] is asked. With
        // its error added the length is 3, and the engine goes on from the fourth step.
        await this.askWhetherToGoOn(items[results.length], error);
        results.push(error);
        report = await this.link.call('resumeBatch', this.id, steps.slice(results.length));
      }
    });
  }

  async attach(attachment: SqlAttachment): Promise<boolean> {
    const attach = (call: EngineLink['call']) => call('attach', this.id, attachment);
    const isAttached = await this.queue.run(() => attach(this.link.call.bind(this.link)));
    this.setUp.push(attach);
    return isAttached;
  }

  async close(): Promise<void> {
    this.forget(this);
    await this.queue.run(() => this.link.call('close', this.id));
  }

  /** Takes up its work in a fresh engine, before anybody else's command reaches it. */
  async reopen(call: EngineLink['call']): Promise<void> {
    // The given call is needed here: the one of WorkerLink waits for the replacement, which ends
    // only after the connections are restored.
    await call('open', this.id, this.request);
    for (const step of this.setUp) {
      // A step that fails is logged and the later ones still run, whereas a failed open rejects.
      await step(call).catch((error) => console.error('[reopen]', this.name, error));
    }
  }

  /**
   * Returns only if `onError` answers false; otherwise it rolls back and rejects. What `onError`
   * itself throws takes the place of the statement's error.
   */
  private async askWhetherToGoOn({ onError }: SqlBatchItem, error: Error): Promise<void> {
    try {
      if (onError?.(error) === false) return;
    } catch (failure) {
      error = failure as Error;
    }
    await this.rollBack();
    throw error;
  }

  /** After a lost worker there is nothing left to roll back. */
  private async rollBack(): Promise<void> {
    // A failure here is swallowed, so that the caller still gets the error that led to the
    // rollback.
    await this.link.call('rollback', this.id).catch(() => {});
  }
}

class Transaction implements Sql {
  readonly abandoned: Promise<never>;
  private abandon!: (error: Error) => void;
  private timer?: ReturnType<typeof setTimeout>;
  /**
   * Statements may overlap: of two sent together, the first answer leaves 1 and starts no timer,
   * the second leaves 0 and does.
   */
  private running = 0;
  private hasEnded = false;

  constructor(private readonly run: (sql: string, params: readonly SqlValue[]) => Promise<RawResult>) {
    this.abandoned = new Promise((_, reject) => (this.abandon = reject));
    this.watch();
  }

  async executeSql(sql: string, params: readonly SqlValue[] = []): Promise<SqlResultSet> {
    if (this.hasEnded) throw new SqliteError('The transaction has ended', 'closed');
    clearTimeout(this.timer);
    this.running++;
    try {
      return toResultSet(await this.run(sql, params));
    } finally {
      this.running--;
      this.watch();
    }
  }

  end(): void {
    this.hasEnded = true;
    clearTimeout(this.timer);
  }

  private watch(): void {
    if (this.hasEnded || this.running) return;
    this.timer = setTimeout(() => {
      this.abandon(
        new SqliteError('The transaction was given up: it ran no statement for 10 seconds', 'busy'),
      );
    }, TRANSACTION_IDLE_MS);
  }
}

/**
 * For example, [true, undefined, 'a'] becomes [1, null, 'a'].
 */
export const toBind = (params: readonly SqlValue[] = []) =>
  params.map((value) => (typeof value === 'boolean' ? Number(value) : (value ?? null)));

export function toResultSet({ columns, rows, rowsAffected, insertId }: RawResult): SqlResultSet {
  const records = rows.map((values) => {
    // Columns of the same name share one key and the last wins: Id, Id with 1, 2 gives { Id: 2 }.
    const record: Row = {};
    for (let i = 0; i < columns.length; i++) record[columns[i]] = values[i];
    return record;
  });
  return { rows: { length: records.length, item: (i) => records[i] }, rowsAffected, insertId };
}
