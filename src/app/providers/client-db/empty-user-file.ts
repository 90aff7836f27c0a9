import { OWNER_PARAM, USER_FILE, userFileStatements } from '#protocol/schema/index';
import { type SqliteBridge } from '../../platform/sqlite/sqlite.types';

/** Gives a user who has no file on this device one with all its tables. */
export async function createUserFile(bridge: SqliteBridge, userId: string): Promise<void> {
  if (await bridge.exists(USER_FILE)) return;
  const file = await bridge.open({ name: USER_FILE });
  try {
    const owner = `INSERT INTO Param (Name, Value) VALUES ('${OWNER_PARAM}', ?)`;
    await file.transaction(async (tx) => {
      for (const statement of userFileStatements()) await tx.executeSql(statement);
      await tx.executeSql(owner, [userId]);
    });
  } finally {
    await file.close();
  }
}
