import { importOfRacingFile, queryThroughBridge } from './bridge';
import { isKept, type Figure } from './figure';
import { applyingOfLiveFrame, decodingOfLiveFrame, memoryOfAnHour } from './odds';

/** Every figure of the table, one after the other: two at once would spoil each other. */
const figures: (() => Promise<Figure>)[] = [
  queryThroughBridge,
  importOfRacingFile,
  decodingOfLiveFrame,
  applyingOfLiveFrame,
  memoryOfAnHour,
];

for (const measure of figures) {
  const figure = await measure();
  const { name, value, limit, atLeast } = figure;
  console.log(`${name}: ${value.toFixed(2)} (${atLeast ? 'at least' : 'at most'} ${limit})`);
  if (!isKept(figure)) process.exitCode = 1;
}
