import { type TIPSTER_FAV_TYPE } from '#app/util/enums/tips';
import { type RaceCardHorse } from './race-card-horse';

type ShownOfRunner =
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
  | 'PlaceExtra';

/** A runner that a tipster picked, in the fields of its race card row: marks, odds and links work on both alike. */
export type TipsterPick = Pick<RaceCardHorse, ShownOfRunner>;

/** What one tipster says of one race. */
export interface TipsterTip {
  tipsterId: number;
  /** In the user's language, as all texts here. */
  tipsterName: string;
  description: string;
  /** What they say of the whole meeting; empty when nothing. */
  dayText: string;
  raceId: number;
  raceNum: number;
  /** How sure the tipster is: 1 fully, which makes it a key race, -1 fairly, 0 says nothing. */
  keyRace: number;
  /** Empty without a film; the length is in seconds. */
  videoUrl: string;
  videoLength: number | null;
  /** In the tipster's order. */
  horses: TipsterPick[];
  favType: TIPSTER_FAV_TYPE;
  /** Place in the user's own order. */
  seq: number;
  tipsterOrder: number;
}
