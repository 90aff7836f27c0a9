import { type CommandReply } from './commands';

/** Answers WS_CODE_GET_RACE_DAY_INFO_REQUEST, texts in the language asked for. */
export interface RaceDayInfo extends CommandReply {
  RaceCards: RawRaceCard[];
  /** -1 while no race has started, or ended. */
  lastStartedRaceId: number;
  lastEndedRaceId: number;
}

export interface RawRaceCard {
  raceId: number;
  raceNum: number;
  raceName: string;
  /** "YYYY-MM-DD" and "HH:mm", Hong Kong time. */
  raceDate: string;
  raceTime: string;
  raceDistance: number;
  raceCourse: number;
  raceClass: number;
  raceTrack: number;
  raceTrackCondition: number;
  /** With `skipDetail` the runners carry id, code, num and scratched only. */
  horses: RawRunner[];
  hasP: boolean;
  hasQ: boolean;
  hasQP: boolean;
}

export interface RawRunner {
  id: number;
  code: string;
  num: number;
  scratched: boolean;
  name?: string;
  draw?: number;
  jockeyName?: string;
  trainerName?: string;
}

/** Answers the article commands, under `Articles`. */
export interface TipsterArticle {
  id: number;
  raceId: number;
  raceNum: number;
  tipsterId: number;
  tipsterName: string;
  title: string;
  text: string;
  /** Horse numbers, the best first. */
  picks: number[];
  /** Paths on the server. */
  pictures: string[];
  videoUrl: string | null;
  videoLength: number | null;
  /** Milliseconds since the epoch. */
  modifiedTime: number;
}

export interface ArticlesReply extends CommandReply {
  Articles: TipsterArticle[];
}

/** A tipster's words on one runner and what readers made of them; `like` and `dislike` are the user's own. */
export interface ArticleReaction {
  tipsterID: number;
  tipsterName: string;
  text: string;
  likeCount: number;
  dislikeCount: number;
  like: boolean;
  dislike: boolean;
}

/** Answers WS_CODE_GET_ARTICLE_REACTION_REQUEST. */
export interface ArticleReactionsReply extends CommandReply {
  Reactions: ArticleReaction[];
}
