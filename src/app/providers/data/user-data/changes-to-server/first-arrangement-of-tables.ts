import { readRecordedStatement } from '#protocol/schema/index';
import { type Sql, type SqlBatchItem } from '#app/platform/sqlite/sqlite.types';
import { findClientParam } from '#app/providers/data/user-data/queries/parameters';
import {
  PARAM_STATS_HIDDEN_TABLES as HIDDEN,
  PARAM_STATS_TABLES_ORDER as ORDER,
} from '#app/util/constants/parameter-names';
import { hiddenOnBoth, pinsOfBoth } from '#app/util/order-of-tables';
import { type ChangeRecord } from './change-records';

type Unsent = readonly Pick<ChangeRecord, 'Query' | 'RollBackAction'>[];

/**
 * On a new device, the user can pin or hide a statistics table before the choices from their other devices have come. As
 * the later change it would replace those whole. For a moment in which those stand in its place: puts what was chosen on
 * both there, once the unsent changes are above it again.
 */
export async function joinFirstArrangement(sql: Sql, unsent: Unsent): Promise<SqlBatchItem[]> {
  return [
    ...(await joinFirst(sql, unsent, ORDER, pinsOfBoth)),
    ...(await joinFirst(sql, unsent, HIDDEN, hiddenOnBoth)),
  ];
}

async function joinFirst(
  sql: Sql,
  unsent: Unsent,
  name: string,
  join: (own: string, theirs: string) => string,
): Promise<SqlBatchItem[]> {
  const own = unsent.flatMap(({ Query, RollBackAction }) => {
    const values = readRecordedStatement(Query)?.values;
    if (values?.get('Name') !== `'${name}'`) return [];
    const isFirst = !!RollBackAction && readRecordedStatement(RollBackAction)?.isDeletion;
    return { isFirst, text: values.get('Value')!.slice(1, -1) };
  });
  const theirs = own[0]?.isFirst && (await findClientParam(sql, name));
  if (!theirs) return [];
  const last = own.at(-1)!.text;
  const both = join(last, theirs);
  return both === last
    ? []
    : [{ sql: 'UPDATE ClientParam SET Value = ? WHERE Name = ?', params: [both, name] }];
}
