import { type OddSettings } from '#app/providers/data/user-data/queries/odds-settings';
import { OddsChangeType, PoolType } from '#app/util/enums/odds';

/** The thresholds of one pool, from one of the two sets. */
export interface PoolThresholds {
  oddSettingUpLastMin: number;
  oddSettingDownLastMin: number;
  maxDividend: number;
  minBetAmount: number;
}

/**
 * The user's odds-alert settings: one set for the two hours around a race and one, ending in 24, for the time
 * before. Rises and drops are percent (a drop is negative), ceilings whole odds (0 for none), and least bets
 * ten-thousands of dollars.
 */
export class AlertSettings {
  oddSettingUpLastMin = 30;
  oddSettingDownLastMin = -30;
  winMaxDividend = 0;
  placeMaxDividend = 0;
  qMaxDividend = 0;
  qpMaxDividend = 0;
  wMinBetAmount = 0;
  pMinBetAmount = 0;
  qMinBetAmount = 0;
  qpMinBetAmount = 0;

  oddSettingUpLastMin24 = 30;
  oddSettingDownLastMin24 = -30;
  winMaxDividend24 = 0;
  placeMaxDividend24 = 0;
  qMaxDividend24 = 0;
  qpMaxDividend24 = 0;
  wMinBetAmount24 = 0;
  pMinBetAmount24 = 0;
  qMinBetAmount24 = 0;
  qpMinBetAmount24 = 0;

  /** The set in use where no race decides it: 0 near the race, 1 before. */
  settingsMore2Hr: 0 | 1 = 0;

  /**
   * Takes the stored rows, one for each set: `Type` 0 is the race day, 1 the night before. True when they bring other
   * limits than those in use.
   */
  takeOddSettings(rows: readonly Partial<OddSettings>[]): boolean {
    let isNew = false;
    for (const row of rows) {
      const set = Number(row.Type) === 1 ? '24' : '';
      for (const name of Object.keys(COLUMNS) as Threshold[]) {
        const stored = Number(row[COLUMNS[name]]) || 0;
        // The user enters a drop as a positive percentage.
        const limit = name === 'oddSettingDownLastMin' ? 0 - Math.abs(stored) : stored;
        isNew ||= this[`${name}${set}`] !== limit;
        this[`${name}${set}`] = limit;
      }
    }
    return isNew;
  }

  /** The 24-hour set for a type that counts as true, else the other one. */
  getLastMinOddSettings(type: number | boolean): Record<string, number> {
    const names = (Object.keys(COLUMNS) as Threshold[]).map((name) => (type ? (`${name}24` as const) : name));
    return Object.fromEntries(names.map((name) => [name, this[name]]));
  }

  getUserOddSettings(poolType: number, set: number): PoolThresholds {
    const fields = POOL_FIELDS[set === 1 ? 1 : 0][poolType] ?? POOL_FIELDS[set === 1 ? 1 : 0][3];
    return {
      oddSettingUpLastMin: this[fields.up],
      oddSettingDownLastMin: this[fields.down],
      maxDividend: this[fields.maxDividend],
      minBetAmount: this[fields.minBetAmount],
    };
  }

  /** The class of a move by the thresholds in use. */
  getColorType(
    change: number,
    pool: number,
    odds: number,
    betMoney: number,
    isSharpMove = false,
  ): OddsChangeType {
    return classOfMove(
      this.getUserOddSettings(pool, this.settingsMore2Hr),
      change,
      odds,
      betMoney,
      isSharpMove,
    );
  }
}

/**
 * Double from twice the user's threshold; hot runners are the racing authority's to name. Live odds that the user
 * wants no alerts about count as not moved.
 */
export function classOfMove(
  limits: PoolThresholds,
  change: number,
  odds: number,
  betMoney: number,
  isSharpMove = false,
): OddsChangeType {
  if (odds <= 0) return OddsChangeType.Scratched;
  if (change === 0) return OddsChangeType.Normal;
  const isBeyond = limits.maxDividend > 0 && odds > limits.maxDividend * 10;
  if (!isSharpMove && (isBeyond || betMoney < limits.minBetAmount * 10)) return OddsChangeType.Normal;
  const times = change / (change > 0 ? limits.oddSettingUpLastMin : limits.oddSettingDownLastMin);
  if (!(times >= 1)) return OddsChangeType.Normal;
  if (change > 0) return times < 2 ? OddsChangeType.Increasing : OddsChangeType.IncreasingDouble;
  return times < 2 ? OddsChangeType.Decreasing : OddsChangeType.DecreasingDouble;
}

/** Columns of `OddSettings`. */
const COLUMNS = {
  oddSettingUpLastMin: 'OddInc',
  oddSettingDownLastMin: 'OddDec',
  winMaxDividend: 'WMaxDividend',
  placeMaxDividend: 'PMaxDividend',
  qMaxDividend: 'QMaxDividend',
  qpMaxDividend: 'QpMaxDividend',
  wMinBetAmount: 'OddAlertWMinBetAmount',
  pMinBetAmount: 'OddAlertPMinBetAmount',
  qMinBetAmount: 'OddAlertQMinBetAmount',
  qpMinBetAmount: 'OddAlertQpMinBetAmount',
} as const;

type Threshold = keyof typeof COLUMNS;

/** By set and pool. */
const POOL_FIELDS = (['', '24'] as const).map((set) => {
  const fields = (maxDividend: Threshold, minBetAmount: Threshold) => ({
    up: `oddSettingUpLastMin${set}` as const,
    down: `oddSettingDownLastMin${set}` as const,
    maxDividend: `${maxDividend}${set}` as const,
    minBetAmount: `${minBetAmount}${set}` as const,
  });
  return {
    [PoolType.Dividend_Win]: fields('winMaxDividend', 'wMinBetAmount'),
    [PoolType.Dividend_Place]: fields('placeMaxDividend', 'pMinBetAmount'),
    [PoolType.Dividend_Quinella]: fields('qMaxDividend', 'qMinBetAmount'),
    [PoolType.Dividend_QuinellaPlace]: fields('qpMaxDividend', 'qpMinBetAmount'),
  } as Record<number, ReturnType<typeof fields>>;
});
