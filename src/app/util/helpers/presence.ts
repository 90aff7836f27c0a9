/** The presence test of the whole app: 0, false and the empty text are values like any other. */
export function isNotNullAndDefined<T>(value: T): value is NonNullable<T> {
  return value != null;
}
