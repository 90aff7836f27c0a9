/*
 * Holds the TypeScript answers about a finishing code against the SQL conditions, so that the two
 * cannot drift apart unnoticed. Each code goes through the functions first and then through an
 * in-memory SQLite database, and both must give the same expected answers. Places abroad, which
 * depend on the number of starters, are checked without SQL.
 */
import sqlite from 'node-sqlite3-wasm';
import { expect, it } from 'vitest';
import { hasStarted, inSql, isPlaced, placeAbroad, placeOf, wasWithdrawn } from './placing';

it.each([
  ['the winner', 1, { hasPlace: true, isPlaced: true, hasStarted: true, wasWithdrawn: false }],
  ['the fourth', 4, { hasPlace: true, isPlaced: false, hasStarted: true, wasWithdrawn: false }],
  ['the last of a full field', 14, { hasPlace: true, isPlaced: false, hasStarted: true, wasWithdrawn: false }],
  ['one disqualified', 15, { hasPlace: false, isPlaced: false, hasStarted: true, wasWithdrawn: false }],
  ['one that took no part', 19, { hasPlace: false, isPlaced: false, hasStarted: false, wasWithdrawn: true }],
  ['one that lost its rider', 20, { hasPlace: false, isPlaced: false, hasStarted: true, wasWithdrawn: false }],
  ['all of a void race', 21, { hasPlace: false, isPlaced: false, hasStarted: false, wasWithdrawn: false }],
  ['one withdrawn at the gates', 22, { hasPlace: false, isPlaced: false, hasStarted: false, wasWithdrawn: true }],
  ['nobody yet', null, { hasPlace: false, isPlaced: false, hasStarted: false, wasWithdrawn: false }],
])('knows how the race ended for %s, in statements too', (_, code, answers) => {
  const answer = { hasPlace: !!placeOf(code), isPlaced: isPlaced(code), hasStarted: hasStarted(code) };
  expect({ ...answer, wasWithdrawn: wasWithdrawn(code) }).toEqual(answers);
  const db = new sqlite.Database(':memory:');
  // The keys of `inSql` become column names, so they must match those of the expected answers. A
  // null code makes the conditions NULL, which coalesce turns into 0.
  const columns = Object.entries(inSql).map(([name, condition]) => `coalesce(${condition('Code')}, 0) AS ${name}`);
  const row = db.get(`SELECT ${columns.join(', ')} FROM (SELECT ? AS Code)`, [code])!;
  db.close();
  expect(Object.fromEntries(Object.entries(row).map(([name, value]) => [name, !!value]))).toEqual(answers);
}); // prettier-ignore

it('knows places beyond the fourteenth abroad, but none where there were fewer horses', () => {
  // With 16 starters the limit is 16, so 17 is no place. With 12 it stays at 14, which rules out
  // 15.
  const places = [14, 16, 17, -1, null].map((code) => placeAbroad(code, 16));
  expect([...places, placeAbroad(15, 12)]).toEqual([14, 16, undefined, undefined, undefined, undefined]);
});
