/** A rate as a table shows it; null where nothing was counted. */
export const percent = (rate: number | null): string | null =>
  rate === null || rate < 0 ? null : `${rate}%`;
