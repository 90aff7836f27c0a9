import { type BarrierTrialRecord } from '#app/model/barrier-trial';
import { Constants } from '#app/util/constants';
import { RaceCourse } from '#app/util/enums/course';
import { BarrierTrialResultType } from '#app/util/enums/race';
import { drawOf, goingOf, mainGear, MISSING } from '../past-race-row/past-race';

/** What a row says of a trial beyond the texts of the record itself. */
export interface TrialLine {
  trial: BarrierTrialRecord;
  place: string;
  /** Shared the place with another horse. */
  isDeadHeat: boolean;
  /** Translation keys; what came of the trial may be missing. */
  going: string;
  /** At Conghua alone: elsewhere, the name of the course tells it. */
  track: string;
  outcome: string;
  hasPassed: boolean;
  draw: string;
  gear: string;
}

export function describeTrial(trial: BarrierTrialRecord, hasAllGear = false): TrialLine {
  const { ResultType, Scratched, FinishPlace, horseGearList } = trial;
  const own = trial.DisplayTopThreeHorses.indexOf(Constants.CHAR_TRIANGLE);
  return {
    trial,
    place: FinishPlace ? String(FinishPlace) : MISSING,
    isDeadHeat: !!trial.displayDeadHeat[own],
    going: goingOf(trial.TrackCondition),
    track: trial.RaceCourse === RaceCourse.RaceCourse_CongHua ? trial.TrackType : '',
    outcome: Scratched || ResultType === null ? '' : (BarrierTrialResultType[ResultType] ?? ''),
    hasPassed: ResultType === BarrierTrialResultType.BarrierTrialResult_Passed,
    draw: drawOf(trial.Draw),
    gear: (hasAllGear ? horseGearList : mainGear(horseGearList)).join(' ') || MISSING,
  };
}
