import { type TipsterTip } from './tipster-tips';
import { type VIRARaceVideo } from './vira-race-video';

/** One tipster on one race: the picks, and the words behind them. */
export interface HorsePredictionArticlePopover extends TipsterTip {
  /** Empty as long as there is nothing to read. */
  raceDesc: string;
}

/** What the experts say of one race. */
export interface HorsePredictionArticleListForOneRace {
  raceId: number;
  raceNum: number;
  /** "YYYY-MM-DD HH:mm:ss" */
  raceDateTime: string;
  RaceTitle: string | null;
  RaceCourse: number;
  /** Races of the day. */
  raceCount: number;
  /** 1 once the race is over: what has not been published then no longer comes. */
  isEnded: number;
  /** The racing authority's programmes that are there, as `VIRARaceVideo` takes them. */
  programmeVideos: number;
  /** In the user's order. Those whom the user hides are not among them. */
  alProAnalysisRace: HorsePredictionArticlePopover[];
  hasHiddenTips: boolean;
}

export interface SelectedAnalysis {
  /** Null for a race that does not exist. */
  proAnalysisRaceCard: HorsePredictionArticleListForOneRace | null;
  proAnalysisViraVideo?: VIRARaceVideo;
}
