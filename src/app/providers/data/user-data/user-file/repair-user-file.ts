import { inject, Injectable } from '@angular/core';
import { OWNER_PARAM, switchRecording } from '#protocol/schema/index';
import { SqliteBridge, type SqlConnection } from '#app/platform/sqlite/sqlite.types';
import { storeParam } from '#app/providers/data/user-data/queries/parameters';
import { getValue } from '#app/providers/data/connection/query';
import { POSITION_PARAM } from '#app/providers/data/user-data/changes-to-server/change-records';
import { claim, INCOMPLETE_PARAM, withFile } from './whose-file';
import { copyRows, FILLED_BY_USER, readColumns } from './user-tables';

const REPAIR_FILE = 'ClientDbTemp/ClientDbTemp.db';
const REPAIR_SCHEMA = 'ClientDbTemp';

/** Makes a sound file out of what can still be read in a damaged one. */
@Injectable({ providedIn: 'root' })
export class UserFileRepair {
  private readonly bridge = inject(SqliteBridge);

  /** On the damaged file, with the new one attached. */
  clientDb: SqlConnection | null = null;

  /** Resolves with whether the new file has taken the old one's place. Until then the old one stays as it is. */
  async repair(name: string): Promise<boolean> {
    try {
      this.clientDb = await this.bridge.open({ name });
      const statement = `SELECT Value FROM Param WHERE Name = '${OWNER_PARAM}'`;
      const owner = await getValue<string>(this.clientDb, 'Value', statement);
      if (!owner) return false;
      await this.bridge.delete(REPAIR_FILE);
      await withFile(this.bridge, REPAIR_FILE, (file) => claim(file, String(owner)));
      await this.clientDb.executeSql(`ATTACH DATABASE '${REPAIR_FILE}' AS ${REPAIR_SCHEMA}`);
      await this.clientDb.executeSql(switchRecording(false, REPAIR_SCHEMA));
      for (const table of FILLED_BY_USER) await this.copyTable(table, table !== 'Param');
      await this.clientDb.executeSql(switchRecording(true, REPAIR_SCHEMA));
      // Nobody knows what is missing now: the server's records are gone through from the start.
      await this.updateParam(POSITION_PARAM, '0');
      await this.updateParam(INCOMPLETE_PARAM, '1');
      await this.close();
      await this.bridge.copy(REPAIR_FILE, name);
      return true;
    } catch (error) {
      console.error('[repairDB]', error);
      return false;
    } finally {
      await this.close();
      await this.bridge.delete(REPAIR_FILE).catch((error) => console.error('[repairDB]', error));
    }
  }

  /**
   * `replaces` the rows that a new file starts with; otherwise they stay where the old file has none. Of a table that
   * cannot be read, the server's records bring the rows back.
   */
  async copyTable(tableName: string, replaces: boolean): Promise<void> {
    const db = this.clientDb!;
    try {
      const from = (await readColumns(db, 'main')).get(tableName);
      const to = (await readColumns(db, REPAIR_SCHEMA)).get(tableName);
      if (!from || !to) return;
      await db.batch([
        ...(replaces ? [{ sql: `DELETE FROM ${REPAIR_SCHEMA}.${tableName}` }] : []),
        copyRows(tableName, 'main', REPAIR_SCHEMA, from, to, 'OR REPLACE'),
      ]);
    } catch (error) {
      console.error('[copyTable]', tableName, error);
    }
  }

  async updateParam(name: string, value: string): Promise<void> {
    const statements = storeParam(`${REPAIR_SCHEMA}.Param`, name, value);
    await this.clientDb
      ?.batch(statements)
      .catch((error) => console.error('[updateClientDbTempParam]', error));
  }

  async close(): Promise<void> {
    const { clientDb } = this;
    this.clientDb = null;
    await clientDb?.close().catch((error) => console.error('[closeClientDb]', error));
  }
}
