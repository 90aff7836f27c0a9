export {
  /** Schema name of the user's attached database, and the name of its template archive on the server. */
  USER_SCHEMA as CLIENT_DB_NAME,
  /** Schema name of the optional trackwork database. */
  TRACKWORK_SCHEMA as TRACKWORK_DB_NAME,
} from '#protocol/schema/index';
