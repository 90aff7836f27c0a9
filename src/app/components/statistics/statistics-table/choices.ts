import { type CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { type StatBox, type StatOrder } from './statistics-table';

// What the user has chosen for a table, for whoever shows the same figures elsewhere.

export function isTicked(storage: CustomStorageProvider, { key, isOffAtFirst }: StatBox): boolean {
  return (storage.get<string>(key) ?? (isOffAtFirst ? '0' : '1')) === '1';
}

/** The first one until the user has chosen. */
export function chosenOrder(
  storage: CustomStorageProvider,
  key: string,
  orders: readonly StatOrder[],
): StatOrder | undefined {
  const name = key && storage.get<string>(key);
  return orders.find((order) => order.name === name) ?? orders[0];
}
