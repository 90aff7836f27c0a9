import { type UserRecord } from '#protocol/sync';
import { type ChangeRecord } from './change-records';

export const RECORDS_PER_UPLOAD = 5000;
/** The server refuses messages above 12 MB, and a Chinese character takes three bytes. */
const CHARACTERS_PER_UPLOAD = 3_000_000;

/** As many of the records as one message holds, but at least one. */
export function takeBatch(records: readonly ChangeRecord[]): ChangeRecord[] {
  let characters = 0;
  const end = records.findIndex(({ Query, RollBackAction }, i) => {
    characters += Query.length + (RollBackAction?.length ?? 0);
    return i > 0 && (characters > CHARACTERS_PER_UPLOAD || i === RECORDS_PER_UPLOAD);
  });
  return end < 0 ? [...records] : records.slice(0, end);
}

export function uploadEntry({ ID, UserID, Query, Date, RollBackAction }: ChangeRecord): UserRecord {
  return changeKeys2Lower({ ID, UserID, Query, Date, RollBackAction }) as unknown as UserRecord;
}

/** Changes the object itself, and the objects in it. */
export function changeKeys2Lower<T extends object>(obj: T): T {
  const record = obj as Record<string, unknown>;
  for (const key of Object.keys(record)) {
    const value = record[key];
    const lower = key.toLowerCase();
    if (lower !== key) {
      delete record[key];
      record[lower] = value;
    }
    if (typeof value === 'object' && value !== null) changeKeys2Lower(value);
  }
  return obj;
}
