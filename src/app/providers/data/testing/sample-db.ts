import { createReadStream, readFileSync } from 'node:fs';
import { RACING_FILE, USER_FILE } from '#protocol/schema/index';
import { smallSeason, type SmallSeason } from '#server/season/small-season';
import { type Sql, type SqlConnection } from '#app/platform/sqlite/sqlite.types';
import { NodeSqliteBridge } from '#app/platform/sqlite/testing/node-sqlite-bridge';
import { Constants } from '#app/util/constants';
import { type Db, getRow } from '#app/providers/data/connection/query';

/** The sample season as the app's queries see it, on copies that a test may change. */
export interface SampleDb extends Db {
  readonly season: SmallSeason;
  readonly bridge: NodeSqliteBridge;
  readonly connection: SqlConnection;
  hiddenDay: string | null;
  dispose(): void;
}

/**
 * Queries run on it as they do in the app:
 *
 *     let db: SampleDb;
 *     beforeAll(async () => void (db = await openSampleDb()));
 *     afterAll(() => db.dispose());
 *
 * `edited` attaches the file of a user who has marked horses and taken notes in place of a new one.
 */
export async function openSampleDb({ edited = false } = {}): Promise<SampleDb> {
  const season = smallSeason();
  const bridge = new NodeSqliteBridge();
  await bridge.import(RACING_FILE, createReadStream(season.racing));
  await bridge.import(USER_FILE, createReadStream(edited ? season.editedUser : season.user));
  const connection = await bridge.open({ name: RACING_FILE });
  await connection.executeSql(`ATTACH DATABASE '${USER_FILE}' AS ${Constants.CLIENT_DB_NAME}`);
  return {
    season,
    bridge,
    connection,
    translator: {
      instant: (key, params = {}) =>
        (words()[key] ?? key).replace(/\{\{(\w+)\}\}/g, (_, name: string) => String(params[name])),
    },
    hasTrackworkFile: false,
    hiddenDay: null,
    executeSql: (sql, params) => connection.executeSql(sql, params),
    transaction: (work) => connection.transaction(work),
    batch: (items) => connection.batch(items),
    dispose: () => bridge.dispose(),
  };
}

/** The one value that a statement asks for: `valueOf<number>(db, 'SELECT MAX(ID) FROM Race')`. */
export async function valueOf<T>(sql: Sql, statement: string): Promise<T> {
  const row = await getRow<Record<string, T>>(sql, statement);
  return Object.values(row!)[0]!;
}

/** What `work` sees after some statements, which are undone again. */
export async function pretend<T>(db: Db, statements: string[], work: (tx: Sql) => Promise<T>): Promise<T> {
  const undo = new Error('undone');
  let result: T;
  try {
    await db.transaction(async (tx) => {
      for (const statement of statements) await tx.executeSql(statement);
      result = await work(tx);
      throw undo;
    });
  } catch (error) {
    if (error !== undo) throw error;
  }
  return result!;
}

const dictionaries = new Map<string, Record<string, string>>();

/** The dictionary of the language that `Constants` is set to. */
function words(): Record<string, string> {
  const language = Constants.LANG_NAME;
  if (!dictionaries.has(language)) {
    const file = new URL(`../../../../assets/languages/${language}.json`, import.meta.url);
    dictionaries.set(language, JSON.parse(readFileSync(file, 'utf8')));
  }
  return dictionaries.get(language)!;
}
