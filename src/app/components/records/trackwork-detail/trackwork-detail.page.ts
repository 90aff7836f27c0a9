import { Component, inject } from '@angular/core';
import { IonContent, IonHeader, IonTitle, IonToolbar } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { CloseNavModalButtonComponent } from '#app/components/controls/close-nav-modal-button/close-nav-modal-button.component';
import { type TrackworkCalendarDay } from '#app/model/trackwork-calendar-day';
import { type Workout } from '#app/model/workout';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/page-navigation';
import { hasFilm, WorkoutActions } from '#app/providers/records/workout-actions/workout-actions';
import { TrackConditionWithoutTrack } from '#app/util/enums/going';
import { WorkoutTrack } from '#app/util/enums/trackwork';
import { Util } from '#app/util/util';
import { sectionsOf } from './section-times';

/** All that a horse did on one day, as a dialog. "calendarDay" is the day, "horseID" the horse. */
@Component({
  selector: 'page-trackwork-detail',
  imports: [CloseNavModalButtonComponent, IonContent, IonHeader, IonTitle, IonToolbar, TranslatePipe],
  templateUrl: './trackwork-detail.page.html',
  styleUrl: './trackwork-detail.page.scss',
})
export class TrackworkDetailPage {
  private readonly navParams = inject(CustomNavParamService);
  protected readonly actions = inject(WorkoutActions);

  protected readonly day: TrackworkCalendarDay;
  protected readonly horseId: number;
  protected readonly date: string;
  protected readonly weekday: string;

  constructor() {
    this.navParams.init();
    this.day = this.navParams.get<TrackworkCalendarDay>('calendarDay')!;
    this.horseId = this.navParams.get<number>('horseID')!;
    this.date = Util.convertDate2DDMMYY(Util.formatDateAsYYYYMMDD(this.day.date));
    this.weekday = WEEKDAYS[this.day.date.getDay()]!;
  }

  protected readonly hasFilm = hasFilm;
  protected readonly sectionsOf = sectionsOf;

  /** Turf and all-weather, which have colours of their own. */
  protected surfaceOf({ WorkoutTrackID }: Workout): string {
    if (WorkoutTrackID === WorkoutTrack.Turf) return 'turf';
    return WorkoutTrackID === WorkoutTrack.AWT ? 'all-weather' : '';
  }

  protected goingOf({ TrialTrackCondition }: Workout): string {
    return TrackConditionWithoutTrack[TrialTrackCondition ?? -1] ?? '';
  }

  protected metresOf({ WorkoutDisplayType, TrialDistance, TrackworkSectionTime1 }: Workout): number | null {
    const metres = WorkoutDisplayType === 'Race' ? TrackworkSectionTime1 : TrialDistance;
    return metres !== null && metres >= 0 ? metres : null;
  }
}

const WEEKDAYS = ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday'];
