/**
 * A list of names and their numbers, as the databases and the server use them. It answers the number of
 * a name (`PoolType.Dividend_Win`) and the name of a number (`PoolType[1]`); a number without a name gives
 * nothing. Names are often translation keys, and numbers are stored: neither may change.
 */
export type NumberEnum<T extends Readonly<Record<string, number>>> = Readonly<T> &
  Readonly<Record<number, Extract<keyof T, string> | undefined>>;

/** The numbers of an enum, as a type: `type PoolType = CodeOf<typeof PoolType>`. */
export type CodeOf<E> = Extract<{ [K in keyof E]: K extends string ? E[K] : never }[keyof E], number>;

/** For names with numbers of their own. */
export function numbered<const T extends Readonly<Record<string, number>>>(numbers: T): NumberEnum<T> {
  const names = Object.entries(numbers).map(([name, number]) => [number, name] as const);
  return Object.freeze({ ...numbers, ...Object.fromEntries(names) }) as NumberEnum<T>;
}

/** For names whose place in the list, from 0, is their number. */
export function listed<const N extends readonly string[]>(...names: N): NumberEnum<Places<N>> {
  return numbered(Object.fromEntries(names.map((name, place) => [name, place]))) as NumberEnum<Places<N>>;
}

/** The same codes under names with an ending, such as the short forms of labels. */
export function withEnding<T extends Readonly<Record<string, number>>, S extends string>(
  source: NumberEnum<T>,
  ending: S,
): NumberEnum<{ [K in keyof T & string as `${K}${S}`]: T[K] }> {
  const renamed = members(source).map(({ name, value }) => [name + ending, value] as const);
  return numbered(Object.fromEntries(renamed)) as never;
}

/** Names and numbers, lowest number first. */
export function members<T extends Readonly<Record<string, number>>>(
  source: NumberEnum<T>,
): { name: Extract<keyof T, string>; value: T[keyof T] }[] {
  const all = Object.entries(source as Readonly<Record<string, unknown>>);
  return all
    .filter((entry): entry is [Extract<keyof T, string>, T[keyof T]] => typeof entry[1] === 'number')
    .map(([name, value]) => ({ name, value }))
    .sort((a, b) => a.value - b.value);
}

/** The names alone, in the order of their numbers. */
export function names<T extends Readonly<Record<string, number>>>(
  source: NumberEnum<T>,
): Extract<keyof T, string>[] {
  return members(source).map(({ name }) => name);
}

type Places<N extends readonly string[]> = {
  [K in keyof N & `${number}` as N[K]]: K extends `${infer Place extends number}` ? Place : never;
};
