/*
 * Checks how stored times are read, compared and written, together with the race times, seasons
 * and backup names that build on them. Tests that depend on the present stop the shared clock with
 * setRaceNow first. Expected dates are mostly built from local fields, because the helpers read
 * stored times into local fields too.
 */
import { afterEach, expect, it } from 'vitest';
import { setIsMobile } from '#app/util/constants/run-time-values';
import { raceNow, setRaceNow, toRaceDate } from './clock';
import {
  convertDate2DDMMYY,
  convertStringToDate,
  createDateFromString,
  formatAMPM,
  getDaysBetween,
  getTimeDiff,
  getTimeDiffFromDate,
  isAfterDate,
  isOnOrAfterDate,
  withoutToday,
} from './dates';
import { convertTime, getRaceStartDateTimeFromRaceCard, getUpcomingRace } from './race-times';
import { getRaceSeasonKey, getSeasonByDate, getSeasonEndDate } from './seasons';
import { extractDateFromClientDbFileName } from './user-backups';

// The stopped clock and the mobile flag belong to their modules, so without this they would carry
// over into the next test.
afterEach(() => {
  setRaceNow();
  setIsMobile(false);
});

it('tells the time in Hong Kong, wherever the device stands', () => {
  const zone = process.env['TZ'];
  try {
    for (const device of ['Asia/Hong_Kong', 'Europe/London', 'America/Los_Angeles']) {
      process.env['TZ'] = device;
      // Months count from 0, so this is 15 March, 04:30 UTC. Eight hours on it is 12:30 in Hong
      // Kong, and the local fields must show that in each zone.
      const start = toRaceDate(Date.UTC(2026, 2, 15, 4, 30));
      // The zone stands in the compared list so that a failure names it.
      expect([device, start.getDate(), start.getHours(), start.getMinutes()]).toEqual([device, 15, 12, 30]);
    }
  } finally {
    process.env['TZ'] = zone;
  }
  expect(raceNow()).toMatch(/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/);
});

it('reads a day, a stored time and its "T" form alike', () => {
  const midnight = new Date(2021, 4, 17);
  for (const text of ['2021-05-17', '2021-05-17 00:00:00', '2021-05-17T00:00:00'])
    expect(createDateFromString(text)).toEqual(midnight);
  // With the second argument the clock part is dropped, which leaves midnight.
  expect(createDateFromString('2021-05-17 18:45:10', true)).toEqual(midnight);
  expect(convertStringToDate('start 2021-05-17 18:45:10.')).toEqual(new Date(2021, 4, 17, 18, 45, 10));
  // The pattern wants a blank between day and time, so the "T" form is not found and the call
  // throws.
  expect(() => convertStringToDate('2021-05-17T18:45:10')).toThrow();
  expect(convertDate2DDMMYY('2021-05-07')).toBe('07/05/21');
});

it('leaves the day out of times of today', () => {
  // Ten minutes past midnight: 00:09:30 is of today and loses its day, while 23:50:00, twenty
  // minutes back, belongs to yesterday and keeps it. An empty text has no clock part and comes
  // back as it is.
  setRaceNow('2026-12-23 00:10:00');
  const times = ['23/12/26 00:09:30', '22/12/26 23:50:00', ''];
  expect(times.map(withoutToday)).toEqual(['00:09:30', '22/12/26 23:50:00', '']);
});

it.each([
  ['2024-03-05 00:05:00', '12:05 am'],
  ['2024-03-05 09:05:00', '9:05 am'],
  ['2024-03-05 12:30:00', '12:30 pm'],
  ['2024-03-05 13:07:00', '1:07 pm'],
])('writes %s on the 12-hour clock', (time, text) => {
  expect(formatAMPM(createDateFromString(time))).toBe(text);
});

it('compares and measures times', () => {
  const [early, late] = ['2024-03-05 12:00:00', '2024-03-06 14:03:05'];
  expect([isAfterDate(early, late), isAfterDate(late, early), isAfterDate(early, early)]).toEqual([
    true,
    false,
    false,
  ]);
  // Equal times pass here but not in isAfterDate, and an empty text makes the answer false.
  expect([isOnOrAfterDate(early, early), isOnOrAfterDate('', early)]).toEqual([true, false]);
  expect(getTimeDiff(late, early)).toEqual({ hours: 26, minutes: 3, seconds: 5 });
  // A tenth of a second short of 26:03:05. getTimeDiffFromDate rounds down, so 5 seconds become 4,
  // where getTimeDiff would round up to 5.
  const started = new Date(+createDateFromString(late) - 100);
  expect(getTimeDiffFromDate(createDateFromString(early), started)?.seconds).toBe(4);
  // A trial on the morning before race day was yesterday, though less than a day ago.
  expect(getDaysBetween(new Date(2024, 2, 6), new Date(2024, 2, 5, 8, 30))).toBe(1);
});

// The short form cuts the last digit and the third argument rounds it: 7126 gives 1.11.2 and
// 1.11.3. Yet 5996 stays 59.9 and does not become 60.0. Here -1 means no time, like null, though
// -45 is written as a negative time.
it.each([
  [7123, '1.11.23', '1.11.2', '1.11.2'],
  [7126, '1.11.26', '1.11.2', '1.11.3'],
  [5996, '59.96', '59.9', '59.9'],
  [6000, '1.00.00', '1.00.0', '1.00.0'],
  [605, '6.05', '6.0', '6.1'],
  [-45, '-0.45', '-0.4', '-0.5'],
  [-1, '', '', ''],
  [null, '', '', ''],
])('writes %s hundredths of a second as %s', (time, full, short, rounded) => {
  expect([convertTime(time), convertTime(time, true), convertTime(time, true, true)]).toEqual([
    full,
    short,
    rounded,
  ]);
  // On mobile the rounding argument has no effect, so the cut form is expected.
  setIsMobile(true);
  expect(convertTime(time, true, true)).toBe(short);
});

// The two rows of 21 September 2023 hold the boundary: midnight still belongs to season 7, nine in
// the morning to season 8.
it.each([
  ['2015-09-21 00:00:00', undefined],
  ['2023-09-21 00:00:00', 7],
  ['2023-09-21 09:00:00', 8],
  ['2026-03-15 12:00:00', 10],
  ['2026-10-01 12:00:00', 11],
])('puts %s into season %s', (day, season) => {
  expect(getSeasonByDate(createDateFromString(day))).toBe(season);
});

it('ends a season where the next begins, and names the seasons before the first', () => {
  expect(getSeasonByDate(createDateFromString(getSeasonEndDate(8)))).toBe(8);
  // The first year is 2015 plus the season number, so -16 gives 1999, and the second year is
  // written with two digits, "00".
  expect([10, 0, -1, -6, -16].map(getRaceSeasonKey)).toEqual([
    'RaceSeason_Y2025_26',
    'RaceSeason_Y2015_16',
    'RaceSeason_Y2014_15',
    'RaceSeason_Y2009_10',
    'RaceSeason_Y1999_00',
  ]);
});

it('finds the next race and the start of a given one', async () => {
  const races = ['12:30', '13:00', '13:30'].map((time, i) => ({
    RaceID: 70 + i,
    RaceDateTime: `2026-03-15 ${time}:00`,
  }));
  setRaceNow('2026-03-15 13:00:00');
  // Race 71 starts at this very moment and no longer counts as upcoming, so the next one is 72.
  expect(getUpcomingRace({ races })?.RaceID).toBe(72);
  setRaceNow('2026-03-15 14:00:00');
  expect(getUpcomingRace({ races })).toBeUndefined();
  // The ID comes as text while the card holds numbers; both must match. An ID that is not on the
  // card rejects.
  expect(await getRaceStartDateTimeFromRaceCard({ races }, '71')).toEqual(new Date(2026, 2, 15, 13));
  await expect(getRaceStartDateTimeFromRaceCard({ races }, 1)).rejects.toThrow();
});

it('orders user backups by their names, the template first', () => {
  const dated = extractDateFromClientDbFileName('/clientdb/12/2025-03-09-12-30-05.zip');
  expect(dated).toEqual(new Date(2025, 2, 9, 12, 30, 5));
  // The template has no date in its name and gets the first day of 1970, which sorts it before
  // dated backups. Another name without a date gives an invalid date.
  expect(extractDateFromClientDbFileName('/clientdb/ClientDb.zip')).toEqual(new Date(1970, 0, 1));
  expect(+extractDateFromClientDbFileName('/clientdb/12/latest.zip')).toBeNaN();
});
