/*
 * Joins one horse's `TrackworkHistory` to the page it scrolls in. A new `horse` starts a read
 * through `calendar.show`, while a change of kinds or gear is first stored in `TrackworkView` and
 * then drawn from what has already been read. Database updates and a change of language read the
 * same weeks again. Apart from that, a scroll listener compares the rows with the head to keep
 * `topRowYear` in step with the first week in sight.
 */
import {
  type AfterViewInit,
  Component,
  ElementRef,
  inject,
  Input,
  NgZone,
  type OnChanges,
  type OnDestroy,
  ViewChild,
} from '@angular/core';
import { IonContent } from '#app/platform/kit';
import { TranslatePipe } from '@ngx-translate/core';
import { LoadingMoreComponent } from '#app/components/controls/loading-more/loading-more.component';
import { NotReadComponent } from '#app/components/controls/not-read/not-read.component';
import { WayUpComponent } from '#app/components/controls/back-to-top/back-to-top.component';
import { NearEndDirective } from '#app/directives/near-end.directive';
import { type HorseHeader } from '#app/model/horse-header';
import { type TrackworkCalendarDay } from '#app/model/trackwork-calendar-day';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { NavModalController } from '#app/providers/navigation/nav-modal/nav-modal';
import { whileShown } from '#app/providers/navigation/while-shown/while-shown';
import { type ShownKinds, TrackworkView } from '#app/providers/records/trackwork-view/trackwork-view';
import { TrackworkActions } from '#app/providers/records/trackwork-actions/trackwork-actions';
import { type GearFilterType } from '#app/util/enums/index';
import { TrackworkDetailPage } from '../trackwork-detail/trackwork-detail.page';
import { HorseGearFilterPage } from './gear-filter.component';
import { calendarStart } from './calendar-days';
import { TrackworkHistory } from './trackwork-history';
import { OlderTrackworkComponent } from './older-trackwork.component';
import { TrackworkWeekComponent } from './trackwork-week.component';

const KINDS: readonly { kind: keyof ShownKinds; label: string }[] = [
  { kind: 'isGallop', label: 'Gallop' },
  { kind: 'isTrotting', label: 'Trotting' },
  { kind: 'isSwimming', label: 'Swim' },
];
/**
 * Monday comes first, giving "MondayShort" to "SundayShort". The order has to match that of the
 * days within a week.
 */
const WEEKDAYS = ['Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday', 'Sunday'].map(
  (day) => `${day}Short`,
);

/** A horse's work, week by week into the past. It lies in the page's own content and scrolls with it. */
@Component({
  selector: 'trackwork-calendar',
  imports: [
    NotReadComponent,
    HorseGearFilterPage,
    LoadingMoreComponent,
    NearEndDirective,
    OlderTrackworkComponent,
    TrackworkWeekComponent,
    TranslatePipe,
    WayUpComponent,
  ],
  providers: [TrackworkHistory],
  templateUrl: './trackwork-calendar.component.html',
  styleUrl: './trackwork-calendar.component.scss',
})
export class TrackworkCalendarComponent implements OnChanges, AfterViewInit, OnDestroy {
  @Input({ required: true }) horse!: HorseHeader;

  protected readonly calendar = inject(TrackworkHistory);
  protected readonly view = inject(TrackworkView);
  /**
   * Outside an `IonContent` this is undefined; then no scroll listener is added and `topRowYear`
   * keeps its first value.
   */
  private readonly content = inject(IonContent, { optional: true }) ?? undefined;
  protected readonly actions = inject(TrackworkActions);
  protected readonly responsive = inject(ResponsiveProvider);
  private readonly modals = inject(NavModalController);
  private readonly zone = inject(NgZone);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /**
   * Static, so it is resolved before the first change detection; the element must therefore not
   * stand inside a conditional block of the template.
   */
  @ViewChild('head', { static: true }) private readonly head!: ElementRef<HTMLElement>;

  protected readonly KINDS = KINDS;
  protected readonly WEEKDAYS = WEEKDAYS;
  /** Of the first week in sight. */
  protected topRowYear = calendarStart().startDate.getFullYear();
  private scroller?: HTMLElement;

  constructor() {
    const shown = whileShown();
    // `reload` keeps the horse and reads at least as many weeks as now show, so a reader far down
    // the list doesn't lose their place.
    for (const topic of ['db:updated', 'userSettings:changeLanguage'] as const)
      shown.on(topic, () => this.calendar.reload());
  }

  ngOnChanges(): void {
    // A horse with another `HorseID` empties the calendar at once; a new object with the same ID
    // leaves the weeks standing until the fresh ones have been read.
    void this.calendar.show(this.horse);
  }

  async ngAfterViewInit(): Promise<void> {
    this.scroller = await this.content?.getScrollElement();
    // Scroll events come in quick succession, and inside the zone each of them would set off
    // change detection. `follow` goes back into the zone by itself when the year changes.
    this.zone.runOutsideAngular(() =>
      this.scroller?.addEventListener('scroll', this.follow, { passive: true }),
    );
  }

  ngOnDestroy(): void {
    // Removal works only with the very function that was added, which is why `follow` is an arrow
    // function kept in a field and not a method.
    this.scroller?.removeEventListener('scroll', this.follow);
  }

  protected toggle(kind: keyof ShownKinds): void {
    this.view.toggle(kind);
    // `draw` takes the kinds from the view, so the toggle must come first. It reads nothing from
    // the database and keeps the number of weeks.
    this.calendar.draw();
  }

  protected chooseGear(filter: GearFilterType): void {
    this.view.gearFilter = filter;
    this.calendar.draw();
  }

  protected async openDay(calendarDay: TrackworkCalendarDay): Promise<void> {
    // `TrackworkDetailPage` looks the day up under the name `calendarDay`, so the key must be the
    // same in both places.
    const params = { calendarDay, horseID: this.horse.HorseID };
    const options = { cssClass: 'calendarDayModal', backdropDismiss: false };
    await (await this.modals.create(TrackworkDetailPage, params, options)).present();
  }

  /** Outside Angular's zone: only what changes the head is told. */
  private readonly follow = (): void => {
    const edge = this.head.nativeElement.getBoundingClientRect().bottom;
    const rows = [...this.host.querySelectorAll('trackwork-week')];
    // The first row that still reaches below the head: with the head ending at 120 and rows ending
    // at 90, 210 and 330, it is row 1. Rows and `calendar.weeks` must be in the same order for
    // this index to fit both.
    const top = rows.findIndex((row) => row.getBoundingClientRect().bottom > edge);
    // With no row below the head the index is -1, which finds no week, and the former year stays.
    const year = this.calendar.weeks[top]?.year ?? this.topRowYear;
    if (year !== this.topRowYear) this.zone.run(() => (this.topRowYear = year));
  };
}
