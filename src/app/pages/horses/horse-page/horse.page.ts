/*
 * Joins the parts of the horse page: which race, which runner and which section are in view.
 * Entering the page or picking a race leads to openRace(), which passes the runner remembered for
 * that race to showHorse(); that has HorseInView read the record. When the strip has its runners
 * it reports back through followRunners(), which settles on a horse and reads the others ahead.
 * The section is chosen apart from the horse and fitted to what each horse offers, so it survives
 * a change of runner.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, inject, ViewChild } from '@angular/core';
import { IonContent, IonFooter, IonHeader, type ViewWillEnter } from '#app/platform/kit';
import { NotReadComponent } from '#app/components/controls/not-read/not-read.component';
import { RaceDayPage } from '#app/baseClasses/race-day.page';
import { WayUpComponent } from '#app/components/controls/back-to-top/back-to-top.component';
import { MainHeaderComponent } from '#app/components/frame/main-header/main-header.component';
import { HorseFormRecordsComponent } from '#app/components/records/form-records-list/form-records-list.component';
import { TrackworkCalendarComponent } from '#app/components/records/trackwork-calendar/trackwork-calendar.component';
import { HorseInjuryRecordsComponent } from '#app/components/horses/injury-records/injury-records.component';
import { PedigreeComponent } from '#app/components/horses/pedigree/pedigree.component';
import { HorseStatComponent } from '#app/components/horses/record-by-season/record-by-season.component';
import { OverseasRecordComponent } from '#app/components/records/races-abroad/races-abroad.component';
import { InRaceHorseDetailHeaderEngComponent } from '#app/components/horses/horse-head/horse-head-english.component';
import { InRaceHorseDetailMenuInfoHeaderComponent } from '#app/components/horses/horse-head/horse-head-chinese.component';
import { RaceStepsComponent } from '#app/components/races/previous-and-next/previous-and-next.component';
import { LatestSharpMovesButtonComponent } from '#app/components/odds/latest-sharp-moves/latest-sharp-moves-button.component';
import { OddsHistoryPopoverComponent } from '#app/components/odds/latest-sharp-moves/latest-sharp-moves.component';
import { TipsCountComponent } from '#app/components/tips/tips-on-runner/tips-count.component';
import { SpeedMapButtonComponent } from '#app/components/tips/speed-map/speed-map-button.component';
import { ProAnalysisPopoverComponent } from '#app/components/tips/race-analysis/race-analysis-popover.component';
import { WeightsButtonComponent } from '#app/components/tips/pros-and-cons-weight/weights-button.component';
import { InRaceHorsesTabsComponent } from '#app/components/runners/strip-of-runners/strip-of-runners.component';
import { type StripRunner } from '#app/components/runners/strip-of-runners/strip-runners';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { SteadyHeightDirective } from '#app/directives/steady-height.directive';
import { type ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { type HorsePageParams } from '#app/providers/horses/horse-opener/horse-opener';
import { FormRecordsView } from '#app/providers/records/form-records-view/form-records-view';
import { TickedTabs } from '#app/providers/navigation/auto-navigation/ticked-tabs';
import { ReadAhead } from '#app/providers/data/read-ahead/read-ahead';
import { AnalyticsProvider } from '#app/providers/navigation/analytics/analytics';
import { openedWith } from '#app/providers/navigation/page-stack/go-to-page';
import { announceMoves } from '#app/providers/odds/move-alerts/move-alerts';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { UsageTrail } from '#app/providers/navigation/usage-trail/usage-trail';
import { ShownResults } from '#app/providers/races/shown-results/shown-results';
import { Constants } from '#app/util/constants';
import {
  AnalyticsHorseDetails,
  AutomationSettingPages,
  HeaderButtonTab,
  IN_RACE_HORSE_MENU,
  SettingHorseTab,
  StackChildrenType,
  VIEW_MODE,
} from '#app/util/enums/index';
import { InRaceHorseDetailsFinesseTabsComponent } from './pros-and-cons/totals-by-category.component';
import { RaceHorseAlertRecordsComponent } from './pros-and-cons/pros-and-cons.component';
import { HorseCache } from './horse-cache';
import { HorseInView } from './horse-in-view';
import { HomeFabComponent } from './back-to-cards.component';
import { HORSE_SECTIONS, sectionToShow } from './horse-sections';
import { FormRecordsBarComponent } from './sections/form-records-bar.component';
import { HorseDetailsCategoryTabsComponent } from './sections/section-picker.component';

/** The sections as an unattended run names them. */
const byName = (sections: readonly IN_RACE_HORSE_MENU[]) =>
  Object.fromEntries(sections.map((section) => [Object.values(SettingHorseTab)[section]!, section]));

/** All that is known of one horse, with the other runners of its race one tap away. */
@Component({
  selector: 'page-in-race-horse-details',
  imports: [
    NotReadComponent,
    FormRecordsBarComponent,
    HomeFabComponent,
    HorseDetailsCategoryTabsComponent,
    HorseFormRecordsComponent,
    TrackworkCalendarComponent,
    HorseInjuryRecordsComponent,
    PedigreeComponent,
    HorseStatComponent,
    TipsCountComponent,
    SpeedMapButtonComponent,
    SteadyHeightDirective,
    OverseasRecordComponent,
    InRaceHorseDetailHeaderEngComponent,
    InRaceHorseDetailMenuInfoHeaderComponent,
    InRaceHorseDetailsFinesseTabsComponent,
    InRaceHorsesTabsComponent,
    IonContent,
    IonFooter,
    IonHeader,
    MainHeaderComponent,
    NgTemplateOutlet,
    LatestSharpMovesButtonComponent,
    OddsHistoryPopoverComponent,
    ProAnalysisPopoverComponent,
    RaceHorseAlertRecordsComponent,
    RaceStepsComponent,
    WayUpComponent,
    WeightsButtonComponent,
  ],
  providers: [FormRecordsView, HorseCache, HorseInView, ReadAhead],
  templateUrl: './horse.page.html',
  styleUrl: './horse.page.scss',
})
export class InRaceHorseDetailsPage extends RaceDayPage implements ViewWillEnter {
  /**
   * This and the cache come from the component's own providers, so each open page has its own. The
   * view reads through the same cache that followRunners() fills.
   */
  protected readonly view = inject(HorseInView);
  private readonly cache = inject(HorseCache);
  private readonly analytics = inject(AnalyticsProvider);
  private readonly trail = inject(UsageTrail);
  private readonly storage = inject(CustomStorageProvider);
  protected readonly results = inject(ShownResults);
  protected readonly odds = inject(OddsChangeProvider);
  private readonly ticked = inject(TickedTabs);

  @ViewChild(MainHeaderComponent) protected readonly header!: MainHeaderComponent;
  @ViewChild(InRaceHorsesTabsComponent) protected readonly strip!: InRaceHorsesTabsComponent;

  protected readonly HeaderButtonTab = HeaderButtonTab;
  protected readonly IN_RACE_HORSE_MENU = IN_RACE_HORSE_MENU;
  /**
   * The fields below call it while they are set, so it must stay above them.
   */
  private readonly param = openedWith<HorsePageParams>();
  private readonly isHideFinesse = !!this.param('isHideFinesse');
  private readonly allSections = HORSE_SECTIONS.filter(
    (section) => !(this.isHideFinesse && section === IN_RACE_HORSE_MENU.FINESSE),
  );
  /**
   * For horses that never ran abroad. It is cut from the list above, so hidden finesse stays
   * hidden here too.
   */
  private readonly sectionsAtHome = this.allSections.filter(
    (section) => section !== IN_RACE_HORSE_MENU.OVERSEAS_RESULT,
  );
  /** The horse in view may lack it: see `selectedCategory`. */
  private chosenSection = sectionToShow(
    this.allSections,
    this.ticked.first(AutomationSettingPages.Horse, byName(this.allSections)) ??
      this.param('selectedCategory'),
    this.storage.get<IN_RACE_HORSE_MENU>(Constants.STORAGE_KEY_RECENT_HORSE_DETAIL_TAB),
  );

  /** The block of alerts to open at. */
  protected selectedFinesseTab = this.param('selectedFinesseTab') ?? 0;

  /**
   * No race yet. openRace() tests for a number above 0, so the first race opened is not noted as a
   * switch.
   */
  protected raceId = -1;
  /** None until the race's runners are known. */
  protected horseId?: number;
  /** The runner looked at last, by race: who returns to a race finds it. */
  private readonly lastHorseOf = new Map<number, number>();

  constructor() {
    super();
    const { shown, view } = this;
    // Going back through the horses visited shows the former runner again on this same page; steps
    // of another type are left alone.
    shown.onBack(
      ({ type, state }) => type === StackChildrenType.Horses && this.showHorse(state.payload as StripRunner),
    );
    // New odds are put on the horse already in view, without reading its record again.
    shown.on('odds:updated', () => view.followOdds());
    const topics = [
      'db:updated',
      'dataChanged:horse',
      'dataChanged:notes',
      'userSettings:changeLanguage',
    ] as const;
    // Each of these makes the cached horses stale, the ones read ahead included, so reload()
    // empties the cache before it reads.
    for (const topic of topics) shown.on(topic, () => view.reload());
    if (this.param('isPedigreePopup')) inject(FormRecordsView).begin(VIEW_MODE.DETAIL);
    // Passed as a function because the race is still -1 here; the number is worked out when it is
    // asked for.
    announceMoves(() => this.raceNum);
  }

  ionViewWillEnter(): void {
    const raceId = this.takeRace();
    // Without a race nothing changes, and what the page showed before stays.
    if (!raceId) return;
    const lastHorse = this.session.get<number>(Constants.SESSION_KEY_CURRENT_VIEW_HORSE_ID);
    // The horse the opener names comes before the one looked at last in this session.
    const horseId = this.param('horseId') ?? lastHorse;
    // Must come before openRace(), which looks up the runner in this map. With neither source the
    // map keeps what it had for the race, if anything.
    if (horseId) this.lastHorseOf.set(raceId, horseId);
    void this.goToDayOf(raceId);
    this.openRace(raceId);
  }

  /** A phone on its side has room for little else than the header. */
  override canPageAutoHide(responsive: ResponsiveProvider): boolean {
    return super.canPageAutoHide(responsive) || responsive.isFlat();
  }

  protected get isEnglish(): boolean {
    return Constants.isEnglish();
  }

  protected get sections(): readonly IN_RACE_HORSE_MENU[] {
    // Only a definite 0 drops the section. While no horse has been read the value is undefined and
    // all sections are offered.
    return this.view.horse?.HasRunAbroad === 0 ? this.sectionsAtHome : this.allSections;
  }

  /** Between two horses that ran abroad, one that never did shows what the user looks at otherwise. */
  protected get selectedCategory(): IN_RACE_HORSE_MENU | undefined {
    // Read afresh each time and used only if the chosen section is not offered. With races abroad
    // chosen and statistics stored, a horse that never left home shows its statistics; the next
    // one that did shows its races abroad again, since chosenSection was not touched.
    const usual = this.storage.get<IN_RACE_HORSE_MENU>(Constants.STORAGE_KEY_RECENT_HORSE_DETAIL_TAB);
    return sectionToShow(this.sections, this.chosenSection, usual);
  }

  /** As the odds engine numbers the race; 0 for one of another day, of which it has nothing. */
  protected get raceNum(): number {
    return this.odds.getRaceNumFromID(this.raceId);
  }

  protected openRace(raceId: number): void {
    // Compares with the former race, so it must run before raceId is overwritten.
    if (this.raceId > 0 && this.raceId !== raceId) this.noteChangeTo(raceId);
    this.raceId = raceId;
    this.resetHeader();
    // Needs the new raceId in place, as showHorse() reads it from the page. A race not visited yet
    // gives undefined here.
    this.showHorse({ HorseID: this.lastHorseOf.get(raceId) });
  }

  private noteChangeTo(raceId: number): void {
    const race = this.header.races.all.find(({ RaceID }) => RaceID === raceId);
    // A race missing from the header's list is not noted, for want of its number.
    if (race) this.trail.add('switchRace', race.RaceNum);
  }

  /**
   * Without one, the strip finds the race's first runner. The page stays where it is scrolled to: users compare one
   * block across the field.
   */
  protected showHorse({ HorseID: horseId }: { HorseID?: number }): void {
    const { raceId, isEntryCard } = this;
    this.horseId = horseId;
    // Called without a horse as well: the view then learns the race, can read its grades and drops
    // a horse still being read.
    void this.view.show({ raceId, horseId, isEntryCard });
    if (!horseId) return;
    // Below the check, so that a missing horse never replaces the one remembered for the race.
    this.lastHorseOf.set(raceId, horseId);
    // Entries stay out of the session, so a page opened later without a horse does not start from
    // one.
    if (!isEntryCard) this.session.put(Constants.SESSION_KEY_CURRENT_VIEW_HORSE_ID, horseId);
  }

  /** The strip has read its runners. The one in view may not be among them. */
  protected followRunners(horseId: number): void {
    const { raceId, isEntryCard } = this;
    // Skipped when the strip confirms the horse in view, which would otherwise be asked for twice.
    if (horseId !== this.horseId) this.showHorse({ HorseID: horseId });
    const horses = this.strip.horses.map(({ HorseID }) => ({ raceId, horseId: HorseID, isEntryCard }));
    // With runners 11, 12, 13 and 14 and 13 in view, the place is 2 and the order 13, 14, 11, 12.
    // The horse in view costs nothing extra, as the cache hands back the read already begun. If it
    // is not among the runners the place is -1: the last runner goes first, and each is still read
    // once.
    const place = horses.findIndex((horse) => horse.horseId === horseId);
    // From the one in view onwards: the next is the likeliest.
    void this.cache.readAhead([...horses.slice(place), ...horses.slice(0, place)]);
  }

  /** What the horse in view lacks is left out. */
  protected readonly showNextView = (): boolean =>
    this.ticked.showNext(
      AutomationSettingPages.Horse,
      byName(this.sections),
      (section) => section === this.selectedCategory,
      (section) => this.showSection(section),
    );

  /** The next horse opens in it, too; but few of them have raced abroad. */
  protected changedCategory(section: IN_RACE_HORSE_MENU): void {
    this.showSection(section);
    // Races abroad are not stored, so the stored section stays one that horses without them can
    // show. A page opened without finesse does not store its choice either and leaves the user's
    // habit as it was.
    if (!this.isHideFinesse && section !== IN_RACE_HORSE_MENU.OVERSEAS_RESULT)
      this.storage.set(Constants.STORAGE_KEY_RECENT_HORSE_DETAIL_TAB, section);
    // Only a choice by the user is noted here and in the analytics; showNextView() calls
    // showSection() directly and leaves no trace.
    this.trail.add('changeTab', section);
    this.analytics.screenView(AnalyticsHorseDetails.tabNames.value[section]!);
  }

  private showSection(section: IN_RACE_HORSE_MENU): void {
    this.chosenSection = section;
    // The block the opener asked for counts for the first view only; after a change of section,
    // finesse opens at its first block.
    this.selectedFinesseTab = 0;
    this.resetHeader();
  }
}
