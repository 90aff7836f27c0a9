import { type VIRARaceVideo } from './vira-race-video';

/** One tipster's article on one race. */
export class HorsePredictionArticlePopover {
  constructor(
    public raceId: number,
    public tipster: number,
    public name: string,
    public hostPicUrl: string,
    /** The tipster calls it a key race. */
    public isHot: boolean,
    public raceDesc: string,
    public raceUrl: string,
    /** "1:35", or empty without a video. */
    public raceVideoLength: string,
    public startIdx: number,
  ) {}
}

/** What the tipsters write about one race. */
export class HorsePredictionArticleListForOneRace {
  RaceTitle = '';
  alProAnalysisRace: HorsePredictionArticlePopover[] = [];
  hasArticle = false;
  hasRaceUrl = false;

  constructor(
    public raceId: number,
    public raceNum: number,
    public raceDateTime: string,
    public programmeVideos: number,
  ) {}
}

export interface SelectedAnalysis {
  /** Null for a race that does not exist. */
  proAnalysisRaceCard: HorsePredictionArticleListForOneRace | null;
  proAnalysisViraVideo: VIRARaceVideo | undefined;
}
