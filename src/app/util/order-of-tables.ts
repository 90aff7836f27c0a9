import { members } from '#app/util/enums/enum';
import { StatComponent } from '#app/util/enums/index';

export const ALL_TABLES: readonly StatComponent[] = members(StatComponent).map(({ value }) => value);

/** How the user has arranged the statistics tables, each list from the top. */
export interface OrderOfTables {
  pinned: readonly StatComponent[];
  others: readonly StatComponent[];
}

/** "4,1:0,2,3,…" has the pinned tables before the colon. One that is not named stands at the end, not out of reach. */
export function readOrder(text: string): OrderOfTables {
  const [pinned, others] = text.split(':').map(tablesIn);
  return {
    pinned: pinned!,
    others: [...new Set([...(others ?? []), ...ALL_TABLES])].filter((table) => !pinned!.includes(table)),
  };
}

export const textOfOrder = ({ pinned, others }: OrderOfTables): string => `${pinned.join()}:${others.join()}`;

/** Of two devices that did not know of each other: the pinned tables of both, the own ones on top. */
export function pinsOfBoth(own: string, theirs: string): string {
  const order = readOrder(theirs);
  const pinned = [...readOrder(own).pinned, ...order.pinned];
  return textOfOrder(readOrder(textOfOrder({ ...order, pinned })));
}

/** The same of the hidden tables, "2,9". */
export function hiddenOnBoth(own: string, theirs: string): string {
  const hidden = [...tablesIn(own), ...tablesIn(theirs)];
  return ALL_TABLES.filter((table) => hidden.includes(table)).join();
}

/** What names no table is passed over. */
export function tablesIn(text: string): StatComponent[] {
  const codes = text.split(',').map((code) => (/^\d+$/.test(code) ? Number(code) : -1));
  return [...new Set(codes)].flatMap((code) => ALL_TABLES.filter((table) => table === code));
}
