import { readRecordedStatement } from '#protocol/schema/index';
import { type SqlBatchItem } from '#app/platform/sqlite/sqlite.types';
import { type ChangeRecord } from './change-records';

type Words = string | null | undefined;

/**
 * Where a note was rewritten on two devices, neither knowing of the other: the user's own words, below the lines that are
 * new on the other one. What to keep of both, the user sees best.
 */
export function wordsOfBoth(before: Words, theirs: Words, own: Words): string {
  const [known, news, kept] = [before, theirs, own].map((text) => (text ? text.split('\n') : []));
  return [...news!.filter((line) => !known!.includes(line) && !kept!.includes(line)), ...kept!].join('\n');
}

/**
 * The words of notes that come in with the changes of other devices. When the user has rewritten the same note here and
 * it has not been sent, the later change would wipe the earlier one, and nobody would be told.
 */
export class WordsFromElsewhere {
  private readonly latest = new Map<string, string>();

  take(record: Change): void {
    const rewriting = readRewriting(record);
    if (rewriting) this.latest.set(rewriting.key, rewriting.after);
  }

  /** What puts the words of both in the place of the user's own. */
  joinedWith(unsent: readonly Change[]): SqlBatchItem[] {
    const own = new Map<string, Rewriting>();
    for (const record of unsent) {
      const next = readRewriting(record);
      if (next) own.set(next.key, { ...next, before: own.get(next.key)?.before ?? next.before });
    }
    return [...own.values()].flatMap(({ key, before, after }) => {
      const theirs = this.latest.get(key) ?? before;
      const words = wordsOfBoth(textOf(before), textOf(theirs), textOf(after));
      const sql = `UPDATE GeneralNotes SET Notes = ? WHERE ID = ${key}`;
      return words === textOf(after) ? [] : [{ sql, params: [words] }];
    });
  }
}

type Change = Pick<ChangeRecord, 'Query' | 'RollBackAction'>;

/** All as it stands in the records, where SQL has written it. */
interface Rewriting {
  key: string;
  before: string;
  after: string;
}

function readRewriting({ Query, RollBackAction }: Change): Rewriting | null {
  const [row, former] = [Query, RollBackAction].map((text) => text && readRecordedStatement(text));
  if (!row || row.table.name !== 'GeneralNotes') return null;
  const [before, after] = [former, row].map((state) => (state && state.values.get('Notes')) || 'NULL');
  return before === after ? null : { key: row.values.values().next().value!, before: before!, after: after! };
}

const textOf = (written: string) => (written === 'NULL' ? '' : written.slice(1, -1).replace(/''/g, "'"));
