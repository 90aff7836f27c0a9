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

/** What the page has so far. A section whose component is ready gets its place in the template and is waited for. */
export const SECTIONS = {
  alertBoxes: true,
  compare: true,
  statistics: true,
  tips: true,
  jockeySuspensions: true,
  dividends: true,
  raceChanges: true,
} as const;

/** How the runners can be looked at. */
export const VIEW_MODES: readonly HorseViewMode[] = [
  HorseViewMode.RaceCardSimple,
  HorseViewMode.RaceCardDetail,
  ...(SECTIONS.alertBoxes ? [HorseViewMode.AlertBoxes] : []),
  ...(SECTIONS.compare ? [HorseViewMode.RaceCardCompare] : []),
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
export function sectionsOf(
  viewMode: HorseViewMode | undefined,
  has: Readonly<Record<keyof typeof SECTIONS, boolean>> = SECTIONS,
): ToLoadSections[] {
  const isCompare = viewMode === HorseViewMode.RaceCardCompare;
  return [
    ToLoadSections.Main,
    ...(has.tips ? [ToLoadSections.Tips] : []),
    ...(isCompare && has.compare ? [ToLoadSections.CompareFinesseSetting] : []),
    ...(!isCompare && has.statistics ? STATISTICS : []),
  ];
}
