// The changes that the user made, as they are kept for the other devices.

/** One row with the `Date` of the newest record. */
export function SQL_LAST_CLIENT_RECORD_DATE(): string {
  return 'SELECT Date FROM ClientDbRecord ORDER BY ID DESC LIMIT 1';
}

/** The last number given. The racing file has a table of this name too: put the schema in front. */
export function SQL_SELECT_GET_CLIENTDBRECORD_LAST_ID(): string {
  return "SELECT seq FROM sqlite_sequence WHERE name = 'ClientDbRecord'";
}

// A year of changes is long: these look at what is open through the index alone.
const WAITING = 'SELECT ID FROM ClientDbRecord WHERE ServerID IS NULL';
const REFUSED = 'SELECT ID FROM ClientDbRecord WHERE ServerID = 0';

/** What the server does not have yet, oldest first. Binds the user, whether to add what it refused, and how many. */
export const SQL_WAITING_RECORDS = `
  SELECT ID, UserID, Query, Date, RollBackAction FROM ClientDbRecord
  WHERE ID IN (${WAITING} UNION ALL ${REFUSED} AND ?2) AND UserID = ?1 ORDER BY ID LIMIT ?3`;

/** What is the user's alone so far, refused or not, as it has to stand above what other devices did. */
export const SQL_OWN_CHANGES = `
  SELECT Query FROM ClientDbRecord WHERE ID IN (${WAITING} UNION ALL ${REFUSED}) ORDER BY ID`;

export const SQL_COUNT_WAITING_RECORDS = `
  SELECT (SELECT COUNT(*) FROM (${WAITING})) AS Waiting, (SELECT COUNT(*) FROM (${REFUSED})) AS Refused`;

/** Binds the server's number, or 0 for a refusal, and the record. */
export const SQL_SET_SERVER_ID = 'UPDATE ClientDbRecord SET ServerID = ? WHERE ID = ?';

/** What the server was given after one of its numbers, which is bound. */
export const SQL_LOST_RECORDS = `
  SELECT ID AS LocalID, ServerID AS ID, UserID, Query, Date, RollBackAction FROM ClientDbRecord
  WHERE ServerID > ? ORDER BY ServerID`;

/** Binds user, statement, date, undoing statement and the server's number. A record that is here already stays as it is. */
export const SQL_TAKE_RECORD = `
  INSERT INTO ClientDbRecord (UserID, Query, Date, RollBackAction, ServerID)
  SELECT ?1, ?2, ?3, ?4, ?5 WHERE NOT EXISTS (SELECT 1 FROM ClientDbRecord WHERE ServerID = ?5)`;

/** The next records after a number. Binds it and how many. */
export const SQL_RECORDS_AFTER = `
  SELECT ID, UserID, Query, Date, RollBackAction, ServerID FROM ClientDbRecord WHERE ID > ? ORDER BY ID LIMIT ?`;
/** The same of the second copy, without what another account may have left in it. Binds the user last. */
export const SQL_LOCAL_RECORDS_AFTER = `
  SELECT ID, UserID, Query, Date, RollBackAction, ServerID FROM LocalClientDbRecord
  WHERE ID > ?1 AND coalesce(UserID, '') IN ('', ?3) ORDER BY ID LIMIT ?2`;
