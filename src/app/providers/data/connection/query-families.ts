import { inject } from '@angular/core';
import { DbConnection } from './open-files';

/** What a family of queries offers, given the connection. */
type Family = (db: DbConnection) => object;

type All<T> = (T extends unknown ? (one: T) => void : never) extends (all: infer A) => void ? A : never;

/** The base of a class that offers what all these families do. */
export function offering<F extends readonly Family[]>(families: F): new () => All<ReturnType<F[number]>> {
  return class {
    constructor() {
      const db = inject(DbConnection);
      for (const [name, query] of families.flatMap((family) => Object.entries(family(db)))) {
        if (name in this) throw new Error(`Two families of queries offer "${name}"`);
        Object.assign(this, { [name]: query });
      }
    }
  } as never;
}
