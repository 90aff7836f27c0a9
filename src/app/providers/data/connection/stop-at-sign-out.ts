import { SqliteError } from '#app/platform/sqlite/sqlite-error';
import {
  type Sql,
  type SqlBatchItem,
  type SqlResultSet,
  type SqlValue,
} from '#app/platform/sqlite/sqlite.types';
import { type Translator } from '#app/util/helpers/service-types';
import { inTime } from '#app/util/in-time';
import { type Db } from './query';

/** Milliseconds in which short work may come to its end by itself. After that, its next statement is refused. */
const PATIENCE = 3000;

/**
 * All that runs at the databases for one member. Their sign-out ends it and waits for it, so that the next member
 * finds nothing of it at work.
 */
export class MemberWork {
  private readonly running = new Set<Promise<unknown>>();
  private readonly ending = new AbortController();
  private isOver: boolean;

  /** Without a member, nothing runs. */
  constructor(readonly userId: string | null) {
    this.isOver = userId === null;
  }

  /** Says that the sign-out has begun. */
  get signal(): AbortSignal {
    return this.ending.signal;
  }

  async run<T>(work: () => Promise<T>): Promise<T> {
    if (this.isOver) throw signedOut();
    const running = work();
    this.running.add(running);
    try {
      return await running;
    } finally {
      this.running.delete(running);
    }
  }

  databases(db: Db): MemberDb {
    return new MemberDb(db, this);
  }

  async end(): Promise<void> {
    this.ending.abort(signedOut());
    await inTime(this.allDone(), PATIENCE);
    this.isOver = true;
    await this.allDone();
  }

  /** The end of one step is the start of the next: it is over when nothing has followed. */
  private async allDone(): Promise<void> {
    while (this.running.size) {
      await Promise.allSettled(this.running);
      await new Promise((resolve) => setTimeout(resolve));
    }
  }
}

/** The databases for one member alone: they refuse every step after the sign-out, whoever is signed in by then. */
export class MemberDb implements Db {
  constructor(
    private readonly db: Db,
    private readonly work: MemberWork,
  ) {}

  get userId(): string {
    return this.work.userId!;
  }

  /** For what else has to end with the sign-out: downloads, and waiting for an answer. */
  get signal(): AbortSignal {
    return this.work.signal;
  }

  get translator(): Translator {
    return this.db.translator;
  }

  get hasTrackworkFile(): boolean {
    return this.db.hasTrackworkFile;
  }

  get hiddenDay(): string | null {
    return this.db.hiddenDay;
  }

  async executeSql(sql: string, params?: readonly SqlValue[]): Promise<SqlResultSet> {
    this.signal.throwIfAborted();
    return this.db.executeSql(sql, params);
  }

  async transaction<T>(work: (tx: Sql) => Promise<T>): Promise<T> {
    this.signal.throwIfAborted();
    return this.db.transaction(work);
  }

  async batch(items: readonly SqlBatchItem[]): Promise<(SqlResultSet | Error)[]> {
    this.signal.throwIfAborted();
    return this.db.batch(items);
  }
}

const signedOut = () => new SqliteError('The member has signed out', 'closed');
