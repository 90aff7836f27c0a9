import { inject } from '@angular/core';
import { DbConnection } from './open-files';

/** What a family of queries offers, given the connection. */
type Family = (db: DbConnection) => object;

type All<T> = (T extends unknown ? (one: T) => void : never) extends (all: infer A) => void ? A : never;

type Offer<F extends readonly Family[]> = All<ReturnType<F[number]>>;

/** The base of a class that offers what all these families do. */
export function offering<F extends readonly Family[]>(families: F): new () => Offer<F> {
  return class {
    constructor() {
      offer(this, families);
    }
  } as never;
}

/** Has an object offer what these families do, too. */
export function offer<T extends object, F extends readonly Family[]>(to: T, families: F): T & Offer<F> {
  const db = inject(DbConnection);
  for (const [name, query] of families.flatMap((family) => Object.entries(family(db)))) {
    if (name in to) throw new Error(`Two families of queries offer "${name}"`);
    Object.assign(to, { [name]: query });
  }
  return to as T & Offer<F>;
}
