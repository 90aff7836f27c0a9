import { type OddsChangeType } from '#app/util/enums/odds';
import { type FlareIcons } from '#app/util/helpers/overseas-recommendations';
import { type RaceCardHorse, type RunnerInBrief } from './race-card-horse';

/** A ride or an entry. */
export interface BoardRunner extends RunnerInBrief, Pick<RaceCardHorse, 'HasRacingAlert' | 'IsChangeJockey'> {
  RaceNum: number;
  ShortHorseName: string;
  /** How the markets abroad see it. */
  icons?: Partial<FlareIcons>;
  /** Up to five readings of the win odds from before the day, the latest last. For those in the super mode. */
  Odds?: readonly number[];
  /** In percent. */
  OddChange?: number | null;
  /** The class of that change. */
  move?: OddsChangeType;
}

/** Firsts, seconds, thirds and starts. */
export type Places = readonly [number, number, number, number];

/** A jockey or a trainer with all that they have at the meeting. */
export interface BoardRow {
  id: number;
  name: string;
  /** In the challenge among them, as it is shown; empty for those who take no part. */
  odds: string;
  /** The odds before, empty when there were none. */
  previousOdds: string;
  /** The odds came down. */
  isShorter: boolean;
  /** In the challenge, as the server counts them; null for those who take no part. */
  points: number | null;
  season: Places;
  /** Of the season, where the meeting is. */
  atCourse: Places;
  /** In 30 days. */
  recent: Places;
  /** In the season before. */
  previous: Places;
  latestWinner: string;
  /** "DD/MM/YY" */
  latestWinDate: string;
  /** One list a race of the meeting, in race order; empty where they have nobody. */
  races: readonly (readonly BoardRunner[])[];
}
