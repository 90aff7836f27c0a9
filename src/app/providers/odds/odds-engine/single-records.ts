/*
 * Decodes binary odds records, one at a time or as a run of records of equal size, with the user's
 * alert settings applied. The pool functions cut the bytes into records, pass them to the
 * single-record functions and also return the offset at which reading can go on.
 */
import * as records from '#protocol/odds-records';
import * as decoded from './decoded-odds';
import { type AlertSettings } from './odds-thresholds';

/** The odds in one record. */
export function parseOdd(settings: AlertSettings, record: Uint8Array): decoded.DecodedOdd {
  // The record is read first because its pool type selects the limits that it is decoded with.
  const odd = records.readOddChange(record, 0);
  return decoded.decodeOdd(odd, settings.getUserOddSettings(odd.type, settings.settingsMore2Hr));
}

export function parseSharpMovesOdd(settings: AlertSettings, record: Uint8Array): decoded.DecodedSharpMove {
  return decoded.decodeSharpMove(records.readSharpMove(record, 0), settings);
}

export function parseOddsHistory(
  settings: AlertSettings,
  bytes: Uint8Array,
  start: number,
  dividend: number,
  pool: number,
): decoded.DecodedHistory {
  return decoded.decodeHistory(records.readHistory(bytes, start), dividend, pool, settings);
}

export function parsePool(settings: AlertSettings, bytes: Uint8Array, start: number, count: number) {
  return parseEach(bytes, start, count, records.ODD_CHANGE_SIZE, (record) => parseOdd(settings, record));
}

export function parseSharpMovesPool(
  settings: AlertSettings,
  bytes: Uint8Array,
  start: number,
  count: number,
) {
  return parseEach(bytes, start, count, records.SHARP_MOVE_SIZE, (record) =>
    parseSharpMovesOdd(settings, record),
  );
}

/** Reads `count` records laid end to end. */
function parseEach<T>(
  bytes: Uint8Array,
  start: number,
  count: number,
  size: number,
  parse: (record: Uint8Array) => T,
) {
  // With start 4, size 10 and count 3, the records begin at 4, 14 and 24, and at(3) gives 34, the
  // first byte after them. The subarrays are views on the same buffer, not copies.
  const at = (i: number) => start + i * size;
  const poolArr = Array.from({ length: count }, (_, i) => parse(bytes.subarray(at(i), at(i + 1))));
  return { poolArr, iStartIdx: at(count) };
}
