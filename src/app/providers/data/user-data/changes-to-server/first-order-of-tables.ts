import { readRecordedStatement } from '#protocol/schema/index';
import { type Sql, type SqlBatchItem } from '#app/platform/sqlite/sqlite.types';
import { findClientParam } from '#app/providers/data/user-data/queries/parameters';
import { PARAM_STATS_TABLES_ORDER as ORDER } from '#app/util/constants/parameter-names';
import { pinsOfBoth } from '#app/util/order-of-tables';
import { type ChangeRecord } from './change-records';

/**
 * On a new device, the user can pin a statistics table before the order from their other devices has come. As the later
 * change it would replace that one whole. For a moment in which that order stands in its place: puts the pins of both
 * there, once the unsent changes are above it again.
 */
export async function joinFirstOrder(
  sql: Sql,
  unsent: readonly Pick<ChangeRecord, 'Query' | 'RollBackAction'>[],
): Promise<SqlBatchItem[]> {
  const own = unsent.flatMap(({ Query, RollBackAction }) => {
    const values = readRecordedStatement(Query)?.values;
    if (values?.get('Name') !== `'${ORDER}'`) return [];
    const isFirst = !!RollBackAction && readRecordedStatement(RollBackAction)?.isDeletion;
    return { isFirst, text: values.get('Value')!.slice(1, -1) };
  });
  const theirs = own[0]?.isFirst && (await findClientParam(sql, ORDER));
  if (!theirs) return [];
  const last = own.at(-1)!.text;
  const order = pinsOfBoth(last, theirs);
  return order === last
    ? []
    : [{ sql: 'UPDATE ClientParam SET Value = ? WHERE Name = ?', params: [order, ORDER] }];
}
