import { listed, numbered, type CodeOf } from './enum';

/** Betting pools by the server's numbers. Arrays of the four main pools are indexed by the number less one. */
export const PoolType = numbered({
  Dividend_Win: 1,
  Dividend_Place: 2,
  Dividend_Quinella: 3,
  Dividend_QuinellaPlace: 4,
  Dividend_Forecast: 18,
  Dividend_OverseaOdds: 19,
});
export type PoolType = CodeOf<typeof PoolType>;

export const PoolTypeShort = numbered({
  Dividend_Win_Short: 1,
  Dividend_Place_Short: 2,
  Dividend_Quinella_Short: 3,
  Dividend_QuinellaPlace_Short: 4,
  Dividend_Forecast_Short: 18,
  Dividend_OverseaOdds: 19,
});

/** How odds moved, the more notable shortening the higher. It also colours them. */
export const OddsChangeType = numbered({
  Scratched: -1,
  Normal: 0,
  IncreasingDouble: 1,
  Increasing: 2,
  Decreasing: 3,
  DecreasingDouble: 4,
  Hot: 5,
});
export type OddsChangeType = CodeOf<typeof OddsChangeType>;

/** Columns of the ten-minute table, and their number. */
export const OddsChangeMinType = numbered({
  Now: 0,
  Min2: 1,
  Min4: 2,
  Min6: 3,
  Min8: 4,
  Min10: 5,
  Length: 6,
});
export type OddsChangeMinType = CodeOf<typeof OddsChangeMinType>;

/** The page that shows odds now; 0 to 4 are the tabs of the odds page. */
export const OddsHotTrendTabs = numbered({
  None: -1,
  immediateOdds: 0,
  lastTenMinSummary: 1,
  overnightTracking: 2,
  oddsHistory: 3,
  overseasOdds: 4,
  raceCard: 5,
  stat: 6,
  horseDetails: 7,
  JTCombo: 8,
});
export type OddsHotTrendTabs = CodeOf<typeof OddsHotTrendTabs>;

/** How the list of latest odds is laid out: two pools side by side, or every pool of a runner. */
export const OddsFiveMinuteMode = listed('Simplify', 'Detail');
export type OddsFiveMinuteMode = CodeOf<typeof OddsFiveMinuteMode>;

export const OddsPopoverType = listed('HotTrend', 'Overnight');
export type OddsPopoverType = CodeOf<typeof OddsPopoverType>;

export const DividendType = numbered({
  Dividend_Win: 1,
  Dividend_Place: 2,
  Dividend_Quinella: 3,
  Dividend_QuinellaPlace: 4,
  Dividend_Tierce: 5,
  Dividend_Trio: 6,
  Dividend_Quartlet: 7,
  Dividend_First4: 8,
  Dividend_ThreePickOne: 9,
  Dividend_Double: 10,
  Dividend_Treble: 11,
  Dividend_DoubleTrio: 12,
  Dividend_TripleTrio: 13,
  Dividend_TripleTrioConsolation: 14,
  Dividend_SixUp: 15,
  Dividend_Jockey: 16,
  Dividend_Forecast: 18,
  Dividend_Trainer: 20,
});
export type DividendType = CodeOf<typeof DividendType>;

export const DividendShort = numbered({
  DividendShort_Win: 1,
  DividendShort_Place: 2,
  DividendShort_Quinella: 3,
  DividendShort_QuinellaPlace: 4,
  DividendShort_Forecast: 18,
});

/** The doubles of a meeting, in order. */
export const DividendDoubleType = numbered({
  firstDouble: 1,
  secondDouble: 2,
  thirdDouble: 3,
  fourthDouble: 4,
  fifthDouble: 5,
  sixthDouble: 6,
  seventhDouble: 7,
  eighthDouble: 8,
  ninthDouble: 9,
  tenthDouble: 10,
});

/** Least amounts, in dollars, that the all-up alert can be set to. */
export const AllUpHotMoneyDropdownList = [
  { value: 100_000, displayEN: '100K', displayCN: '10萬' },
  { value: 200_000, displayEN: '200K', displayCN: '20萬' },
  { value: 300_000, displayEN: '300K', displayCN: '30萬' },
  { value: 500_000, displayEN: '500K', displayCN: '50萬' },
  { value: 1_000_000, displayEN: '1M', displayCN: '100萬' },
  { value: 2_000_000, displayEN: '2M', displayCN: '200萬' },
] as const;
