import { listed, withEnding, type CodeOf } from './enum';

// The going. 0 to 7 are turf from firm to heavy, 8 to 14 the all-weather track; screens test these ranges.

export const TrackCondition = listed(
  'TrackCondition_T_Firm',
  'TrackCondition_T_GoodToFirm',
  'TrackCondition_T_Good',
  'TrackCondition_T_GoodToYielding',
  'TrackCondition_T_Yielding',
  'TrackCondition_T_YieldingToSoft',
  'TrackCondition_T_Soft',
  'TrackCondition_T_Heavy',
  'TrackCondition_AW_WetFast',
  'TrackCondition_AW_Fast',
  'TrackCondition_AW_Good',
  'TrackCondition_AW_Slow',
  'TrackCondition_AW_WetSlow',
  'TrackCondition_AW_RainAffected',
  'TrackCondition_AW_NormalWatering',
  'TrackCondition_Not_Available',
  'TrackCondition_Sealed',
);
export type TrackCondition = CodeOf<typeof TrackCondition>;

/** From the first going to the last one, as records are counted. All-weather tracks belong to neither group. */
export const FIRM_TURF = [
  TrackCondition.TrackCondition_T_Firm,
  TrackCondition.TrackCondition_T_Good,
] as const;
export const YIELDING_TURF = [
  TrackCondition.TrackCondition_T_GoodToYielding,
  TrackCondition.TrackCondition_T_Heavy,
] as const;

export const TrackConditionShort = withEnding(TrackCondition, '_Short');

/** Without the word for the surface. */
export const TrackConditionWithoutTrack = listed(
  'TFirm',
  'TGoodToFirm',
  'TGood',
  'TGoodToYielding',
  'TYielding',
  'TYieldingToSoft',
  'TSoft',
  'THeavy',
  'AWWetFast',
  'AWFast',
  'AWGood',
  'AWSlow',
  'AWWetSlow',
  'AWRainAffected',
  'AWNormalWatering',
  'NotAvailable',
  'Sealed',
);

export const TrackConditionAbbv = listed(
  'TFirm',
  'TGoodToFirmAbbv',
  'TGood',
  'TGoodToYieldingAbbv',
  'TYieldingAbbv',
  'TYieldingToSoftAbbv',
  'TSoftAbbv',
  'THeavyAbbv',
  'AWWetFastAbbv',
  'AWFast',
  'AWGood',
  'AWSlow',
  'AWWetSlowAbbv',
  'AWRainAffectedAbbv',
  'AWNormalWateringAbbv',
  'NotAvailable',
  'Sealed',
);
