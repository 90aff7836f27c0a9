/*
 * Checks the labels of a race card: distances, rails, draws, runner numbers, ages, distance bands
 * and course badges. The expected values fix both the usual cases and the codes just outside each
 * table. Only the age test sets the race clock.
 */
import { afterEach, expect, it } from 'vitest';
import { RaceCourse, RaceTrackType } from '#app/util/enums/course';
import { setRaceNow } from './clock';
import { getRaceCourseDisplayed } from './course-badge';
import { isDistanceCurrentAttribute } from './pedigree';
import {
  convertBackHorseNum,
  convertHorseNum,
  getDrawUnicode,
  getHorseAge,
  getRaceDistance,
  getRaceDistanceShort,
  getRaceTrack,
  setDisplayHorseNum,
} from './race-labels';

// Called without a time, this releases the clock, so that a time set by one test does not carry
// over into the next.
afterEach(() => setRaceNow());

it.each([
  [0, 1000, 10],
  [10, 1650, 16],
  [18, 2400, 24],
  // Conghua races are not compared by distance.
  [19, -1, -1],
  [22, -1, -1],
])('reads distance code %i as %i metres', (code, metres, short) => {
  expect([getRaceDistance(code), getRaceDistanceShort(code)]).toEqual([metres, short]);
});

it('names rails, draws and reserves', () => {
  // Codes that name no rail, such as 10 and 13, give an empty text.
  expect([0, 1, 2, 10, 12, 13].map(getRaceTrack)).toEqual(['', 'A', 'A+2', '', 'NB2', '']);
  // The draws sit on both sides of each border between the runs of circled characters, 20 to 21
  // and 35 to 36. Draw 51 is past the last run and stays plain digits, and 0 counts as no draw.
  expect([0, 1, 20, 21, 35, 36, 50, 51, '3'].map((draw) => getDrawUnicode(draw)).join(' ')).toBe(
    ' ① ⑳ ㉑ ㉟ ㊱ ㊿ 51 ③',
  );
  const reserve: { HorseNum: number; DisplayHorseNum?: string } = { HorseNum: -2 };
  setDisplayHorseNum(reserve);
  expect(reserve.DisplayHorseNum).toBe('R2');
});

it('fits the numbers of 14 runners into one character each, and reads them back', () => {
  const runners = Array.from({ length: 14 }, (_, i) => String(i + 1));
  const codes = runners.map(convertHorseNum);
  expect(codes.join('')).toBe('123456789ABCDE');
  expect(codes.map(convertBackHorseNum)).toEqual(runners);
  // 15 has no letter and comes back unchanged, still as a number.
  expect([convertHorseNum(15), convertHorseNum(10), convertBackHorseNum('')]).toEqual([15, 'A', '']);
});

// Age is the time lived, read as a date from 1970. Five years from there take 1826 days, but this
// horse's fifth birthday comes after 1827, as two leap days lie between. It therefore turns five a
// day early, on 31 August.
it.each([
  ['2024-08-30 12:00:00', 4],
  ['2024-08-31 12:00:00', 5],
])('counts the age of a horse born in September 2019 on %s', (now, age) => {
  setRaceNow(now);
  expect(getHorseAge('2019-09-01 00:00:00')).toBe(age);
});

it('marks the distance band of a race, and a mile on every track', () => {
  const { ShaTinTurfTrack, HappyValleyTurfTrack } = RaceTrackType;
  const isMile = (metres: number | null, track: number) =>
    isDistanceCurrentAttribute('milerDistance', metres, track);
  expect([1400, 1650, 1200, null].map((metres) => isMile(metres, HappyValleyTurfTrack))).toEqual([
    true,
    true,
    false,
    false,
  ]);
  // 1650 metres count as a mile on Sha Tin turf too, while track type 7 belongs to no family and
  // matches nothing.
  expect([isMile(1650, ShaTinTurfTrack), isMile(1600, 7)]).toEqual([true, false]);
  expect(isDistanceCurrentAttribute('longDistance', 2400, ShaTinTurfTrack)).toBe(true);
});

it('makes a badge of course and distance for races, Conghua and trials', () => {
  const { RaceCourse_Shatin: shaTin, RaceCourse_CongHua: conghua } = RaceCourse;
  const badge = (...args: Parameters<typeof getRaceCourseDisplayed>) => {
    const { raceCourseShortForm, raceDistanceDisplayed, raceDistanceDisplayedFull } = getRaceCourseDisplayed(
      ...args,
    );
    return [raceCourseShortForm, raceDistanceDisplayed, raceDistanceDisplayedFull];
  };
  expect(badge(shaTin, 0, 15)).toEqual(['ShatinAllWeatherShortForm', '16', '1650']);
  expect(badge(conghua, 1, 19)).toEqual(['CongHuaShortForm', '12', '1200']);
  // The trial's distance is given in metres instead of as a code; the short form drops the last
  // 50.
  expect(badge(shaTin, 0, 1050, true, false, 1050)).toEqual(['ShatinShortForm', '10', '1050']);
});
