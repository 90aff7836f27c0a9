import { type SqlConnection } from '#app/platform/sqlite/sqlite.types';
import { type Translator } from '#app/util/helpers/services';

/**
 * What a query function takes first: the racing file with the user's file attached, and the words for
 * its display fields. A function that only reads rows takes the smaller `Sql`.
 */
export interface Db extends Pick<SqlConnection, 'executeSql' | 'transaction' | 'batch'> {
  readonly translator: Translator;
  /** Trackwork stands in a file of its own as well: take the union statements. */
  readonly hasTrackworkFile: boolean;
}
