/*
 * Checks the reader of change records from both sides against a real SQLite database. The
 * recording triggers write texts for rows full of awkward values, and the reader has to accept
 * each of them; then hand-written statements that stray from the two allowed forms must give null.
 */
import { Database, type JSValue } from 'node-sqlite3-wasm';
import { afterAll, expect, it } from 'vitest';
import { insertRow, RECORDED_TABLES, userFileStatements } from './index';
import { readRecordedStatement } from './recorded-statement';

const db = new Database();
afterAll(() => db.close());

/**
 * The reader refuses a text that holds a NUL, so 'cut\0off' passes only if none reaches the
 * record. -Infinity needs the exponent form, as quote() writes it as -9.0e+999.
 */
const VALUES: JSValue[] = [
  ...["it's; ''", "'", '', ' \r\n--', '慢步出閘 🐎', 'cut\0off', `0-90001-${'9'.repeat(300)}`, 'X`,) ?1'],
  ...[null, 0, -5, 1.5, 1e20, 1e-7, -Infinity, 2 ** 53, -(2n ** 63n)],
  ...[new Uint8Array(), new Uint8Array([0, 39, 171])],
];

// The values shift by one column per row, so over 19 rows each column after the key meets every
// value once. Keys run from -3 to 15 and so replace the OddSettings rows 1 and 2 that the file
// starts with.
it('lets everything pass that the triggers write, whatever stands in the rows, and in older files', () => {
  userFileStatements().forEach((sql) => db.exec(sql));
  for (const table of RECORDED_TABLES) {
    const [, ...others] = table.columns;
    VALUES.forEach((_, i) => {
      const row = others.map((_, column) => VALUES[(column + i) % VALUES.length]!);
      db.run(insertRow(table, 'main', 'INSERT OR REPLACE'), [i - 3, ...row]);
    });
    // Setting a column to itself still fires the update trigger for every row.
    db.exec(`UPDATE ${table.name} SET ${others[0].name} = ${others[0].name}; DELETE FROM ${table.name}`);
  }
  const texts = db
    .all('SELECT Query, RollBackAction FROM ClientDbRecord')
    .flatMap(({ Query, RollBackAction }) => [Query as string, RollBackAction as string]);
  // Two texts for each of 3 events, 19 rows and 10 tables make 1140. Without this count, the empty
  // list below would also pass if nothing had been recorded.
  expect(texts).toHaveLength(2 * 3 * VALUES.length * RECORDED_TABLES.length);
  const older = 'INSERT OR REPLACE INTO `OddSettings` (`ID`, `Type`, `OddDec`) VALUES (1, 0, 30)';
  expect([...texts, older].filter((text) => !readRecordedStatement(text))).toEqual([]);
});

/**
 * Valid up to here, so a refusal comes from what each case appends.
 */
const NOTE = 'INSERT OR REPLACE INTO `GeneralNotes` (`ID`, `Notes`) VALUES ';
it.each([
  ['another file', "ATTACH 'file:waiting' AS other"],
  ['a table of the racing data', 'INSERT OR REPLACE INTO `Horse` (`ID`, `NameMsgID`) VALUES (1, 2)'],
  ['a table that is not recorded', "INSERT OR REPLACE INTO `Param` (`ID`, `Name`) VALUES (1, 'UserID')"],
  ['all rows', 'DELETE FROM `GeneralNotes` WHERE `ID` = `ID`'],
  ['rows by another column', 'DELETE FROM `GeneralNotes` WHERE `Type` = 1'],
  ['the whole table', 'DELETE FROM `GeneralNotes`'],
  ['a second statement', `${NOTE}(1, 'a'); DROP TABLE GeneralNotes`],
  ['a second row', `${NOTE}(1, 'a'), (2, 'b')`],
  ['what was read elsewhere', `${NOTE}(1, (SELECT Value FROM Param))`],
  ['a function', `${NOTE}(1, 'a' || load_extension('b'))`],
  ['a text that goes on behind its end', `${NOTE}(1, 'a'' || hex(Notes) || ''b' || 'c')`],
  ['an open text', `${NOTE}(1, '${"''".repeat(500_000)})`],
  ['half a byte', `${NOTE}(1, X'ABC')`],
  ['a text that SQLite would cut off', `${NOTE}(1, 'a\0')`],
  ['a column of another table', 'INSERT OR REPLACE INTO `GeneralNotes` (`ID`, `Color`) VALUES (1, 2)'],
  ['a column twice', 'INSERT OR REPLACE INTO `GeneralNotes` (`ID`, `Notes`, `Notes`) VALUES (1, 2, 3)'],
  ['a value too many', `${NOTE}(1, 2, 3)`],
  ['nothing', ''],
])('refuses %s', (_, text) => expect(readRecordedStatement(text)).toBeNull());
