import { type HorseFormRecord } from '#app/model/horse-form-record';
import { type HorseHeader } from '#app/model/horse-header';
import { FILTER_MODE } from '#app/util/enums/index';

type Filter = (race: HorseFormRecord) => boolean;

/** By the number of the going; the rest is yielding or wetter. */
const GOOD_OR_FASTER: readonly number[] = [0, 1, 2, 8, 9, 10, 14];

/** Which past races compare with the one that the horse is about to run. Nothing when all of them are wanted. */
export function filterOf(
  mode: FILTER_MODE,
  today: Pick<HorseHeader, 'RaceDistance' | 'JockeyID'>,
): Filter | undefined {
  switch (mode) {
    case FILTER_MODE.IN_PLACE:
      return ({ FinishPlace }) => FinishPlace !== null && FinishPlace >= 1 && FinishPlace <= 3;
    case FILTER_MODE.SAME_DISTANCE:
      return ({ RaceDistance }) => RaceDistance === today.RaceDistance;
    case FILTER_MODE.SAME_JOCKEY:
      return ({ JockeyID }) => JockeyID === today.JockeyID;
    case FILTER_MODE.GOOD_FIRM_FAST:
      return ({ TrackCondition }) => GOOD_OR_FASTER.includes(TrackCondition);
    case FILTER_MODE.YIELD_SOFT_SLOW:
      return ({ TrackCondition }) => TrackCondition >= 0 && !GOOD_OR_FASTER.includes(TrackCondition);
    default:
      return undefined;
  }
}
