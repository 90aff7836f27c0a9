import { type Sql } from '#app/platform/sqlite/sqlite.types';
import { bind, type Db, getRow, getRows, groupRows } from '#app/providers/data/connection/query';
import { DividendType } from '#app/util/enums/index';

/** What the pools of a race paid. */
export const dividends = (db: Db) => bind(db, { getDividends, hasDividends });

export interface Dividend {
  /** A `DividendType`. */
  Pool: number;
  RaceNum: number;
  /** "3", "3,7" in any order, "3-7" in this order, "4/7" over two races. */
  Combination: string;
  /** For $10: "$1,234.5"; "--" while it is not known, null when nobody won. */
  FormattedAmount: string | null;
}

export interface DividendGroup {
  /** The pool. */
  dividend: number;
  dividendList: Dividend[];
}

export interface RaceDividends {
  /** The pools that most people bet in. */
  mainDividends: { dividendList: DividendGroup[] };
  otherDividends: { dividendList: DividendGroup[] };
}

const { Dividend_Win, Dividend_Place, Dividend_Quinella, Dividend_QuinellaPlace } = DividendType;
const MAIN: readonly number[] = [Dividend_Win, Dividend_Place, Dividend_Quinella, Dividend_QuinellaPlace];

/** The forecast, a pool of two runners, got its number late: it stands before those of three. */
const STATEMENT = `
  SELECT Pool, RaceNum, Combination, Amount FROM Dividend JOIN Race ON Race.ID = RaceID WHERE RaceID = ?
  ORDER BY CASE Pool WHEN ${DividendType.Dividend_Forecast} THEN ${Dividend_QuinellaPlace} + 0.5 ELSE Pool END, Seq`;

export async function hasDividends(sql: Sql, raceId: number): Promise<boolean> {
  return !!(await getRow(sql, 'SELECT 1 FROM Dividend WHERE RaceID = ? LIMIT 1', [raceId]));
}

export async function getDividends(sql: Sql, raceId: number): Promise<RaceDividends> {
  const rows = await getRows<Dividend & { Amount: number | null }>(sql, STATEMENT, [raceId]);
  for (const row of rows) row.FormattedAmount = amountOf(row.Amount);
  const groups = [...groupRows(rows, 'Pool')].map(([dividend, dividendList]) => ({ dividend, dividendList }));
  return {
    mainDividends: { dividendList: groups.filter(({ dividend }) => MAIN.includes(dividend)) },
    otherDividends: { dividendList: groups.filter(({ dividend }) => !MAIN.includes(dividend)) },
  };
}

function amountOf(tenths: number | null): string | null {
  if (tenths === null) return null;
  return tenths > 0 ? `$${(tenths / 10).toLocaleString('en', { minimumFractionDigits: 1 })}` : '--';
}
