/** A row with no more than what the test speaks of. */
export const partOf = <T>(row: Partial<T>): T => row as T;
