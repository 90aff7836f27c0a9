import {
  Component,
  ElementRef,
  inject,
  NgZone,
  type OnChanges,
  type OnInit,
  type SimpleChanges,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { interval } from 'rxjs';
import { AutoNavigationProvider } from '#app/providers/navigation/auto-navigation/auto-navigation';
import { HorseRaceDataProvider } from '#app/providers/races/active-race/active-race';
import { NotificationsProvider } from '#app/providers/notices/announcements/announcements';
import { NavModalController } from '#app/providers/navigation/nav-modal/nav-modal';
import { OpenModal } from '#app/providers/navigation/nav-modal/open-modal';
import { RaceCardManagerProvider } from '#app/providers/races/race-card-manager/race-card-manager';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { CoveredPages } from '#app/providers/navigation/while-shown/covered-pages';
import { whileShown } from '#app/providers/navigation/while-shown/while-shown';
import { Constants } from '#app/util/constants';
import { type AutomationPages, HeaderButtonTab, ScreenBreakpoint } from '#app/util/enums/index';
import { CloseNavModalButtonComponent } from '#app/components/controls/close-nav-modal-button/close-nav-modal-button.component';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { LiveStreamingComponent } from '#app/components/frame/live-radio-button/live-radio-button.component';
import { AutoSteps } from './auto-steps';
import { HeaderHost, OwnHeader, MAIN_HEADER_DISPLAY_MODE } from './header-host';
import { HeaderListComponent } from './header-list.component';
import { HeaderPopovers } from './header-popovers';
import { JockeysAndTrainersBarComponent } from './jockeys-and-trainers-bar.component';
import { JockeyTrainerSwitches } from './steps-of-jockeys-and-trainers';
import { ShownMeeting } from './shown-meeting';
import { CourseAndGoingComponent } from './course-and-going.component';
import { ChangeOfRace } from './change-of-race';
import { RaceStripComponent } from './race-strip.component';
import { SectionButtonsComponent } from './section-buttons.component';
import { SectionNavigation } from './section-navigation';

/** How often the clock is looked at for a race that has started and for the minutes to the next. */
const CLOCK_EVERY = 1000;
const LEAST_FOR_BUTTONS = 360;
/** Widths in the narrow header's first line: a button, and the place in the longest language. */
const [TOUCH, PLACE] = [44, 90];
/** The menu, the radio, and all pages in one list. */
const OTHER_BUTTONS = 3;

/**
 * The head of every race-day page: which race this is and when it starts, all the others, and the ways to the other
 * pages. `HeaderHost` is its contract with the page, and `RaceDayPage` keeps the page's side of it.
 */
@Component({
  selector: 'main-header',
  imports: [
    CloseNavModalButtonComponent,
    HeaderListComponent,
    IconComponent,
    JockeysAndTrainersBarComponent,
    LiveStreamingComponent,
    CourseAndGoingComponent,
    RaceStripComponent,
    SectionButtonsComponent,
    TranslatePipe,
  ],
  providers: [
    AutoSteps,
    HeaderPopovers,
    JockeyTrainerSwitches,
    OwnHeader,
    ShownMeeting,
    ChangeOfRace,
    SectionNavigation,
  ],
  templateUrl: './main-header.component.html',
  styleUrl: './main-header.component.scss',
})
export class MainHeaderComponent extends HeaderHost implements OnInit, OnChanges {
  readonly races = inject(ChangeOfRace);
  readonly meeting = inject(ShownMeeting);
  readonly sections = inject(SectionNavigation);
  protected readonly popovers = inject(HeaderPopovers);
  protected readonly notices = inject(NotificationsProvider);
  private readonly autoSteps = inject(AutoSteps);

  private readonly autoNavigation = inject(AutoNavigationProvider);
  private readonly responsive = inject(ResponsiveProvider);
  private readonly shown = whileShown();
  private readonly zone = inject(NgZone);
  private readonly raceData = inject(HorseRaceDataProvider);
  protected readonly state = inject(RaceCardManagerProvider);
  private readonly modals = inject(NavModalController);
  /** The one that the page stands in. Its header leads to no other section: they would open behind it. */
  private readonly dialog = inject(OpenModal, { optional: true });
  readonly isInDialog = !!this.dialog;
  protected readonly Constants = Constants;
  protected readonly HeaderButtonTab = HeaderButtonTab;

  currentScreenWidth = this.responsive.currentScreenWidth.value;
  /** A phone on its side has one line for all of it. */
  protected isFlat = this.responsive.isFlat();

  constructor() {
    super();
    const { shown, meeting, races, sections, autoSteps } = this;
    shown.live('db:updating', () => this.updateDbFunc());
    shown.on('db:updated', () => meeting.reload());
    shown.on('userSettings:changeLanguage', () => meeting.setRaceDateRaceCourse());
    // Chosen in a dialog, it is not meant for the page below.
    const isOnTop = () => this.modals.top === this.dialog;
    shown.live('raceDropdown:changeRace', (race) => isOnTop() && races.changeRace(null, race.RaceID));
    if (!this.isInDialog) {
      shown.live('dropdownmenu:setActivePage', (tab) => sections.setActiveBtn(tab));
      shown.live('autoNavigation', (switched) => autoSteps.autoNavigationHandler(switched));
      shown.live('autoNavigation:begin', () => autoSteps.begin());
      shown.live('autoNavigation:step', () => autoSteps.step());
    }
    shown.follow(this.responsive.currentScreenWidth, (width) => this.fit(width));
    this.followClock();
    inject(CoveredPages)
      .shows(inject<ElementRef<Element>>(ElementRef).nativeElement)
      .pipe(takeUntilDestroyed())
      .subscribe(() => {
        meeting.lookAtClock();
        sections.shouldGoBack();
      });
  }

  ngOnInit(): void {
    this.sections.shouldGoBack();
  }

  ngOnChanges({ raceDate, isEntryCard }: SimpleChanges): void {
    if (raceDate || isEntryCard) void this.meeting.open();
  }

  // what hosts call

  /** Begins the unattended run. Its pages, tabs and period are in the store. */
  start(_page: AutomationPages, _isStart: boolean, _horses: readonly unknown[], isSamePage: boolean): void {
    this.autoNavigation.start(isSamePage);
  }

  stop(): void {
    this.autoNavigation.stop();
  }

  /** Fetches the race cards anew. What is on screen stays when that fails. */
  async initUIForViewWillEnter(): Promise<void> {
    await this.raceData.getRaceCards().catch((error) => console.error('getRaceCards error: ', error));
  }

  // what the layouts show

  get isMobile(): boolean {
    return this.responsive.isMobile();
  }

  get isEnglish(): boolean {
    return Constants.isEnglish();
  }

  get isShowResponsiveVersion(): boolean {
    return this.currentScreenWidth < ScreenBreakpoint.Screen956 && !this.isFlat;
  }

  /** On the entry cards there is nothing yet to lead to. */
  protected get hasSections(): boolean {
    return !this.isEntryCard && !this.isInDialog;
  }

  /** Whether the narrow header's first line can hold more than the buttons. */
  protected get isRoomy(): boolean {
    const buttons = this.hasSections ? this.sections.narrow.length : 0;
    return this.currentScreenWidth - (buttons + OTHER_BUTTONS) * TOUCH >= PLACE;
  }

  /** On the narrowest phones that many buttons could not be hit: a list names the pages. */
  protected get hasSectionList(): boolean {
    return this.currentScreenWidth < LEAST_FOR_BUTTONS && this.sections.narrow.length > 3;
  }

  /** All pages in one menu, for those without a button and for what only a button does. */
  protected get hasMainMenu(): boolean {
    const { all, narrow } = this.sections;
    if (this.isFlat) return this.hasSections && all.length > 1;
    return (
      this.isShowResponsiveVersion && this.hasSections && (narrow.length < all.length || this.hasSectionList)
    );
  }

  /** The race cards name course and going themselves: no line of a phone is spent on them, but on another day. */
  protected get hasPlace(): boolean {
    return this.isRoomy || !this.fromRaceCards || this.meeting.isOnOtherDay;
  }

  /** The entry cards list their races themselves, with more about each. */
  protected get hasRacesBelow(): boolean {
    return this.isEntryCard && this.displayMode === MAIN_HEADER_DISPLAY_MODE.READONLY;
  }

  protected get isStripShown(): boolean {
    if (this.hasRacesBelow) return false;
    if (!this.isShowResponsiveVersion) return !this.sections.isJockeyTrainer();
    const isTipstersList = this.sections.isActiveBtn(HeaderButtonTab.Tipster) && this.tipItemTab > 0;
    return !this.sections.isActiveBtn(HeaderButtonTab.JockeyTrainer) && !isTipstersList;
  }

  protected get isJockeyTrainerStripShown(): boolean {
    const hasSwitches =
      !this.isShowResponsiveVersion || this.displayMode === MAIN_HEADER_DISPLAY_MODE.READONLY;
    return hasSwitches && this.sections.isJockeyTrainer();
  }

  private updateDbFunc(): Promise<void> | void {
    const isAboutHorses = ['in-race-horse-details', 'horse-article'].includes(this.activeName);
    if (isAboutHorses) return this.initUIForViewWillEnter();
  }

  private fit(width: number): void {
    this.currentScreenWidth = width;
    this.isFlat = this.responsive.isFlat();
    this.meeting.setRaceDateRaceCourse();
  }

  /** Outside the zone: the screens are only looked through when there is news. */
  private followClock(): void {
    const look = () => {
      if (this.shown.isOnScreen && this.meeting.lookAtClock()) this.zone.run(() => {});
    };
    this.zone.runOutsideAngular(() => interval(CLOCK_EVERY).pipe(takeUntilDestroyed()).subscribe(look));
  }
}
