import { type HorseFormRecord } from '#app/model/horse-form-record';
import { type HorseHeader } from '#app/model/horse-header';
import { FILTER_MODE } from '#app/util/enums/index';
import { isPlaced } from '#app/util/helpers/placing';

type Filter = (race: HorseFormRecord) => boolean;

/** By the number of the going. One that is not known is neither. */
const GOOD_OR_FASTER: readonly number[] = [0, 1, 2, 8, 9, 10, 14];
const YIELDING_OR_SLOWER: readonly number[] = [3, 4, 5, 6, 7, 11, 12, 13];

/** Which past races compare with the one that the horse is about to run. Nothing when all of them are wanted. */
export function filterOf(
  mode: FILTER_MODE,
  today: Pick<HorseHeader, 'RaceDistance' | 'JockeyID'>,
): Filter | undefined {
  switch (mode) {
    case FILTER_MODE.IN_PLACE:
      return ({ FinishPlace }) => isPlaced(FinishPlace);
    case FILTER_MODE.SAME_DISTANCE:
      return ({ RaceDistance }) => RaceDistance === today.RaceDistance;
    case FILTER_MODE.SAME_JOCKEY:
      return ({ JockeyID }) => JockeyID === today.JockeyID;
    case FILTER_MODE.GOOD_FIRM_FAST:
      return ({ TrackCondition }) => GOOD_OR_FASTER.includes(TrackCondition);
    case FILTER_MODE.YIELD_SOFT_SLOW:
      return ({ TrackCondition }) => YIELDING_OR_SLOWER.includes(TrackCondition);
    default:
      return undefined;
  }
}
