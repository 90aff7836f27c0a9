import { Util } from '#app/util/util';

/**
 * Among equals stand the runners by number, then the reserves: R1 has the number -1, R2 has -2. Advantages below 0 are
 * still some, so that only a null is missing, unless the caller says otherwise.
 */
export function inOrder<Row extends object>(
  rows: readonly Row[],
  by: readonly string[],
  isNone: (value: unknown) => boolean = (value) => value == null,
): Row[] {
  const isMissing = (value: unknown, key: string) =>
    key === 'HorseNum' ? !(Number(value) > 0) : isNone(value);
  const reservesInOrder = Util.sortByKeys(rows, ['-HorseNum'], (value) => value == null);
  return Util.sortByKeys(reservesInOrder, [...by, 'HorseNum'], isMissing);
}
