import { OddsHotTrendTabs } from '#app/util/enums/index';

/** The views of the odds page that the header offers, in its order. */
export const ODDS_TABS: readonly { tab: OddsHotTrendTabs; label: string }[] = [
  { tab: OddsHotTrendTabs.immediateOdds, label: 'currentOneMinuteSummary' },
  { tab: OddsHotTrendTabs.overnightTracking, label: 'overnightTracking' },
  { tab: OddsHotTrendTabs.oddsHistory, label: 'oddsHistory' },
  { tab: OddsHotTrendTabs.overseasOdds, label: 'overseasOdds' },
];
