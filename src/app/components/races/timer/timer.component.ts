import {
  ChangeDetectorRef,
  Component,
  ElementRef,
  inject,
  Input,
  NgZone,
  type OnChanges,
  type OnDestroy,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { Constants } from '#app/util/constants';
import { Util } from '#app/util/util';
import { COUNTDOWN, minutesToGo } from './minutes-to-go';
import { LONGEST_RACE } from './running-or-over';
import { StartsInSight } from './starts-in-sight';

/** The header may lie over the top of the page. */
const HEADER = 44;
/** So much of it must show. */
const READABLE = 0.7;
const SECOND = 1000;

/** When the race starts or, shortly before, in how many minutes; then that it is running. */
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
  /** The result is in, or the race was declared void: whatever the clock says. */
  @Input() isOver = false;
  /** It is not run, or counts for nothing: when it was to start matters to nobody. */
  @Input() isVoid = false;

  /** The minutes show in place of the start. */
  isShowTimer = false;
  publishTipsCounter = 0;
  isRunning = false;
  /** Abroad, the start says whose time it is. */
  diffTimezone = '';
  readonly isMobile = inject(ResponsiveProvider).isMobile();

  private readonly changes = inject(ChangeDetectorRef);
  private readonly zone = inject(NgZone);
  // Not one timer up to the next minute: it stands still while the device sleeps, and knows no clock that is set.
  private readonly looks = this.zone.runOutsideAngular(() => setInterval(() => this.lookAtClock(), SECOND));
  private start?: Date;
  private isInSight = false;
  private readonly startsInSight = inject(StartsInSight);
  private readonly sight = new IntersectionObserver(
    (changes) => {
      this.isInSight = changes.at(-1)!.intersectionRatio >= READABLE;
      this.tellStart();
    },
    { rootMargin: `${-HEADER}px 0px 0px`, threshold: READABLE },
  );

  constructor() {
    this.sight.observe(inject<ElementRef<Element>>(ElementRef).nativeElement);
  }

  protected get isEnglish(): boolean {
    return Constants.isEnglish();
  }

  ngOnChanges(): void {
    this.diffTimezone = this.raceTime && Util.isAbroad() ? `${this.raceTime} HKT` : '';
    const { endTime } = this;
    this.start = typeof endTime === 'string' ? Util.createDateFromString(endTime) : (endTime ?? undefined);
    this.tellStart();
    this.count();
  }

  ngOnDestroy(): void {
    clearInterval(this.looks);
    this.sight.disconnect();
    this.startsInSight.set(this);
  }

  private tellStart(): void {
    this.startsInSight.set(this, this.isInSight ? this.start : undefined);
  }

  private lookAtClock(): void {
    const { isShowTimer, publishTipsCounter, isRunning } = this;
    this.count();
    const isNews =
      isShowTimer !== this.isShowTimer ||
      isRunning !== this.isRunning ||
      (isShowTimer && publishTipsCounter !== this.publishTipsCounter);
    // Seen on the next pass, which this asks for.
    if (isNews) this.zone.run(() => this.changes.markForCheck());
  }

  /** What is true now. */
  private count(): void {
    // NaN without a valid date: then nothing is true
    const left = (this.start?.getTime() ?? NaN) - Util.raceNowDate().getTime();
    const minutes = this.start ? minutesToGo(this.start) : 0;
    this.isShowTimer = !this.isOver && left > 0 && minutes <= COUNTDOWN;
    this.publishTipsCounter = minutes;
    this.isRunning = !this.isOver && left <= 0 && left > -LONGEST_RACE;
  }
}
