import { type LastRun } from '#app/providers/data/racing-data/queries/last-runs';
import { type HORSE_FAV_TYPE } from '#app/util/enums/preferences';
import { type Odd } from './odd';

/**
 * A runner or reserve on its row of the race card. Every view shows this very object: whoever changes the user's
 * mark or the odds changes them here, in place, and all views show it.
 */
export interface RaceCardHorse {
  RaceHorseID: number;
  RaceID: number;
  HorseID: number;
  /** Below 0 on a reserve. */
  HorseNum: number;
  /** "7", or "R1" on a reserve. */
  DisplayHorseNum: string;
  HorseName: string;
  Code: string;
  DateOfBirth: string;
  RaceColour: string | null;

  /** 1 or 0, as all that the database answers with yes or no. */
  Scratched: number;
  StandByOrder: number | null;
  Draw: number | null;
  Weight: number | null;
  /** Change since the last race, as "+3", or empty. */
  WeightDifferent: string;
  /** Pounds off for a young jockey. */
  Allowance: number;
  HorseWeight: number | null;
  HorseWeightDifferent: string;
  HorseRating: number | null;
  DisplayHorseRating: string;
  RatingChange: string;
  /** -1, 0 or 1. */
  RatingTrend: number;
  HorseGear: string | null;
  HorseGearList: string[];
  /** Codes from 15 on say why there is none; null or -1 before the result. */
  FinishPlace: number | null;

  /** The final ones, in tenths; null before the result. */
  WinningOdds?: number | null;

  /** None yet on an entry. */
  JockeyID: number | null;
  JockeyName: string | null;
  JockeyNameAbbv: string | null;
  /** Season wins, on the best jockey of the race only. */
  JockeyFirstPlaceCount: number;
  IsBestJockey: boolean;
  TrainerID: number;
  TrainerName: string;
  TrainerNameAbbv: string;
  TrainerFirstPlaceCount: number;
  IsBestTrainer: boolean;
  IsChangeJockey: number;
  IsChangeTrainer: number;

  // marks, see `Util.getHorsePriorityImageSrc`
  Priority: number | null;
  Preference: number | null;
  Trump: number | null;
  Extension: number | null;
  ClassChange: number | null;
  IsReplaced: number | null;
  Bonus: number | null;
  ImportType: number | null;
  IsPace: number;
  IsOffPace: number;
  IsCloser: number;

  /** `HorseFinesseGrade`, as `TipsGrade`. */
  AlertTotalGrade: number;
  /** Of the runners on a card alone. */
  TipsGrade?: number;
  /** What speaks for it less what speaks against it, as the user weighs it; of the runners on a card alone. */
  FinesseTotalScore?: number;
  HasRacingAlert: number;

  /** The user's mark as it is stored. */
  Type: HORSE_FAV_TYPE;
  Color: number;
  /** The same as the views hold it: a colour on favourites, else -1. */
  FavType: HORSE_FAV_TYPE;
  favColor: number;
  UserFavOrder: number | null;

  /** The last run, for its cell. */
  RaceHistory: LastRun;

  /** Live odds; unset until there are some, null for a pool without odds on this runner. */
  Win?: Odd | null;
  WinExtra?: { ColourCode: number } | null;
  Place?: Odd | null;
  PlaceExtra?: { ColourCode: number } | null;
}

/** A runner outside its card, in the fields of its row there: marks, odds and links work on both alike. */
export type RunnerInBrief = Pick<
  RaceCardHorse,
  | 'RaceID'
  | 'HorseID'
  | 'HorseNum'
  | 'DisplayHorseNum'
  | 'HorseName'
  | 'Draw'
  | 'FinishPlace'
  | 'Scratched'
  | 'FavType'
  | 'favColor'
  | 'JockeyName'
  | 'TrainerName'
  | 'ClassChange'
  | 'IsReplaced'
  | 'Priority'
  | 'Preference'
  | 'Trump'
  | 'Extension'
  | 'Bonus'
  | 'Win'
  | 'WinExtra'
  | 'Place'
  | 'PlaceExtra'
>;
