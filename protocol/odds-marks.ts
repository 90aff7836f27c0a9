// Marks in the overseas rankings that app and server read alike.

/** Rankings of every half minute. */
export const CLOUD_DATA_REGULAR_DATA_POOLTYPE = 1;
/** Rankings of every few seconds in the last two minutes. */
export const CLOUD_DATA_FREQUENT_DATA_POOLTYPE = 2;
/** Seconds from the start, negative before it, where the frequent rankings begin. */
export const CLOUD_DATA_REALTIME_DATA_START = -120;

/**
 * Seconds in one unit of `OverseasOdds.MinuteBeforeRace`: the rankings of the last two minutes come too often for
 * whole minutes.
 */
export const OVERSEAS_STEP_SECONDS = 5;
