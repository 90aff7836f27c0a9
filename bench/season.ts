import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { RACING_FILE, racingFileStatements, trackworkFileStatements } from '#protocol/schema/index';
import sqlite, { type SQLiteValue } from 'node-sqlite3-wasm';
import { makeSeason } from '../server/season/make-season';
import { SEASON_FILES, serverFileStatements } from '../server/season/server-tables';
import { type Figure } from './figure';

const FILES: [string, string[]][] = [
  [RACING_FILE, racingFileStatements()],
  [SEASON_FILES.server, serverFileStatements()],
  [SEASON_FILES.trackwork, trackworkFileStatements()],
];

/** Rows a second that the generator writes, as a share of what bare inserts of the same rows reach. */
export async function seasonRate(): Promise<Figure> {
  const folder = mkdtempSync(join(tmpdir(), 'bench-season-'));
  try {
    // Pictures are no rows. Side by side, and the best of some rounds for each: other programs only ever slow them down.
    const rounds = Array.from({ length: 5 }, () => ({
      generated: timed(() => makeSeason({ folder, pictures: false })),
      bare: FILES.reduce((sum, [file, tables]) => sum + copyRows(join(folder, file), tables), 0),
    }));
    const best = (side: 'generated' | 'bare') => Math.min(...rounds.map((round) => round[side]));
    return {
      name: 'sample season in rows a second / bare inserts of the same rows',
      value: best('bare') / best('generated'),
      limit: 0.5,
      atLeast: true,
    };
  } finally {
    rmSync(folder, { recursive: true });
  }
}

/** Time for the inserts alone: the rows wait in memory. */
function copyRows(path: string, statements: readonly string[]): number {
  const from = new sqlite.Database(path, { readOnly: true });
  const names = from.all(`SELECT name FROM sqlite_master WHERE type = 'table' AND name NOT LIKE 'sqlite_%'`);
  const tables = names.map(({ name }) => ({
    name: String(name),
    rows: from.all(`SELECT * FROM ${String(name)}`).map((row) => Object.values(row) as SQLiteValue[]),
  }));
  from.close();

  rmSync(`${path}-copy`, { force: true });
  const to = new sqlite.Database(`${path}-copy`);
  const time = timed(() => {
    to.exec('BEGIN');
    statements.forEach((sql) => to.exec(sql));
    for (const { name, rows } of tables.filter(({ rows }) => rows.length)) {
      const insert = to.prepare(`INSERT INTO ${name} VALUES (${rows[0].map(() => '?').join(', ')})`);
      rows.forEach((row) => insert.run(row));
      insert.finalize();
    }
    to.exec('COMMIT');
  });
  to.close();
  return time;
}

function timed(work: () => void): number {
  const start = performance.now();
  work();
  return performance.now() - start;
}
