import { type PedigreeGroup } from '#protocol/pedigree-counts';
import {
  type DistanceKey,
  PedigreeDistanceRange,
  PedigreeTrackConditionColumn,
  RaceTrackType,
  TrackCondition,
} from '#app/util/enums/index';
import { Util } from '#app/util/util';

/** Translation keys: of words for a tablet, and of shorter ones for a phone. */
interface Words {
  full: string;
  short: string;
}

/** A column of the table of relatives. */
export interface ResultGroup {
  group: PedigreeGroup;
  name: Words;
  /** As "1400-1600". */
  metres?: string;
  /** And all that is longer. */
  isOpen?: boolean;
  /** What counts as dry, or as wet. */
  goings?: Words;
  /** Today's race is run over this distance, or on this going. */
  isToday: boolean;
}

/** Distances first, then goings, as far as that kind of track has them. */
export function groupsOf(
  trackType: RaceTrackType,
  raceDistance?: number | string | null,
  trackCondition?: number | null,
): ResultGroup[] {
  const ranges = PedigreeDistanceRange[Util.getPedigreeTrackType(trackType)!];
  const isAllWeather = trackType === RaceTrackType.AllWeatherTrack;
  const distances = BANDS.slice(isAllWeather ? 1 : 0).map(([group, key]) => {
    const { min, max } = ranges[key];
    const metres = max && max !== min ? `${min}-${max}` : String(min);
    const full = `Pedigree_${group}Distance`;
    return {
      group,
      name: { full, short: `${full}_Short` },
      metres,
      isOpen: !max,
      isToday: Util.isDistanceCurrentAttribute(key, raceDistance, trackType),
    };
  });
  const { GoodFirm, YieldHeavy, Dry, Wet } = PedigreeTrackConditionColumn;
  const goings = (isAllWeather ? [Dry, Wet] : [GoodFirm, YieldHeavy]).map((column) => {
    const group = PedigreeTrackConditionColumn[column] as PedigreeGroup;
    const full = `Pedigree_${group}`;
    const goings = { full: `${full}_SubHeader`, short: `${full}_SubHeader_Short` };
    return {
      group,
      name: { full, short: full },
      goings: isAllWeather ? goings : undefined,
      isToday: GOINGS[column]!.includes(trackCondition!),
    };
  });
  return [...distances, ...goings];
}

/** On the all-weather track no race is as short as the first. */
const BANDS: readonly (readonly [PedigreeGroup, DistanceKey])[] = [
  ['Sprint', 'sprintDistance'],
  ['Short', 'shortDistance'],
  ['Miler', 'milerDistance'],
  ['Long', 'longDistance'],
];

/** Rain-affected and watered tracks belong to neither column. */
const GOINGS: Readonly<Record<number, readonly number[]>> = {
  [PedigreeTrackConditionColumn.GoodFirm]: [
    TrackCondition.TrackCondition_T_Firm,
    TrackCondition.TrackCondition_T_GoodToFirm,
    TrackCondition.TrackCondition_T_Good,
  ],
  [PedigreeTrackConditionColumn.YieldHeavy]: [
    TrackCondition.TrackCondition_T_GoodToYielding,
    TrackCondition.TrackCondition_T_Yielding,
    TrackCondition.TrackCondition_T_YieldingToSoft,
    TrackCondition.TrackCondition_T_Soft,
    TrackCondition.TrackCondition_T_Heavy,
  ],
  [PedigreeTrackConditionColumn.Dry]: [
    TrackCondition.TrackCondition_AW_Fast,
    TrackCondition.TrackCondition_AW_Good,
    TrackCondition.TrackCondition_AW_Slow,
  ],
  [PedigreeTrackConditionColumn.Wet]: [
    TrackCondition.TrackCondition_AW_WetFast,
    TrackCondition.TrackCondition_AW_WetSlow,
    TrackCondition.TrackCondition_Sealed,
  ],
};
