import { ChangeDetectionStrategy, Component, inject, Input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type Trackwork } from '#app/model/trackwork';
import {
  hasFilm,
  hasResult,
  TrackworkActions,
} from '#app/providers/records/trackwork-actions/trackwork-actions';
import { RaceCourse } from '#app/util/enums/course';
import { TrackConditionWithoutTrack } from '#app/util/enums/going';
import { WorkoutTrack } from '#app/util/enums/trackwork';
import { Util } from '#app/util/util';
import { sectionsOf } from '../trackwork-detail/section-times';

/** One thing that a horse did on a day, in full, with the ways on to its film and its result. */
@Component({
  selector: 'trackwork-entry',
  imports: [TranslatePipe],
  templateUrl: './trackwork-entry.component.html',
  styleUrl: './trackwork-entry.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class]': 'work.WorkoutDisplayType', 'data-fits-row': '' },
})
export class TrackworkEntryComponent {
  @Input({ required: true }) work!: Trackwork;
  /** Who rides the horse next: work that this jockey rode says so. */
  @Input() jockeyName = '';

  protected readonly actions = inject(TrackworkActions);
  protected readonly sectionsOf = sectionsOf;

  protected get isRun(): boolean {
    return this.work.WorkoutDisplayType === 'Race' || this.work.WorkoutDisplayType === 'BarrierTrial';
  }

  /** What the rider is to the horse, as a translation key; empty for anybody else. */
  protected get role(): string {
    const { StableRider, JockeyName } = this.work;
    if (StableRider === 'trainer') return 'calendarPopOverCurrentTrainer';
    if (StableRider === 'assistant') return 'calendarPopOverCurrentAssistantTrainer';
    return JockeyName && JockeyName === this.jockeyName ? 'calendarPopOverCurrentJockey' : '';
  }

  /** Where a run was, as a translation key. */
  protected get course(): string | undefined {
    return RaceCourse[this.work.RaceCourse ?? -1];
  }

  /** Where a run ended; 0 without a place, for which there may be a reason. */
  protected get place(): number {
    return (this.isRun && Util.placeOf(this.work.FinishPlace)) || 0;
  }

  /** Translation key. */
  protected get outcome(): string {
    return this.isRun ? Util.getScratchedReason(this.work.FinishPlace) : '';
  }

  /** Turf and all-weather, which have colours of their own. */
  protected get surface(): string {
    const { WorkoutTrackID } = this.work;
    if (WorkoutTrackID === WorkoutTrack.Turf) return 'turf';
    return WorkoutTrackID === WorkoutTrack.AWT ? 'all-weather' : '';
  }

  protected get going(): string | undefined {
    return TrackConditionWithoutTrack[this.work.TrialTrackCondition ?? -1];
  }

  protected get metres(): number | null {
    const { WorkoutDisplayType, TrialDistance, TrackworkSectionTime1 } = this.work;
    const metres = WorkoutDisplayType === 'Race' ? TrackworkSectionTime1 : TrialDistance;
    return metres != null && metres >= 0 ? metres : null;
  }

  protected get hasFilm(): boolean {
    return hasFilm(this.work);
  }

  protected get hasResult(): boolean {
    return hasResult(this.work);
  }
}
