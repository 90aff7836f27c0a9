import { listed, withEnding, type CodeOf } from './enum';

// Where a race is run. Each name is the translation key of its label.

export const RaceCourse = listed('RaceCourse_Shatin', 'RaceCourse_HappyValley', 'RaceCourse_CongHua');
export type RaceCourse = CodeOf<typeof RaceCourse>;

export const RaceCourseShort = withEnding(RaceCourse, '_Short');

export const RaceCourseShortForm = listed(
  'ShatinShortForm',
  'HappyValleyShortForm',
  'CongHuaShortForm',
  'ShatinAllWeatherShortForm',
);

/** The all-weather track, then the rail positions on turf. */
export const RaceTrack = listed(
  'RaceTrack_AllWeather',
  'RaceTrack_A',
  'RaceTrack_A2',
  'RaceTrack_A3',
  'RaceTrack_B',
  'RaceTrack_B2',
  'RaceTrack_B3',
  'RaceTrack_C',
  'RaceTrack_C3',
  'RaceTrack_NA',
  'RaceTrack_NA2',
  'RaceTrack_NB',
  'RaceTrack_NB2',
);
export type RaceTrack = CodeOf<typeof RaceTrack>;

export const RaceTrackShort = withEnding(RaceTrack, '_Short');

export const RaceTrackShortWithChangedAllWeather = listed(
  'allWeatherShort',
  'RaceTrack_A_Short',
  'RaceTrack_A2_Short',
  'RaceTrack_A3_Short',
  'RaceTrack_B_Short',
  'RaceTrack_B2_Short',
  'RaceTrack_B3_Short',
  'RaceTrack_C_Short',
  'RaceTrack_C3_Short',
  'RaceTrack_NA_Short',
  'RaceTrack_NA2_Short',
  'RaceTrack_NB_Short',
  'RaceTrack_NB2_Short',
);

/** Rail positions on turf. */
const RAILS = ['A', 'A2', 'A3', 'B', 'B2', 'B3', 'C', 'C3', 'NA', 'NA2', 'NB', 'NB2'] as const;

/** The tracks by their bare names. They are compared, not shown. */
export const RaceTrackEnum = listed('AllWeatherTrack', ...RAILS);

export const RaceTrackWithChangedAllWeather = listed('allWeatherShort', ...RAILS);

/** Kinds of track that a pedigree's results are counted by. */
export const RaceTrackType = listed('ShaTinTurfTrack', 'HappyValleyTurfTrack', 'AllWeatherTrack');
export type RaceTrackType = CodeOf<typeof RaceTrackType>;

/** Course, surface and metres: ST Sha Tin, HV Happy Valley, CH Conghua; T turf, A all-weather. */
export const RaceDistance = listed(
  'RaceDistance_STT1000',
  'RaceDistance_STT1200',
  'RaceDistance_STT1400',
  'RaceDistance_STT1600',
  'RaceDistance_STT1800',
  'RaceDistance_STT2000',
  'RaceDistance_STT2200',
  'RaceDistance_STT2400',
  'RaceDistance_HVT1000',
  'RaceDistance_HVT1200',
  'RaceDistance_HVT1650',
  'RaceDistance_HVT1800',
  'RaceDistance_HVT2200',
  'RaceDistance_HVT2400',
  'RaceDistance_STA1200',
  'RaceDistance_STA1650',
  'RaceDistance_STA1800',
  'RaceDistance_STA2000',
  'RaceDistance_STA2400',
  'RaceDistance_CHT1200',
  'RaceDistance_CHT1800',
  'RaceDistance_CHT2200',
);
export type RaceDistance = CodeOf<typeof RaceDistance>;

export const RaceDistanceShort = withEnding(RaceDistance, '_Short');

export const RaceDistance1 = listed(
  'STT1000',
  'STT1200',
  'STT1400',
  'STT1600',
  'STT1800',
  'STT2000',
  'STT2200',
  'STT2400',
  'HVT1000',
  'HVT1200',
  'HVT1650',
  'HVT1800',
  'HVT2200',
  'HVT2400',
  'STA1200',
  'STA1650',
  'STA1800',
  'STA2000',
  'STA2400',
  'CHT1200',
  'CHT1800',
  'CHT2200',
);
