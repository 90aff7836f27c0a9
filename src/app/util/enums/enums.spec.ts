/*
 * Checks what the stored numbers and keys rely on: enums answer in both directions, label lists
 * that belong together share their numbers, and no two keys have the same text. The last test
 * changes the language in the shared Constants, so it sets it back at its end.
 */
import { expect, it } from 'vitest';
import { Constants } from '#app/util/constants';
import {
  members,
  names,
  OddsChangeType,
  OrderByType,
  OrderByTypeWithoutFinesse,
  PoolType,
  PoolTypeShort,
  RaceClass,
  RaceClass4TabletR11,
  RaceClassLongEng,
  RaceClassShort,
  RaceDistance,
  RaceDistance1,
  RaceDistanceShort,
  RaceTrack,
  RaceTrackEnum,
  RaceTrackShort,
  RaceTrackShortWithChangedAllWeather,
  RaceTrackWithChangedAllWeather,
  TrackCondition,
  TrackConditionAbbv,
  TrackConditionShort,
  TrackConditionWithoutTrack,
} from './.';

it('answers the number of a name, the name of a number, and all in order', () => {
  expect([RaceClass.RaceClass_Class1, RaceClass[6], RaceClass[22]]).toEqual([
    6,
    'RaceClass_Class1',
    undefined,
  ]);
  expect([OddsChangeType.Scratched, OddsChangeType[-1]]).toEqual([-1, 'Scratched']);
  expect(members(PoolType).map(({ value }) => value)).toEqual([1, 2, 3, 4, 18, 19]);
  // The odds page takes the second half of the keys for the names.
  const keys = Object.keys(PoolType);
  // JavaScript lists whole-number keys before the others, so the six numbers of PoolType come
  // first and slice(6) leaves its names. A negative number such as -1 is no such key and would
  // break the halves.
  expect(keys.slice(keys.length / 2)).toEqual(names(PoolType));
});

/**
 * An enum object holds the names under the numbers as well, so the texts are filtered out.
 */
const numbers = (source: object) => Object.values(source).filter((value) => typeof value === 'number');

it.each([
  ['class', [RaceClass, RaceClassShort, RaceClass4TabletR11, RaceClassLongEng]],
  [
    'track',
    [
      RaceTrack,
      RaceTrackShort,
      RaceTrackShortWithChangedAllWeather,
      RaceTrackEnum,
      RaceTrackWithChangedAllWeather,
    ],
  ],
  ['going', [TrackCondition, TrackConditionShort, TrackConditionWithoutTrack, TrackConditionAbbv]],
  ['distance', [RaceDistance, RaceDistanceShort, RaceDistance1]],
  ['pool', [PoolType, PoolTypeShort]],
])('gives every twin of the %s labels the same numbers', (_, [first, ...twins]) => {
  // The order counts too, so a twin with a label missing or too many fails.
  for (const twin of twins) expect(numbers(twin!)).toEqual(numbers(first!));
});

it('lets twins differ only where they are meant to', () => {
  const differences = (twin: typeof RaceClass4TabletR11 | typeof RaceClassLongEng) =>
    numbers(RaceClass).filter((code) => RaceClass[code] !== twin[code]);
  // Code 12 alone has another label in the tablet list, and 6 to 10 in the long English one.
  expect([differences(RaceClass4TabletR11), differences(RaceClassLongEng)]).toEqual([[12], [6, 7, 8, 9, 10]]);
  expect(names(OrderByTypeWithoutFinesse)).toEqual(names(OrderByType).slice(0, 5));
  // 'RaceDistance_STT1000' is split into 'RaceDistance' and 'STT1000'; the second part has to be
  // the twin's name.
  expect(names(RaceDistance1)).toEqual(names(RaceDistance).map((name) => name.split('_')[1]));
});

it('stores nothing under two names', () => {
  const keys = Object.entries(Constants).filter(([name]) =>
    /^(STORAGE_KEY|SESSION|PARAM|CLIENT_PARAM_NAME)_/.test(name),
  );
  // A Set drops repeated texts, so it is smaller than the list as soon as two constants share one.
  expect(new Set(keys.map(([, key]) => key)).size).toBe(keys.length);
  expect(Constants.STORAGE_KEY_RACE_CARD_SHOW_HIDE_STATS).toBe('race-card-show-hide-stats');
  expect(Constants.STORAGE_KEY_RACE_CARD_SHOW_HIDE_TIPS).toBe('race-card-show-hide-tips');
  expect(Constants.STORAGE_KEY_SPEEDMAP_LAST_DOWNLOAD_TIMESTAMP).toBe('speedmap-last-download-timestamp');
});

it('shows a change of language to everyone, and takes no language that it does not know', () => {
  expect([Constants.LANG_NAME, Constants.LANG_NAME_FULL_STOP]).toEqual(['ZH_TW', "'。'"]);
  Constants.setLanguage('EN');
  expect([Constants.LANG_NAME, Constants.LANG_NAME_FULL_STOP, Constants.isEnglish()]).toEqual([
    'EN',
    "'.'",
    true,
  ]);
  expect(() => Constants.setLanguage('EN FROM Message; --')).toThrow();
  Constants.setLanguage('ZH_TW');
});
