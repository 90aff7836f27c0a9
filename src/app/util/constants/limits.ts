// Intervals in milliseconds.
export const THREE_MINUTES = 180_000;
export const TWENTY_MINUTES = 1_200_000;
export const THIRTHY_MINUTES = 1_800_000;
export const ONE_HOUR = 3_600_000;
/** How long the automatic page cycling rests on a page until the user sets another interval. */
export const AUTO_TIME_INTERVAL = 10_000;

export const LAST_NEW_RACE_CARD_PROMPT_SHOWN_INTERVAL_HOURS = 24;

/** Tipster score from which the expert's cap shows; the next band starts at 50. */
export const TIPSTER_SCORE_WITH_EXPERT_CAP = 30;
/** Chosen horses that make a packaged tip complete. */
export const MIN_NUM_OF_SELECTED_HORSE = 4;
/** Most horses a packaged tip may name among its first four in a race of six runners or fewer. */
export const MAX_NUM_OF_SELECTED_HORSE_FOR_LESS_THEN_SIX_HORSES_RACE = 3;
/** The navigation bar can be hidden on Android versions above this one. */
export const ANDROID_SYSTEMBAR_SUPPORT_LEVEL = 4;

export const EIGHT_BIT = 2 ** 8;
export const SIXTEEN_BIT = 2 ** 16;
