import { readFileSync, rmSync, writeFileSync } from 'node:fs';
import { USER_FILE, USER_SCHEMA, USER_TABLES, userFileStatements } from '#protocol/schema/index';
import { ClientDbLogsPredefinedSQLs, insertPredefined } from '#protocol/statements';
import { zipSync } from 'fflate';
import { FileWriter } from './writer';

/** An empty user file with all its tables, zipped as devices fetch it. */
export function writeTemplate(folder: string, archive: string): void {
  const path = `${folder}/${USER_SCHEMA}-template.db`;
  const writer = new FileWriter(path, userFileStatements());
  writer.run(insertPredefined(USER_TABLES.ClientDbPredefinedQuery, ClientDbLogsPredefinedSQLs));
  writer.close();
  // A fixed date keeps the archive the same for the same content.
  writeFileSync(
    `${folder}/${archive}`,
    zipSync({ [USER_FILE]: readFileSync(path) }, { mtime: '2020-01-01' }),
  );
  rmSync(path);
}
