import { type FinesseScoreTable } from '#app/providers/data/racing-data/queries/pros-and-cons-scores';
import { AlertGroup, finesseTabs } from '#app/util/enums/pros-and-cons';
import { OrderByType } from '#app/util/enums/screens';

/**
 * What speaks for and against a horse, by category, in the order in which they are shown. Pictures carry the `name`,
 * and `title` is a translation key. Two labels cross: "Race" is the run style's, "Run" the race's.
 */
export const FINESSE_CATEGORIES = [
  {
    name: 'run',
    label: 'Race',
    tab: finesseTabs.Run,
    title: 'runStyle',
    groups: [AlertGroup.Run],
    order: OrderByType.OrderBy_FinesseRun,
    score: 'Run',
    weight: 'Run',
    include: 'isIncludeRun',
    highest: 'run',
  },
  {
    name: 'trackwork',
    label: 'Trackwork',
    tab: finesseTabs.Trackwork,
    title: 'horseAlertTrackwork',
    groups: [AlertGroup.Trackwork],
    order: OrderByType.OrderBy_FinesseTrackwork,
    score: 'Trackwork',
    weight: 'Trackwork',
    include: 'isIncludeTrackwork',
    highest: 'trackwork',
  },
  {
    name: 'horse',
    label: 'Horse',
    tab: finesseTabs.Horse,
    title: 'horse',
    groups: [AlertGroup.Horse, AlertGroup.Odd, AlertGroup.Rating],
    order: OrderByType.OrderBy_FinesseHorse,
    score: 'HorseOddRating',
    weight: 'Horse',
    include: 'isIncludeHorse',
    highest: 'horse',
  },
  {
    name: 'jockeyTrainer',
    label: 'JockeyTrainer',
    tab: finesseTabs.JockeyTrainer,
    title: 'horseAlertJockeyTrainer',
    groups: [AlertGroup.Jockey, AlertGroup.Trainer],
    order: OrderByType.OrderBy_FinesseJT,
    score: 'JockeyTrainer',
    weight: 'JockeyTrainer',
    include: 'isIncludeJT',
    highest: 'jt',
  },
  {
    name: 'race',
    label: 'Run',
    tab: finesseTabs.Race,
    title: 'raceScore',
    groups: [AlertGroup.Race],
    order: OrderByType.OrderBy_FinesseRace,
    score: 'Race',
    weight: 'Race',
    include: 'isIncludeRace',
    highest: 'race',
  },
] as const;

export type FinesseCategory = (typeof FINESSE_CATEGORIES)[number];

/** A horse's page has a block for each `tab`: 1 to 5 with what speaks for it, and as many later what speaks against it. */
export const CONS = 5;

/** Where a runner's alerts of a category begin on its page, to judge by its scores; 0 without alerts. */
export function finesseBlockOf(
  scores: FinesseScoreTable['horseFinesseScoresList'][number],
  { tab, score, weight }: FinesseCategory,
): number {
  // Those that the user leaves out score nothing, and have a weight of 0.
  const has = (side: 'Pro' | 'Con') =>
    scores[`${score}${side}`] > 0 || scores[`FinesseSettingWeight${weight}${side}`] === 0;
  return has('Pro') ? tab : has('Con') ? tab + CONS : 0;
}

/** The category that a group of alerts counts to. */
export const finesseCategoryOf = (group: number): FinesseCategory | undefined =>
  FINESSE_CATEGORIES.find(({ groups }) => (groups as readonly number[]).includes(group));
