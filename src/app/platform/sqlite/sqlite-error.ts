/**
 * What went wrong, as far as a caller acts on it. Only 'corrupt' is cured by another file: a full
 * disk, a busy file or a lost worker say nothing against the data.
 */
export type SqliteReason =
  'corrupt' | 'full' | 'busy' | 'io' | 'missing' | 'closed' | 'constraint' | 'statement';

export class SqliteError extends Error {
  constructor(
    message: string,
    readonly reason: SqliteReason,
  ) {
    super(message);
    this.name = 'SqliteError';
  }
}

export const isCorrupt = (error: unknown): boolean =>
  error instanceof SqliteError && error.reason === 'corrupt';

/** Somebody has signed out meanwhile: work that finds this has ended, and nothing is wrong. */
export const isClosed = (error: unknown): boolean =>
  error instanceof SqliteError && error.reason === 'closed';

/** The file, the disk or the worker is at fault, and not the statement: it must not be taken for a bad one. */
export const isOfTheFile = (error: unknown): boolean =>
  !(error instanceof SqliteError && ['statement', 'constraint'].includes(error.reason));

/** By SQLite's primary result code. */
export function reasonOfCode(code: number): SqliteReason {
  return reasons[code & 0xff] ?? 'statement';
}

const reasons: Record<number, SqliteReason> = {
  5: 'busy',
  6: 'busy',
  10: 'io',
  11: 'corrupt',
  13: 'full',
  14: 'missing',
  19: 'constraint',
  26: 'corrupt',
};

/** An error as it travels from the worker: class and fields of an `Error` do not survive the trip. */
export interface SqliteFault {
  message: string;
  reason: SqliteReason;
}

export function toFault(error: unknown): SqliteFault {
  if (error instanceof SqliteError) return { message: error.message, reason: error.reason };
  return { message: error instanceof Error ? error.message : String(error), reason: 'io' };
}

export const fromFault = ({ message, reason }: SqliteFault) => new SqliteError(message, reason);
