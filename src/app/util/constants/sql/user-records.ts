// The changes that the user made, as they are kept for the other devices.

/** One row with the `Date` of the newest record. */
export function SQL_LAST_CLIENT_RECORD_DATE(): string {
  return 'SELECT Date FROM ClientDbRecord ORDER BY ID DESC LIMIT 1';
}

/** The last number given. The racing file has a table of this name too: put the schema in front. */
export function SQL_SELECT_GET_CLIENTDBRECORD_LAST_ID(): string {
  return "SELECT seq FROM sqlite_sequence WHERE name = 'ClientDbRecord'";
}
