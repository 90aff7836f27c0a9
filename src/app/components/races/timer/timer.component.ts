import { Component, ElementRef, inject, Input, type OnChanges, type OnDestroy } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { Constants } from '#app/util/constants';
import { Util } from '#app/util/util';
import { COUNTDOWN, MINUTE, minutesToGo } from './minutes-to-go';
import { StartsInSight } from './starts-in-sight';

/** On phones the header lies over the top of the page. */
const PHONE_HEADER = 88;
/** So much of it must show. */
const READABLE = 0.7;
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
  private start?: Date;
  private isInSight = false;
  private readonly startsInSight = inject(StartsInSight);
  private readonly sight = new IntersectionObserver(
    (changes) => {
      this.isInSight = changes.at(-1)!.intersectionRatio >= READABLE;
      this.tellStart();
    },
    { rootMargin: `${this.isMobile ? -PHONE_HEADER : 0}px 0px 0px`, threshold: READABLE },
  );

  constructor() {
    this.sight.observe(inject<ElementRef<Element>>(ElementRef).nativeElement);
  }

  protected get isEnglish(): boolean {
    return Constants.isEnglish();
  }

  ngOnChanges(): void {
    const isAbroad = new Date().getTimezoneOffset() !== HONG_KONG_OFFSET;
    this.diffTimezone = this.raceTime && isAbroad ? `${this.raceTime} HKT` : '';
    const { endTime } = this;
    this.start = typeof endTime === 'string' ? Util.createDateFromString(endTime) : (endTime ?? undefined);
    this.tellStart();
    this.count();
  }

  ngOnDestroy(): void {
    clearTimeout(this.next);
    this.sight.disconnect();
    this.startsInSight.set(this);
  }

  private tellStart(): void {
    this.startsInSight.set(this, this.isInSight ? this.start : undefined);
  }

  /** Shows what is true now and comes back when that changes. */
  private count(): void {
    clearTimeout(this.next);
    this.isShowTimer = false;
    const { start } = this;
    // also without a valid date
    if (!start || !(start > Util.raceNowDate())) return;
    const minutes = minutesToGo(start);
    this.isShowTimer = minutes <= COUNTDOWN;
    this.publishTipsCounter = minutes;
    const left = start.getTime() - Util.raceNowDate().getTime();
    const untilChange = left - Math.min(minutes - 1, COUNTDOWN) * MINUTE;
    this.next = setTimeout(() => this.count(), Math.min(Math.max(untilChange, 1000), LONGEST_TIMER));
  }
}
