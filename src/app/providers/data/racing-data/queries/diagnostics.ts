import { type Sql, type SqliteBridge } from '#app/platform/sqlite/sqlite.types';

/** For a look at the databases while something is wrong. The console tells; nobody waits for these. */

export function checkDb(sql: Sql): void {
  sql
    .executeSql('SELECT * FROM Odd Order BY RaceID LIMIT 5')
    .catch((error) => console.error('[checkDb]', error));
}

export function listFile(bridge: SqliteBridge): void {
  bridge.list().then(
    (files) => console.log('[listFile]', files),
    () => {},
  );
}
