/** Records with the same value in a field, together: numbers first, in their order, then texts as they first came. */
export function groupArrayBy<T extends object>(
  list: readonly T[] | null | undefined,
  field: string,
): T[][] | null {
  const groups = groupArrayByKey(list, field);
  return groups && Object.values(groups);
}

export function groupArrayByKey<T extends object>(
  list: readonly T[] | null | undefined,
  field: string,
): Record<string, T[]> | null {
  if (!list) return null;
  const groups: Record<string, T[]> = Object.create(null);
  for (const item of list) (groups[String((item as Record<string, unknown>)[field])] ??= []).push(item);
  return groups;
}

/** The list in slices; the last one holds the rest. */
export function chunkArray<T>(list: readonly T[], size: number): T[][] {
  return Array.from({ length: Math.ceil(list.length / size) }, (_, i) =>
    list.slice(i * size, (i + 1) * size),
  );
}

const byWords = new Intl.Collator('en', { numeric: true });

/** Order of two values for a sort, the greater first unless told otherwise. Numbers in texts count as numbers. */
export function compare(a: unknown, b: unknown, isDesc = true): number {
  const order = ascending(a, b);
  return isDesc && order ? -order : order;
}

function ascending(a: unknown, b: unknown): number {
  const [x, y] = [tryCast(a, 'number'), tryCast(b, 'number')];
  if (x && y) return x - y;
  if (typeof a === 'string' && typeof b === 'string') return byWords.compare(a, b);
  const [p, q] = [a as number, b as number];
  return p < q ? -1 : p > q ? 1 : 0;
}

/** The value as a number, or false. */
export function tryCast(value: unknown, _type: 'number'): number | false {
  if (typeof value === 'number') return value;
  const isNumber = typeof value === 'string' && value.trim() !== '' && !Number.isNaN(Number(value));
  return isNumber && Number(value);
}

/** An independent copy. Instances of classes become plain records. The value must not contain itself. */
export function deepCopy<T>(value: T): T {
  return copy(value) as T;
}

function copy(value: unknown): unknown {
  if (typeof value !== 'object' || value === null) return value;
  if (value instanceof Date) return new Date(value);
  if (value instanceof Map) return new Map(Array.from(value, ([key, item]) => [copy(key), copy(item)]));
  if (Array.isArray(value)) return value.map(copy);
  return Object.fromEntries(Object.entries(value).map(([key, item]) => [key, copy(item)]));
}

export function trackByFnId(_index: number, item: { id?: unknown }): unknown {
  return item.id;
}

/** A filter for one `JSON.stringify`, which drops every record that it has written before. */
export function getCircularReplacer(): (key: string, value: unknown) => unknown {
  const seen = new WeakSet();
  return (_key, value) => {
    if (typeof value !== 'object' || value === null) return value;
    if (seen.has(value)) return undefined;
    seen.add(value);
    return value;
  };
}
