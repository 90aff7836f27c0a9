/*
 * Runs the benchmarks named on the command line, or all of them, and prints a line for each figure
 * as soon as it is taken. A benchmark that throws doesn't stop those after it; its reason is kept
 * and printed at the end. The exit code is 1 if a figure breaks its limit or could not be taken,
 * so a calling script can rely on it.
 */
import { importOfRacingFile, queryThroughBridge } from './bridge';
import { isKept, type Figure } from './figure';
import { finesseAlerts } from './pros-and-cons';
import { finesseWeights } from './pros-and-cons-weights';
import { firstBundle } from './first-bundle';
import { formRecords } from './form-records';
import { horsePage } from './horse-page';
import { notesEditor } from './notes-editor';
import { notesOnRecords } from './notes-on-records';
import { oddsBoard } from './odds-board';
import { overnightOdds } from './overnight-odds';
import { raceCard } from './race-card';
import { applyingOfLiveFrame, decodingOfLiveFrame, memoryOfAnHour } from './odds';
import { raceResults } from './race-results';
import { relatives } from './relatives';
import { replayOfChangeLog } from './replay';
import { seasonRate } from './season';
import { startWithoutNetwork } from './start';
import { meetingBoard } from './meeting-board';
import { statisticsPage } from './statistics-page';
import { picks } from './picks';
import { overseasOdds } from './overseas-odds';
import { thousandClients } from './thousand-clients';
import { tipstersPage } from './tipsters-page';
import { trackworkCalendar } from './trackwork-calendar';
import { views } from './views';
import { wholeEvening } from './whole-evening';

/** Every figure of the table, one after the other: two at once would spoil each other. */
const figures: Record<string, () => Promise<Figure | Figure[]>> = {
  query: queryThroughBridge,
  import: importOfRacingFile,
  replay: replayOfChangeLog,
  decoding: decodingOfLiveFrame,
  applying: applyingOfLiveFrame,
  memory: memoryOfAnHour,
  clients: thousandClients,
  evening: wholeEvening,
  card: raceCard,
  views,
  horse: horsePage,
  finesse: finesseAlerts,
  records: formRecords,
  relatives,
  results: raceResults,
  trackwork: trackworkCalendar,
  statistics: statisticsPage,
  picks,
  tipsters: tipstersPage,
  meeting: meetingBoard,
  weights: finesseWeights,
  notes: notesEditor,
  noted: notesOnRecords,
  overseas: overseasOdds,
  board: oddsBoard,
  night: overnightOdds,
  start: startWithoutNetwork,
  bundle: firstBundle,
  season: seasonRate,
};

/** `npm run bench -- start card` measures these two alone. */
const names = process.argv.slice(2);
/**
 * Checked before anything is measured, so that a misspelt name shows at once and not after a long
 * run.
 */
const unknown = names.filter((name) => !figures[name]);
if (unknown.length)
  throw new Error(`No such figure: ${unknown.join(', ')}. Known: ${Object.keys(figures).join(', ')}`);

const missing: string[] = [];
for (const name of names.length ? names : Object.keys(figures)) {
  try {
    // A benchmark gives one figure or a list of them; wrapping and flattening makes a list of
    // both.
    for (const figure of [await figures[name]!()].flat()) print(figure);
  } catch (error) {
    // The others can still be taken. All of them take an hour: whoever looks in meanwhile should know.
    console.log(`${name}: could not be taken`);
    missing.push(`${name}: ${(error as Error).message}`);
    // Only the code is set. Calling `process.exit` here would cut off the remaining benchmarks.
    process.exitCode = 1;
  }
}
if (missing.length) console.log(`\nCould not be taken:\n${missing.join('\n')}`);

function print(figure: Figure): void {
  const { name, value, limit, atLeast } = figure;
  console.log(`${name}: ${value.toFixed(2)} (${atLeast ? 'at least' : 'at most'} ${limit})`);
  // Judged by the exact value, not the printed one: 2.004 with a limit of 2 is printed as 2.00 and
  // still breaks it.
  if (!isKept(figure)) process.exitCode = 1;
}
