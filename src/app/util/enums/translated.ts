import { QQPStrategiesChoiceLangKey, WPStrategiesChoiceLangKey } from './bet-strategies';
import { Month } from './calendar';
import {
  RaceCourse,
  RaceCourseShort,
  RaceCourseShortForm,
  RaceDistance,
  RaceDistance1,
  RaceDistanceShort,
  RaceTrack,
  RaceTrackShort,
  RaceTrackShortWithChangedAllWeather,
  RaceTrackWithChangedAllWeather,
} from './course';
import { PhonePrefixShort } from './device';
import { TrackCondition, TrackConditionAbbv, TrackConditionShort, TrackConditionWithoutTrack } from './going';
import { RacingNoteOption } from './notes';
import { DividendDoubleType, DividendShort, DividendType, PoolType, PoolTypeShort } from './odds';
import { PedigreeGrowth } from './pedigree';
import { HorseSexType } from './preferences';
import {
  BarrierTrialResultType,
  RaceClass,
  RaceClass4TabletR11,
  RaceClassLongEng,
  RaceClassShort,
  RaceSeason,
  ScratchedReason,
  ShortMargin,
} from './race';
import { IN_RACE_HORSE_MENU, MoreMenuOptions, OrderByType, RaceCardDropdown } from './screens';
import { ConfidenceLevel } from './tips';
import { GearFilterType, WorkoutDisplayType, WorkoutTrackName } from './trackwork';

/** Every enum whose names are translation keys: each name needs its text in all three dictionaries. */
export const TRANSLATED_ENUMS = {
  BarrierTrialResultType,
  ConfidenceLevel,
  DividendDoubleType,
  DividendShort,
  DividendType,
  GearFilterType,
  HorseSexType,
  IN_RACE_HORSE_MENU,
  Month,
  MoreMenuOptions,
  OrderByType,
  PedigreeGrowth,
  PhonePrefixShort,
  PoolType,
  PoolTypeShort,
  QQPStrategiesChoiceLangKey,
  RaceCardDropdown,
  RaceClass,
  RaceClass4TabletR11,
  RaceClassLongEng,
  RaceClassShort,
  RaceCourse,
  RaceCourseShort,
  RaceCourseShortForm,
  RaceDistance,
  RaceDistance1,
  RaceDistanceShort,
  RaceSeason,
  RaceTrack,
  RaceTrackShort,
  RaceTrackShortWithChangedAllWeather,
  RaceTrackWithChangedAllWeather,
  RacingNoteOption,
  ScratchedReason,
  ShortMargin,
  TrackCondition,
  TrackConditionAbbv,
  TrackConditionShort,
  TrackConditionWithoutTrack,
  WPStrategiesChoiceLangKey,
  WorkoutDisplayType,
  WorkoutTrackName,
};
