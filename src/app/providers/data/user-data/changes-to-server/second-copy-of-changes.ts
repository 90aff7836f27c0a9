import { inject, Injectable } from '@angular/core';
import { insertRow, LOCAL_TABLES, switchRecording, USER_SCHEMA, USER_TABLES } from '#protocol/schema/index';
import { isOfTheFile } from '#app/platform/sqlite/sqlite-error';
import { type SqlBatchItem } from '#app/platform/sqlite/sqlite.types';
import { WebSocketService } from '#app/services/web-socket.service';
import { ClientDbError } from '#app/util/enums/index';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { DbConnection } from '#app/providers/data/connection/open-files';
import { updateSqliteSeqOri } from '#app/providers/data/user-data/queries/user-records';
import { getRows, getValue } from '#app/providers/data/connection/query';
import { type ChangeRecord, setPosition } from './change-records';
import { mayRun, REMOVE_EMPTY_NOTES, repeat } from './merge-changes';

const RECORDS_AT_ONCE = 500;

/** Binds the number after which they come, and how many. */
const RECORDS_AFTER = 'SELECT * FROM ClientDbRecord WHERE ID > ?1 ORDER BY ID LIMIT ?2';
/** The same of the second copy, without what another account may have left in it. Binds the user last. */
const COPIES_AFTER = `SELECT * FROM LocalClientDbRecord
  WHERE ID > ?1 AND coalesce(UserID, '') IN ('', ?3) ORDER BY ID LIMIT ?2`;

/**
 * A second copy of the change records, in a file of its own: what the user did before it reached the server survives
 * the loss of their file.
 */
@Injectable({ providedIn: 'root' })
export class SecondCopy {
  private readonly sql = inject(DbConnection);
  private readonly server = inject(WebSocketService);
  private readonly events = inject(TempCustomEventService);

  /** Copies the records that are not in it yet. A failure leaves them to the next time. */
  async update(): Promise<void> {
    if (!this.sql.localDb) return;
    try {
      for (let copied = RECORDS_AT_ONCE; copied === RECORDS_AT_ONCE;) {
        const params = [await this.lastId(), RECORDS_AT_ONCE];
        const records = await getRows<ChangeRecord>(this.sql, RECORDS_AFTER, params);
        // One that is there already is written over: nothing blocks the way, and nothing has to be deleted.
        const insert = insertRow(LOCAL_TABLES.LocalClientDbRecord, 'main', 'INSERT OR REPLACE');
        if (records.length) {
          await this.sql.local.batch(records.map((record) => ({ sql: insert, params: valuesOf(record) })));
        }
        copied = records.length;
      }
    } catch (error) {
      console.error('[syncLocalDb]', error);
    }
  }

  /**
   * Puts the records back into a new file, changes included. Resolves with their number. Records made from now on are
   * numbered above all that this device ever gave, so none is taken for an old one. After a failure it may run again.
   */
  async recover(): Promise<number> {
    let done = 0;
    try {
      const last = await this.lastId();
      if (!last) return 0;
      await updateSqliteSeqOri(this.sql, 'ClientDbRecord', last);
      for (let id = 0; id < last;) {
        const params = [id, RECORDS_AT_ONCE, this.sql.userId];
        const records = await getRows<ChangeRecord>(this.sql.local, COPIES_AFTER, params);
        if (!records.length) break;
        await this.putBack(records);
        done += records.length;
        id = records.at(-1)!.ID;
        const percentage = Math.min(99, Math.floor((id / last) * 100));
        this.events.publish('recoverFromLocalDb:updateProgress', { percentage });
      }
      await this.sql.batch(unrecorded(REMOVE_EMPTY_NOTES.map((sql) => ({ sql }))));
      return done;
    } finally {
      if (done) this.events.publish('recoverFromLocalDb:completed');
    }
  }

  private async putBack(records: readonly ChangeRecord[]): Promise<void> {
    const insert = insertRow(USER_TABLES.ClientDbRecord, USER_SCHEMA, 'INSERT OR IGNORE');
    const changes = records.filter(mayBePutBack).flatMap((record) => [
      { sql: insert, params: valuesOf(record) },
      // The record itself is kept, whatever its statement does today.
      ...repeat(record).map((sql) => ({
        sql,
        onError: (error: Error) => isOfTheFile(error) || this.report('RecoverFromLocalDb', record.ID, error),
      })),
    ]);
    // What other devices did in between is applied again, all in the server's order.
    await this.sql.batch([...unrecorded(changes), ...setPosition(0)]);
  }

  /** The statement itself holds what the user wrote, and stays out of every log. */
  report(step: string, id: number, error: unknown): false {
    console.error(`[${step}]`, id, error);
    const text = `[${step}] ${error instanceof Error ? error.message : ''}`;
    this.server.systemLog(id, text, ClientDbError.RuntimeError).catch(console.error);
    return false;
  }

  private async lastId(): Promise<number> {
    const statement = 'SELECT MAX(ID) AS Last FROM LocalClientDbRecord';
    return (await getValue<number>(this.sql.local, 'Last', statement)) ?? 0;
  }
}

const unrecorded = (changes: readonly SqlBatchItem[]): SqlBatchItem[] => [
  { sql: switchRecording(false, USER_SCHEMA) },
  ...changes,
  { sql: switchRecording(true, USER_SCHEMA) },
];

const mayBePutBack = ({ ID, Query, RollBackAction }: ChangeRecord) => mayRun(ID, Query, RollBackAction);

const valuesOf = (record: ChangeRecord) =>
  USER_TABLES.ClientDbRecord.columns.map(({ name }) => record[name as keyof ChangeRecord]);
