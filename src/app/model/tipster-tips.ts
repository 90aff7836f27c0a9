import { type TIPSTER_FAV_TYPE } from '#app/util/enums/tips';
import { type RunnerInBrief } from './race-card-horse';

/** A runner that a tipster picked. */
export type TipsterPick = RunnerInBrief;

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
