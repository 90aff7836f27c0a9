import { type Sql, type SqlBatchItem } from '#app/platform/sqlite/sqlite.types';
import { Constants } from '#app/util/constants';
import { bind, type Db, getValue } from '#app/providers/data/connection/query';

/** Named values: of the racing file, of the user (they follow to other devices), and of this device. */
export const parameters = (db: Db & { local: Sql & Writer }) => ({
  ...bind(db, { getParam, updateParam, getClientParam, findClientParam, updateClientParam }),
  ...bind(db.local, { getLocalParam, updateLocalParam }),
});

type Table = 'Param' | 'ClientParam' | 'LocalParam';
type Writer = Pick<Db, 'batch'>;

export interface Param {
  Name: string;
  Value: string;
}

/** A missing parameter reads as the empty text, and so does one that cannot be read. */
export async function getParam(sql: Sql, name: string): Promise<string> {
  return (await read(sql, Constants.SQL_PARAM(), name)) ?? '';
}

export async function getClientParam(db: Sql & Writer, name: string): Promise<string> {
  const value = await read(db, Constants.SQL_CLIENT_PARAM(), name);
  if (value !== null || name !== Constants.CLIENT_PARAM_NAME_ALERT_GROUP_ORDER) return value ?? '';
  const order = Constants.CLIENT_PARAM_VALUE_DEFAULT_ALERT_GROUP_ORDER;
  await updateClientParam(db, name, order);
  return order;
}

/**
 * For whoever writes back what was read, changed: null when there is none yet. Rejects when it cannot be read, for then
 * the user's own value may not be written over.
 */
export function findClientParam(db: Sql, name: string): Promise<string | null> {
  return getValue<string>(db, 'Value', Constants.SQL_CLIENT_PARAM(), [name]);
}

export async function getLocalParam(local: Sql, name: string): Promise<string> {
  return (await read(local, Constants.SQL_LOCAL_PARAM(), name)) ?? '';
}

/** The writers never reject. They tell whether the value is stored. */
export function updateParam(db: Writer, name: string, value: string): Promise<boolean> {
  return write(db, 'Param', name, value);
}

export function updateClientParam(
  db: Writer,
  name: string,
  value: string | number | boolean,
): Promise<boolean> {
  return write(db, 'ClientParam', name, String(value));
}

export function updateLocalParam(local: Writer, name: string, value: string | number): Promise<boolean> {
  return write(local, 'LocalParam', name, String(value));
}

/** For whoever stores a parameter together with the rows that it speaks of. */
export function storeParam(table: Table | `${string}.Param`, name: string, value: string): SqlBatchItem[] {
  return [
    { sql: `UPDATE ${table} SET Value = ? WHERE Name = ?`, params: [value, name] },
    {
      sql: `INSERT INTO ${table} (Name, Value) SELECT ?, ? WHERE NOT EXISTS (SELECT 1 FROM ${table} WHERE Name = ?)`,
      params: [name, value, name],
    },
  ];
}

async function read(sql: Sql, statement: string, name: string): Promise<string | null> {
  try {
    return await getValue<string>(sql, 'Value', statement, [name]);
  } catch (error) {
    console.error('[getParam]', name, error);
    return null;
  }
}

async function write(db: Writer, table: Table, name: string, value: string): Promise<boolean> {
  try {
    await db.batch(storeParam(table, name, value));
    return true;
  } catch (error) {
    console.error('[updateParam]', name, error);
    return false;
  }
}
