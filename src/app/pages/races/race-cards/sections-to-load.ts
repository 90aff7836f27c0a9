import { HorseViewMode } from '#app/util/enums/index';

/** The parts of the screen that load by themselves. */
export enum ToLoadSections {
  Main = 'Main',
  StatRatings = 'StatRatings',
  StatDistanceSimple = 'StatDistanceSimple',
  StatDrawStatistics = 'StatDrawStatistics',
  StatJockeyTrainerCombo = 'StatJockeyTrainerCombo',
  StatSameDistanceFastestTotal = 'StatSameDistanceFastestTotal',
  StatSameDistanceFastestLastSection = 'StatSameDistanceFastestLastSection',
  Tips = 'Tips',
  CompareFinesseSetting = 'CompareFinesseSetting',
}

/** How the runners can be looked at. */
export const VIEW_MODES: readonly HorseViewMode[] = [
  HorseViewMode.RaceCardSimple,
  HorseViewMode.RaceCardDetail,
  HorseViewMode.AlertBoxes,
  HorseViewMode.RaceCardCompare,
];

const STATISTICS = [
  ToLoadSections.StatDistanceSimple,
  ToLoadSections.StatDrawStatistics,
  ToLoadSections.StatJockeyTrainerCombo,
  ToLoadSections.StatRatings,
  ToLoadSections.StatSameDistanceFastestLastSection,
  ToLoadSections.StatSameDistanceFastestTotal,
];

/** The sections that must have reported before a race counts as loaded whole. */
export function sectionsOf(viewMode: HorseViewMode | undefined): ToLoadSections[] {
  const isCompare = viewMode === HorseViewMode.RaceCardCompare;
  const ofView = isCompare ? [ToLoadSections.CompareFinesseSetting] : STATISTICS;
  return [ToLoadSections.Main, ToLoadSections.Tips, ...ofView];
}
