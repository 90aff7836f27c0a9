/*
 * Turns one calendar day into the texts and the list of works for its popover. At each change of
 * an input, ngOnChanges works out the weekday, the date, the distance from now and the works
 * afresh from `day`, so that these fields belong to the same day.
 */
import { ChangeDetectionStrategy, Component, Input, type OnChanges } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type HorseFormCalendarDay } from '#app/model/horse-form-calendar';
import { type Trackwork } from '#app/model/trackwork';
import { WorkoutTypeOrder } from '#app/util/enums/trackwork';
import { raceNowDate } from '#app/util/helpers/clock';
import { sinceDay, WEEKDAYS } from '#app/util/helpers/dates';
import { getUniqueTrackworks } from '#app/util/helpers/trackwork-days';
import { Util } from '#app/util/util';
import { TrackworkEntryComponent } from '../trackwork-entry/trackwork-entry.component';

/** What happened on a day: goes into an `app-anchored-overlay`. */
@Component({
  selector: 'horse-form-calendar-popover',
  imports: [TranslatePipe, TrackworkEntryComponent],
  templateUrl: './trackwork-day-popover.component.html',
  styleUrl: './trackwork-day-popover.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HorseFormCalendarPopoverComponent implements OnChanges {
  @Input({ required: true }) day!: HorseFormCalendarDay;
  /** Who rides the horse next. */
  @Input() jockeyName = '';

  protected weekday = '';
  protected date = '';
  /**
   * Holds a value of the right shape until the first ngOnChanges replaces it.
   */
  protected since = sinceDay(0);
  /** The lightest first. */
  protected works: Trackwork[] = [];

  ngOnChanges(): void {
    const { dateValue, trackworkCollections } = this.day;
    const date = Util.createDateFromString(dateValue);
    this.weekday = WEEKDAYS[date.getDay()]!;
    this.date = Util.convertDate2DDMMYY(dateValue);
    this.since = sinceDay(Util.getDaysBetween(raceNowDate(), date));
    this.works = getUniqueTrackworks(trackworkCollections).sort((a, b) => weight(a) - weight(b));
  }
}

/**
 * The kind serves as a key of the enum; the number found there is the weight, and the smaller one
 * sorts first.
 */
const weight = ({ WorkoutDisplayType: kind }: Trackwork) =>
  Number((WorkoutTypeOrder as Record<string, unknown>)[kind]);
