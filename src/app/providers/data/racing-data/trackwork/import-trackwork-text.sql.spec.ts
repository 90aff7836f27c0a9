/*
 * Imports a generated trackwork file into a real test database and compares the stored rows with
 * the records it was made from. The file is larger than two pieces of 150,000 bytes, so the import
 * has to carry unfinished lines from one piece to the next. Failures are made by letting
 * `saveTrackwork` return an error, and the published progress shows how an import went on or
 * ended.
 */
import { startTestApp, type TestApp } from '#app/providers/data/testing/test-app';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { TRACKWORK_TEXT_COLUMNS, trackworkLine } from '#protocol/trackwork-text';
import { getRows } from '#app/providers/data/connection/query';
import { ReadLineProvider } from './import-trackwork-text';
import { arrayBufferToString } from './text-lines';

let app: TestApp;
let job: ReadLineProvider;
beforeEach(async () => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  vi.spyOn(console, 'error').mockImplementation(() => {});
  app = await startTestApp(ReadLineProvider);
  await app.db.download();
  job = app.get(ReadLineProvider);
});
afterEach(async () => {
  vi.restoreAllMocks();
  await app.dispose();
});

/** A file of some 400,000 bytes, so that lines and letters lie across the ends of its pieces. */
const JOCKEYS = ['祈樂賢', '貝華禮, "Z"', '岑樂朗\n（見習）'];
const records = Array.from({ length: 6000 }, (_, i) => [
  i,
  '2026-12-22 06:00:00',
  'Gallop',
  3,
  1,
  '全天候跑道',
  JOCKEYS[i % 3],
]);
/**
 * The seven values of a record come first; the other seven of the 14 columns stay null.
 */
const lines = records.map((record) => trackworkLine(Object.assign(Array(14).fill(null), record)));
const writeFile = () =>
  app.files.set(job.fileName, new Blob([`${TRACKWORK_TEXT_COLUMNS.join(',')}\n${lines.join('\n')}\n`]));

const stored = () =>
  getRows(app.db.db!, 'SELECT HorseID, JockeyName FROM Trackwork WHERE IsExtracted = 1 ORDER BY HorseID');
const progress = () =>
  app.published
    .filter(([topic]) => topic === 'readLine:trackworkImportProgress')
    .map(([, payload]) => (payload as { progress?: number }).progress);

it('stores every record whole and once, and says that it is done only then', async () => {
  await job.extractTrackwork(true);
  expect(progress()).toEqual([]);
  // The same workout is already there from another source, so the imported one for horse 7 goes as
  // a repetition and is missing from `expected`.
  await app.db.executeSql(
    "INSERT INTO Trackwork (HorseID, WorkoutDate, WorkoutTypeID) VALUES (7, '2026-12-22 06:00:00', 3)",
  );
  writeFile();
  const save = vi.spyOn(app.db, 'saveTrackwork');
  // Rows are stored and yet an error is returned, so the piece counts as failed. It was the first
  // piece, so the next call runs `begin` again and deletes these rows before storing them anew.
  save.mockImplementationOnce(async (rows) => {
    await app.db.saveTrackwork(rows);
    return new Error('disk full');
  });
  await Promise.all([job.extractTrackwork(true), job.extractTrackwork(true)]);
  expect(progress().every((percentage) => percentage! < 99)).toBe(true);
  await job.extractTrackwork(true);
  expect(progress().at(-1)).toBe(100);
  const expected = records.filter(([horse]) => horse !== 7);
  expect(await stored()).toEqual(expected.map((record) => ({ HorseID: record[0], JockeyName: record[6] })));
});

it('gives up on a file that cannot be stored, so that no screen waits for ever', async () => {
  writeFile();
  vi.spyOn(app.db, 'saveTrackwork').mockResolvedValue(new Error('disk full'));
  for (let i = 0; i < 5; i++) await job.extractTrackwork(true);
  // Each attempt fails on the first piece after `begin` has told 2; the fifth reaches `RETRIES`
  // and ends without a number.
  expect(progress()).toEqual([2, 2, 2, 2, 2, undefined]);
});

it('keeps every byte as one character', () => {
  // Pieces are cut by bytes, so a letter may be split; with one character for each byte, `save`
  // can join the halves again.
  const bytes = Uint8Array.from({ length: 200_000 }, (_, i) => i % 256);
  const text = arrayBufferToString(bytes.buffer);
  expect(Uint8Array.from(text, (char) => char.charCodeAt(0))).toEqual(bytes);
});
