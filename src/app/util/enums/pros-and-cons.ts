import { listed, numbered, type CodeOf } from './enum';

/** Overall grade of a runner; the name is part of its picture's file name. */
export const HorseFinesseGrade = listed('null', 'A', 'B', 'C', 'D');
export type HorseFinesseGrade = CodeOf<typeof HorseFinesseGrade>;

export const AlertGrade = numbered({ A: 1, B: 2, C: 3, D: 4 });
export type AlertGrade = CodeOf<typeof AlertGrade>;

/** The user's reaction to an alert: two steps up for a pro, two for a con. */
export const FinesseFavType = listed('NORMAL', 'LIKE', 'FAV', 'DISLIKE', 'HATE');
export type FinesseFavType = CodeOf<typeof FinesseFavType>;

export const finesseTabs = listed('Summary', 'Run', 'Trackwork', 'Horse', 'JockeyTrainer', 'Race');
export type finesseTabs = CodeOf<typeof finesseTabs>;

/** Groups of alerts as the server sends them. */
export const AlertGroup = listed('Horse', 'Jockey', 'Odd', 'Race', 'Rating', 'Run', 'Trackwork', 'Trainer');
export type AlertGroup = CodeOf<typeof AlertGroup>;

/** Groups as the app shows them: ratings count to the horse, the running to the race. */
export const ClientAlertGroup = listed('Horse', 'Jockey', 'Odd', 'Race', 'Trackwork', 'Trainer');
export type ClientAlertGroup = CodeOf<typeof ClientAlertGroup>;

/** Labels of a runner's alert groups, in the order they are shown. */
export const HorseFinesseLabels = {
  Neutral: 'Neutral',
  Race: 'Race',
  Trackwork: 'Trackwork',
  Horse: 'Horse',
  JockeyTrainer: 'JockeyTrainer',
  Run: 'Run',
} as const;
export type HorseFinesseLabels = keyof typeof HorseFinesseLabels;

export const AlertScoreType = listed('Pro', 'Con');
export type AlertScoreType = CodeOf<typeof AlertScoreType>;
