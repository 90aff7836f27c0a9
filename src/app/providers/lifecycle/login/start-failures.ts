import { SqliteError } from '#app/platform/sqlite/sqlite-error';
import { TransferError } from '#app/platform/transfer/downloads';
import { Constants } from '#app/util/constants';

/** Key of the text that tells why the app could not open. */
export function reasonOfFailedStart(error: unknown): string {
  if (error instanceof SqliteError) {
    if (error.reason === 'full') return Constants.ERR_ENOSPC;
    return error.reason === 'corrupt' ? 'downloadDamaged' : 'filesNotOpened';
  }
  // Without an answer, the connection is to blame.
  return error instanceof TransferError && error.status ? 'serverInTrouble' : 'startFailed';
}
