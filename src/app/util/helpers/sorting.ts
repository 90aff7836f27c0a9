/** Negative numbers stand for "none" throughout the racing data. */
export function isNoValue(value: unknown): boolean {
  return value === null || value === undefined || value === '' || Number.isNaN(value) || Number(value) < 0;
}

/**
 * A sorted copy. Each key is the path of a field, such as "Win.OddValue", and breaks the ties of those before it; a
 * minus in front puts the highest first. Whatever the direction, missing values come last.
 */
export function sortByKeys<T extends object>(
  list: readonly T[],
  keys: readonly string[],
  isMissing: (value: unknown, key: string) => boolean = isNoValue,
): T[] {
  const fields = keys.map((key) => ({
    path: key.replace(/^-/, '').split('.'),
    sign: key.startsWith('-') ? -1 : 1,
  }));
  const records = list.map((item) => ({
    item,
    values: fields.map(({ path, sign }) => {
      const value = path.reduce<unknown>((record, name) => (record as Record<string, unknown>)?.[name], item);
      return isMissing(value, path.join('.')) ? Infinity : sign * Number(value);
    }),
  }));
  records.sort((a, b) => {
    const decides = a.values.findIndex((value, i) => value !== b.values[i]);
    return decides < 0 ? 0 : a.values[decides]! < b.values[decides]! ? -1 : 1;
  });
  return records.map(({ item }) => item);
}
