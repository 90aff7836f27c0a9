import { inject, Injectable } from '@angular/core';
import { type Trackwork } from '#app/model/trackwork';
import { BarrierTrialOpener } from '#app/providers/records/barrier-trial-opener/barrier-trial-opener';
import { RecordActions } from '#app/providers/records/record-actions/record-actions';
import { ResultsOpener } from '#app/providers/results/results-opener/results-opener';
import { raceToday } from '#app/util/helpers/clock';
import { hasStarted, wasWithdrawn } from '#app/util/helpers/placing';

/** What can be opened from a day's work: the film of a race or trial, after consent, and the page of its result. */
@Injectable({ providedIn: 'root' })
export class TrackworkActions {
  private readonly records = inject(RecordActions);
  private readonly trials = inject(BarrierTrialOpener);
  private readonly results = inject(ResultsOpener);

  /** Plays nothing when there is no film. */
  async play(work: TrackworkToWatch): Promise<boolean> {
    if (!hasFilm(work)) return false;
    const { WorkoutDate, TrackworkCumulativeTime, BatchNo, RaceCourse } = work;
    return work.WorkoutDisplayType === 'Race'
      ? this.records.playRace({ RaceDateTime: WorkoutDate, RaceNum: TrackworkCumulativeTime! })
      : this.records.playTrial({ TrialDate: WorkoutDate, BatchNo: BatchNo!, RaceCourse: RaceCourse! });
  }

  /** Opens nothing when there is no result. */
  async openResult(work: Trackwork): Promise<void> {
    if (!hasResult(work)) return;
    const { BarrierTrialID, RaceID, HorseID } = work;
    if (BarrierTrialID) await this.trials.open({ barrierTrialID: BarrierTrialID, selectedHorseId: HorseID });
    else await this.results.open({ raceID: RaceID!, horseID: HorseID });
  }
}

export type TrackworkToWatch = Pick<
  Trackwork,
  'WorkoutDate' | 'WorkoutDisplayType' | 'TrackworkCumulativeTime' | 'RaceCourse'
> &
  Partial<Pick<Trackwork, 'BatchNo' | 'Censored' | 'FinishPlace' | 'Scratched'>>;

export const hasResult = ({ BarrierTrialID, RaceID, FinishPlace, Censored }: Trackwork): boolean =>
  !!BarrierTrialID || (!!RaceID && (FinishPlace !== null || !!Censored));

/** Withdrawn from the race or trial: the horse did nothing, and is not in the film. */
export const stayedOut = (run: Pick<TrackworkToWatch, 'Scratched' | 'FinishPlace'>): boolean =>
  run.Scratched === 1 || wasWithdrawn(run.FinishPlace);

/** Films come with the result, but none of a void race. Their addresses name the race or the batch by its number. */
export function hasFilm(work: TrackworkToWatch): boolean {
  const isOver = work.WorkoutDate.slice(0, 10) < raceToday() || hasStarted(work.FinishPlace);
  if (work.Censored || !isOver || stayedOut(work)) return false;
  const { WorkoutDisplayType: kind, TrackworkCumulativeTime: race, BatchNo, RaceCourse } = work;
  return (kind === 'Race' && !!race) || (kind === 'BarrierTrial' && !!BatchNo && RaceCourse !== null);
}
