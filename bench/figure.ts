/** One line of the performance table. The value is a ratio of two things measured side by side in this run. */
export interface Figure {
  name: string;
  value: number;
  /** A value above it breaks the limit; with `atLeast`, one below it. */
  limit: number;
  atLeast?: boolean;
}

export const isKept = ({ value, limit, atLeast }: Figure) => (atLeast ? value >= limit : value <= limit);

/** The middle one: a machine with other work spoils a few runs, not most of them. */
export function median(values: number[]): number {
  return [...values].sort((a, b) => a - b)[values.length >> 1];
}
