import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, EventEmitter, Input, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type TrackworkCalendarDay } from '#app/model/trackwork-calendar-day';
import { type Trackwork } from '#app/model/trackwork';
import { type TrackworkToWatch } from '#app/providers/records/trackwork-actions/trackwork-actions';
import { type CalendarWeek, type WorkLine } from './calendar-weeks';

/** A week of the calendar, one day beside the other. What is out of sight is laid out when it comes near. */
@Component({
  selector: 'trackwork-week',
  imports: [NgTemplateOutlet, TranslatePipe],
  templateUrl: './trackwork-week.component.html',
  styleUrl: './trackwork-week.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TrackworkWeekComponent {
  @Input({ required: true }) week!: CalendarWeek;
  @Input() isPhone = false;
  /** Taps on the film of a race or trial, on the race or trial itself, and on a day that has more to it than shows. */
  @Output() readonly film = new EventEmitter<TrackworkToWatch>();
  @Output() readonly result = new EventEmitter<Trackwork>();
  @Output() readonly opened = new EventEmitter<TrackworkCalendarDay>();

  /** Metres on a phone; a tablet says hundreds of them, as people do. */
  protected distanceOf({ distance }: WorkLine): string {
    return this.isPhone || !distance ? distance : String(Number(distance) / 100);
  }

  /** Translation key of why the horse didn't race. A tablet speaks of a void race only if the horse was out of it. */
  protected stampOf({ isVoidedRace, isScratched }: TrackworkCalendarDay): string {
    if (this.isPhone && isVoidedRace) return 'voidShort';
    if (!isScratched) return '';
    return isVoidedRace ? 'void_race' : 'calendarScratched';
  }
}
