import { diff3Merge, diffIndices } from 'node-diff3';
import { readRecordedStatement } from '#protocol/schema/index';
import { type Sql, type SqlBatchItem } from '#app/platform/sqlite/sqlite.types';
import { getRows } from '#app/providers/data/connection/query';
import { type ChangeRecord } from './change-records';

type Words = string | null | undefined;

/**
 * The words of a note that was rewritten on two devices, neither knowing of the other. Where both have changed the same
 * lines, those of the other device stand above the user's own: what to keep of both, the user sees best.
 */
export function wordsOfBoth(before: Words, theirs: Words, own: Words): string {
  const [known, news, kept] = [before, theirs, own].map((text) => (text ? text.split('\n') : []));
  return diff3Merge(news!, known!, kept!)
    .flatMap(({ ok, conflict }) => ok ?? bothSides(conflict.a, conflict.o, conflict.b))
    .join('\n');
}

/**
 * Changes of neighbouring lines count as a conflict, too: a line that one side has left alone gives way to what the other
 * made of it. What is new on both stands there once where they begin or end with it: they may have it from each other.
 */
function bothSides(theirs: string[], before: string[], own: string[]): string[] {
  if (!theirs.length || !own.length) return [...theirs, ...own];
  const [news, kept] = [theirs, own].map((side) =>
    diffIndices(before, side).flatMap(({ buffer2Content }) => buffer2Content),
  ) as [string[], string[]];
  const shorter = Math.min(news.length, kept.length);
  let start = 0;
  while (start < shorter && news[start] === kept[start]) start++;
  let end = 0;
  while (end < shorter - start && news.at(-1 - end) === kept.at(-1 - end)) end++;
  const [above, below] = [news, kept].map((side) => side.slice(start, side.length - end));
  // What an empty line sets apart from the words around it is set apart from the other side, too.
  const isApart = news[start - 1] === '' || news[news.length - end] === '';
  const gap = isApart && above!.at(-1) && below![0] ? [''] : [];
  return [...news.slice(0, start), ...above!, ...gap, ...kept.slice(start)];
}

/** A change of a note's words. All as it stands in the records, where SQL has written it. */
interface Rewriting {
  key: string;
  before: string;
  after: string;
}

/** One that the server has. */
interface SentRewriting extends Rewriting {
  serverId: number;
  isOwn: boolean;
}

/** The server's records after one of its numbers. */
export interface Download {
  after: number;
  /** Those that were here before they came from the server: this device has made them. */
  own: number[];
}

type Change = Pick<ChangeRecord, 'Query' | 'RollBackAction'>;

function readRewriting({ Query, RollBackAction }: Change): Rewriting | null {
  const [row, former] = [Query, RollBackAction].map((text) => text && readRecordedStatement(text));
  if (!row || row.table.name !== 'GeneralNotes') return null;
  const [before, after] = [former, row].map((state) => (state && state.values.get('Notes')) || 'NULL');
  return before === after ? null : { key: row.values.values().next().value!, before: before!, after: after! };
}

/**
 * When the user has rewritten a note here and another device has, too, the later change wipes the earlier one, and
 * nobody would be told. This puts the words of both in their place. `download` has all that came in since it was last
 * done; the unsent changes stand above it.
 *
 * Whoever has made the later change joins the two, and the other device hears of it: if both did, each would take the
 * other's result for something new.
 */
export async function joinWords(
  sql: Sql,
  download: Download,
  unsent: readonly Change[],
): Promise<SqlBatchItem[]> {
  const news = await readSent(sql, download);
  const waiting = unsent.flatMap((change) => readRewriting(change) ?? []);
  const keys = new Set(news.filter(({ isOwn }) => !isOwn).map(({ key }) => key));
  const statements: SqlBatchItem[] = [];
  for (const key of keys) {
    const sent = news.filter((rewriting) => rewriting.key === key);
    const own = waiting.filter((rewriting) => rewriting.key === key);
    const first = sent.find(({ isOwn }) => isOwn) ?? own[0];
    if (!first) continue;
    const before = (await lastWords(sql, key, sent[0]!.serverId)) ?? first.before;
    const words = joined(before, sent, own);
    if (words !== textOf((own.at(-1) ?? sent.at(-1)!).after))
      statements.push({ sql: `UPDATE GeneralNotes SET Notes = ? WHERE ID = ${key}`, params: [words] });
  }
  return statements;
}

/** `before` has what all of the device's own changes were made from. */
function joined(before: string, sent: readonly SentRewriting[], unsent: readonly Rewriting[]): string {
  let [stored, known] = [textOf(before), textOf(before)];
  let words = stored;
  for (let i = 0; i < sent.length; i++) {
    const { isOwn, before: expected } = sent[i]!;
    // Changes that one device has made in a row are one: the last may have the words of the other one already.
    while (sent[i + 1]?.isOwn === isOwn) i++;
    const after = textOf(sent[i]!.after);
    const isUnaware = isOwn && textOf(expected) !== stored;
    words = isUnaware ? wordsOfBoth(known, words, after) : wordsOfBoth(stored, after, words);
    stored = after;
    if (isOwn) known = after;
  }
  if (!unsent.length) return words;
  const { before: found } = unsent[0]!;
  // Between two pages, the user may have gone on from what stood there at that moment.
  if (sent.some(({ after }) => after === found)) known = textOf(found);
  return wordsOfBoth(known, words, textOf(unsent.at(-1)!.after));
}

async function readSent(sql: Sql, { after, own }: Download): Promise<SentRewriting[]> {
  const statement = `SELECT Query, RollBackAction, ServerID FROM ClientDbRecord
    WHERE ServerID > ? AND instr(Query, '\`GeneralNotes\`') ORDER BY ServerID`;
  const changes = await getRows<Change & { ServerID: number }>(sql, statement, [after]);
  const ownOnes = new Set(own);
  return changes.flatMap((change) => {
    const { ServerID: serverId } = change;
    const rewriting = readRewriting(change);
    return rewriting ? { ...rewriting, serverId, isOwn: ownOnes.has(serverId) } : [];
  });
}

/** As the server had them before one of its records. */
async function lastWords(sql: Sql, key: string, serverId: number): Promise<string | undefined> {
  const statement = `SELECT Query, RollBackAction FROM ClientDbRecord
    WHERE ServerID > 0 AND ServerID < ? AND instr(Query, '\`GeneralNotes\`') AND instr(Query, ?) ORDER BY ServerID DESC`;
  const changes = await getRows<Change>(sql, statement, [serverId, key]);
  return changes.map(readRewriting).find((rewriting) => rewriting?.key === key)?.after;
}

const textOf = (written: string) => (written === 'NULL' ? '' : written.slice(1, -1).replace(/''/g, "'"));
