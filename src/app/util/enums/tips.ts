import { listed, numbered, type CodeOf } from './enum';

export const TipAssociateType = listed(
  'SystemAssigned',
  'Subscribed',
  'Followed',
  'LuckStar',
  'HighestScore',
  'GoodTipToday',
  'GoodTipLastRace',
  'FollowedPackage',
  'PublishedPackage',
);

/** A strong tip marks a key race; a try does not count towards the tipster's score. */
export const ConfidenceLevel = listed(
  'ConfidenceLevel_Try',
  'ConfidenceLevel_Good',
  'ConfidenceLevel_Strong',
);
export type ConfidenceLevel = CodeOf<typeof ConfidenceLevel>;

/** What the user thinks of a tipster. Not the numbers of `HORSE_FAV_TYPE`, which says the same of a horse. */
export const TIPSTER_FAV_TYPE = numbered({ NORMAL: 0, FAV: 1, HIDE: 2 });
export type TIPSTER_FAV_TYPE = CodeOf<typeof TIPSTER_FAV_TYPE>;

export const TipsterTipsTab = listed('tipster', 'favourite');
export type TipsterTipsTab = CodeOf<typeof TipsterTipsTab>;

/** Tipsters are grouped by their ids: below 50, below 100, and from 100 on. */
export const TipsterGroup = listed('Expert', 'Media', 'Member');
export type TipsterGroup = CodeOf<typeof TipsterGroup>;
