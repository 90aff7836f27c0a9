import { OddsHotTrendTabs } from '#app/util/enums/index';

/** The views of the odds page that the header offers, in its order. */
export const ODDS_TABS: readonly { tab: OddsHotTrendTabs; label: string }[] = [
  { tab: OddsHotTrendTabs.immediateOdds, label: 'currentOneMinuteSummary' },
  { tab: OddsHotTrendTabs.overnightTracking, label: 'overnightTracking' },
  { tab: OddsHotTrendTabs.oddsHistory, label: 'oddsHistory' },
  { tab: OddsHotTrendTabs.overseasOdds, label: 'overseasOdds' },
];

/** As an unattended run names them. */
export const ODDS_TABS_BY_NAME = Object.fromEntries(
  ODDS_TABS.map(({ tab }) => [OddsHotTrendTabs[tab]!, tab]),
);
