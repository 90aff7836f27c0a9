import { Component, inject, Input, type OnChanges, type OnDestroy } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ResponsiveProvider } from '../../providers/responsive/responsive';
import { Constants } from '../../util/constants';
import { Util } from '../../util/util';

const MINUTE = 60_000;
/** The last hour is counted in minutes. */
const COUNTDOWN = 60;
const LONGEST_TIMER = 60 * MINUTE;
const HONG_KONG_OFFSET = -480;

/** When the race starts or, shortly before, in how many minutes. */
@Component({
  selector: 'timer',
  imports: [TranslatePipe],
  templateUrl: './timer.component.html',
  styleUrl: './timer.component.scss',
})
export class TimerComponent implements OnChanges, OnDestroy {
  /** The start, in the stored form or as a date made from it. */
  @Input() endTime?: string | Date | null;
  /** The start as shown, "13:05". */
  @Input() raceTime = '';
  @Input() isOddsPage = false;

  /** The minutes show in place of the start. */
  isShowTimer = false;
  publishTipsCounter = 0;
  /** Abroad, the start says whose time it is. */
  diffTimezone = '';
  readonly isMobile = inject(ResponsiveProvider).isMobile();

  private next?: ReturnType<typeof setTimeout>;

  protected get isEnglish(): boolean {
    return Constants.isEnglish();
  }

  ngOnChanges(): void {
    const isAbroad = new Date().getTimezoneOffset() !== HONG_KONG_OFFSET;
    this.diffTimezone = this.raceTime && isAbroad ? `${this.raceTime} HKT` : '';
    this.count();
  }

  ngOnDestroy(): void {
    clearTimeout(this.next);
  }

  /** Shows what is true now and comes back when that changes. */
  private count(): void {
    clearTimeout(this.next);
    this.isShowTimer = false;
    if (!this.endTime) return;
    const start = typeof this.endTime === 'string' ? Util.createDateFromString(this.endTime) : this.endTime;
    const left = start.getTime() - Util.raceNowDate().getTime();
    const minutes = Math.ceil(left / MINUTE);
    // also without a valid date
    if (!(left > 0)) return;
    this.isShowTimer = minutes <= COUNTDOWN;
    this.publishTipsCounter = minutes;
    const untilChange = left - Math.min(minutes - 1, COUNTDOWN) * MINUTE;
    this.next = setTimeout(() => this.count(), Math.min(Math.max(untilChange, 1000), LONGEST_TIMER));
  }
}
