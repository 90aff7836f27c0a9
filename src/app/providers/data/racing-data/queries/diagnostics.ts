import { type Sql, type SqliteBridge } from '#app/platform/sqlite/sqlite.types';
import { bind } from '#app/providers/data/connection/query';
import { type DbConnection } from '#app/providers/data/connection/open-files';

/** For a look at the databases while something is wrong. The console tells; nobody waits for these. */
export const diagnostics = (db: DbConnection) => ({
  ...bind(db, { checkDb, getHorseTest }),
  ...bind(db.bridge, { listFile }),
});

export function checkDb(sql: Sql): void {
  sql
    .executeSql('SELECT * FROM Odd Order BY RaceID LIMIT 5')
    .catch((error) => console.error('[checkDb]', error));
}

/** How long the racing file takes to hand out its horses. */
export async function getHorseTest(sql: Sql): Promise<void> {
  console.time('[getHorseTest]');
  const { rows } = await sql.executeSql('SELECT ID, Code, HorseRating FROM Horse ORDER BY ID LIMIT 20');
  console.timeLog('[getHorseTest]');
  for (let i = 0; i < rows.length; i++) console.log(rows.item(i));
  console.timeEnd('[getHorseTest]');
}

export function listFile(bridge: SqliteBridge): void {
  bridge.list().then(
    (files) => console.log('[listFile]', files),
    () => {},
  );
}
