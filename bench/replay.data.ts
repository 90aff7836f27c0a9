import { racingFileStatements } from '#protocol/schema/index';
import { RACING_STATEMENTS, racingOrdinal, type RacingStatement } from '#protocol/statements';
import { type DbLogEntry } from '#protocol/sync';

const RUNNERS = 30_000;
const ENTRIES = 10_000;
export const ROUNDS = 9;

/** A racing file with the runners of three seasons. */
export const RACING_DATA = [
  ...racingFileStatements(),
  `WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n LIMIT ${RUNNERS})
    INSERT OR IGNORE INTO RaceHorse (ID, RaceID, HorseID, HorseNum, JockeyID, TrainerID)
    SELECT i, i / 12, i * 7 % 1200, i % 12 + 1, i % 40, i % 24 FROM n`,
];

/** The numbered statements as the racing file holds them. */
export const STATEMENTS = RACING_STATEMENTS.map(({ SQL }) => ({ Query: SQL }));

/** What a race day brings: mostly odds, then weights and texts, and now and then a statement written out. */
export function entriesOf(round: number): DbLogEntry[] {
  const numbered = (name: RacingStatement, ...parameters: (string | number)[]) => ({
    mode: 1,
    ordinal: racingOrdinal(name),
    query: JSON.stringify(parameters),
  });
  return Array.from({ length: ENTRIES }, (_, i) => {
    const runner = ((i * 37) % RUNNERS) + 1;
    const id = round * ENTRIES + i;
    if (i % 10 < 6) return { id, ...numbered('RunnerOdds', 40 + round, i % 3, 45, runner) };
    if (i % 10 < 8) return { id, ...numbered('RunnerBodyWeight', 1000 + round, runner) };
    if (i % 10 < 9) return { id, ...numbered('Message', runner, '好走勢', '好走势', `Solid ${round}`) };
    const query = `UPDATE RaceHorse SET HorseGear = 'B/TT${round}' WHERE ID = ${runner}`;
    return { id, mode: 0, ordinal: 0, query };
  });
}
