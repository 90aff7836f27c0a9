/*
 * Checks the odds lines, odds moves, programme videos and packaged picks against small tables of
 * worked values. Most lines of odds come from one helper that prepares them at once, so a test can
 * read texts and runner numbers directly. The tests share only constants and build their own
 * objects, so their order does not matter.
 */
import { expect, it } from 'vitest';
import { OddsChangeType, RaceCourse } from '#app/util/enums/index';
import { HorseModel, HorsePackagedTipsModel, LastOdds, OddChange, VIRARaceVideo } from './.';

const { Normal, Decreasing, Hot, Scratched } = OddsChangeType;
/**
 * Months count from 0 here, so this is 5 March, 04:30 UTC, which Hong Kong's clock shows as 12:30.
 */
const noon = Date.UTC(2024, 2, 5, 4, 30);

function line(horse: number | string, odd = 45, betMoney = 0, time = 0) {
  const odds = new LastOdds(horse, odd, -10, 50, Normal, betMoney, time);
  // `getName` and `setQuitHorse` look runners up by the numbers that `process` splits off, so it
  // has to run first.
  odds.process();
  return odds;
}

// Money below zero is raised to 0 before it is written; 95 thousand make 9.5 ten-thousands.
it.each([
  [-5, '0.0'],
  [95, '9.5'],
  [100, '10'],
  [1234, '123'],
])('shows bet money of %i thousand as %s ten-thousands', (money, text) => {
  expect(line(1, 45, money).displayBetMoney).toBe(text);
});

it('tells the time of a move on both clocks', () => {
  const { timeFormatted, time24Formatted, dateFormatted, fullDateFormatted } = line(1, 45, 0, noon);
  expect([timeFormatted, time24Formatted, dateFormatted, fullDateFormatted]).toEqual([
    '12:30pm',
    '12:30',
    '5/3',
    '2024-5-3',
  ]);
  // Time 0 counts as no time, so no text is set.
  expect(line(1).timeFormatted).toBeUndefined();
});

// The two-minute move is -10 throughout. With equal classes -25 wins, because -10 > -25; without
// ten-minute odds even Hot loses.
it.each([
  ['no ten-minute odds', 0, -25, Normal, Hot, 'two'],
  ['a more notable class', 60, -5, Decreasing, Hot, 'ten'],
  ['a less notable class', 60, -25, Hot, Decreasing, 'two'],
  ['a larger fall of the same class', 60, -25, Decreasing, Decreasing, 'ten'],
])('with %s shows the move of two or ten minutes', (_, tenMinOdd, tenMinChange, class2, class10, shown) => {
  const odds = new LastOdds(1, 45, -10, 50, Normal, 0, 0, 1, 1, 0, tenMinOdd, tenMinChange, class2, class10);
  odds.process();
  expect(odds.realOddChange).toBe(shown === 'two' ? -10 : tenMinChange);
});

it('names the runners of a pair and the one that was withdrawn', () => {
  const pair = line('4-2');
  pair.getName(['甲', '乙', '丙', '丁'].map((HorseName) => ({ HorseName })));
  expect([pair.horseNum1, pair.horseName1, pair.horseName2]).toEqual(['4', '丁', '乙']);
  // Runner 2 has odds of 0; its name is copied from what `getName` stored before.
  pair.setQuitHorse([line(1), line(2, 0), line(3), line(4)]);
  expect([pair.quitHorseName, pair.quitHorseNum]).toEqual(['乙', '2']);
  const single = line(2, 0);
  single.setQuitHorse([line(1), line(2, 0)]);
  single.checkScratched();
  expect([single.quitHorseNum, single.horseNum2, single.colour]).toEqual([undefined, undefined, Scratched]);
});

// The tenths pick the rounding: 85 is below 100 and keeps one decimal, 150 keeps none.
it('rounds the odds of a move by their size', () => {
  const { formattedOdd, formattedPrevOdd } = new OddChange(1, 85, 150, 0, 8.55, 15.4);
  expect([formattedOdd, formattedPrevOdd]).toEqual([8.6, 15]);
});

const { RaceCourse_Shatin: shaTin, RaceCourse_HappyValley: happyValley } = RaceCourse;

it.each([
  [1, shaTin, 10, '01'],
  ['2', shaTin, 10, '01'],
  [8, null, null, '04'],
  [9, happyValley, 9, '04'],
  [9, happyValley, 10, ''],
  [10, shaTin, 10, '05'],
  [11, shaTin, 11, '05'],
  [11, shaTin, 12, ''],
])('finds race %s at course %s of %s races in chapter "%s"', (race, course, races, chapter) => {
  const videos = new VIRARaceVideo('2026-03-15', true, Number(race), course, races, 1);
  expect(videos.processByRaceNum(race)).toBe(chapter);
  expect([videos.showEarlyProgramBtn, videos.showBankerProgramBtn]).toEqual([chapter !== '', false]);
});

it('counts the chosen horses of a pick', () => {
  const pick = (...numbers: number[]) => {
    const horses = numbers.map((num) => new HorseModel(num, '', num, '', 0, 0, '', '', false));
    return new HorsePackagedTipsModel(1, 1, 1, horses, '', false, 0, 0, true);
  };
  expect([pick(3, 0, 7, 0), pick(3, 1, 7, 5)].map((tips) => tips.isPackagedTipsFilled())).toEqual([
    false,
    true,
  ]);
  // Six runners are too few for 3, 1, 7, 5 but enough for 3, 1, 0, 5, 2, though four slots are
  // filled in both.
  expect([6, 7].map((runners) => pick(3, 1, 7, 5).isNumOfHorsesExceedLimit(runners))).toEqual([true, false]);
  expect(pick(3, 1, 0, 5, 2).isNumOfHorsesExceedLimit(6)).toBe(false);
});
