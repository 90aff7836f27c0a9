import { importOfRacingFile, queryThroughBridge } from './bridge';
import { isKept, type Figure } from './figure';
import { raceCard } from './race-card';
import { applyingOfLiveFrame, decodingOfLiveFrame, memoryOfAnHour } from './odds';
import { replayOfChangeLog } from './replay';
import { seasonRate } from './season';
import { startWithoutNetwork } from './start';

/** Every figure of the table, one after the other: two at once would spoil each other. */
const figures: (() => Promise<Figure | Figure[]>)[] = [
  queryThroughBridge,
  importOfRacingFile,
  replayOfChangeLog,
  decodingOfLiveFrame,
  applyingOfLiveFrame,
  memoryOfAnHour,
  raceCard,
  startWithoutNetwork,
  seasonRate,
];

for (const measure of figures) {
  for (const figure of [await measure()].flat()) {
    const { name, value, limit, atLeast } = figure;
    console.log(`${name}: ${value.toFixed(2)} (${atLeast ? 'at least' : 'at most'} ${limit})`);
    if (!isKept(figure)) process.exitCode = 1;
  }
}
