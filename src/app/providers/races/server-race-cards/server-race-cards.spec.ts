/*
 * Checks how raw race cards become models and how tips change shape in both directions. The
 * converter injects nothing, so a plain new is enough, without TestBed.
 */
import { expect, it } from 'vitest';
import { type RawRaceCard } from '#protocol/race-day';
import { type HorseInRaceTipsModel, type HorseTipsterModel } from '#app/model/tips';
import { HorseDataConverterProvider } from './server-race-cards';

const converter = new HorseDataConverterProvider();
const race = (raceNum: number) =>
  ({ raceId: 100 + raceNum, raceNum, raceName: `Race ${raceNum}`, horses: [{ num: 1 }] }) as RawRaceCard;

it('leads with a tips package that shares the runners of race 1', () => {
  const [tipsPackage, first, second] = converter.convertRawDataToRaceCards([race(1), race(2)], true);
  expect(tipsPackage).toMatchObject({ raceId: 0, raceNum: 0, raceName: 'Race 1' });
  // The package is a shallow copy of race 1, so both hold the same array and a change to a runner
  // shows in both.
  expect(tipsPackage!.horses).toBe(first!.horses);
  expect(second!.raceNum).toBe(2);
  expect(converter.convertRawDataToRaceCards([], true)).toEqual([]);
});

// Each row holds a confidence, the flags it becomes and the confidence that comes back. The way
// back looks at keyRace alone, so 0 returns as 1.
it.each([
  [0, { keyRace: false, countScore: false }, 1],
  [1, { keyRace: false, countScore: true }, 1],
  [2, { keyRace: true, countScore: true }, 2],
])('turns a tip of confidence %i into a pick, and back', (confidenceLevel, pick, back) => {
  // The empty list has no number 9, so this is an empty runner.
  const horses = [converter.getHorse([], 1, 9)];
  const tip = { id: 5, raceNum: 3, confidenceLevel, qqpSelHorses: horses } as HorseInRaceTipsModel;
  const packaged = converter.convertInRaceTipsToPackagedTips(tip);
  expect(packaged).toMatchObject({ id: 5, raceNum: 3, ...pick });
  const tipster = { nickname: 'Ah Sing' } as HorseTipsterModel;
  const again = converter.convertPackagedTipsToInRaceTips(packaged, tipster);
  expect(again).toMatchObject({ confidenceLevel: back, tipster, allowUpdate: true });
  expect(again.qqpSelHorses).toBe(horses);
});
