import { inject, Injectable } from '@angular/core';
import { AutoNavigationProvider } from '#app/providers/navigation/auto-navigation/auto-navigation';
import { type AutomationFeature, TickedTabs } from '#app/providers/navigation/auto-navigation/ticked-tabs';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { type RaceInfo } from '#app/providers/data/racing-data/queries/races';
import { Constants } from '#app/util/constants';
import { AutomationSettingPages, HeaderButtonTab } from '#app/util/enums/index';
import { headerHost } from './header-host';
import { ShownMeeting } from './shown-meeting';
import { ChangeOfRace } from './change-of-race';
import { SectionNavigation } from './section-navigation';

const ODDS_PAGE = 'odds-hot-trend';

/** In the order of the run, whatever the order in which they were chosen. */
const PAGES = [
  { page: AutomationSettingPages.RaceCard, tab: HeaderButtonTab.RaceCards },
  { page: AutomationSettingPages.Horse, tab: HeaderButtonTab.HorseDetails },
  { page: AutomationSettingPages.Odds, tab: HeaderButtonTab.Odds },
  { page: AutomationSettingPages.JTCombo, tab: HeaderButtonTab.JockeyTrainer },
];

/** The steps of the unattended run: all chosen pages of one race, then those of the next. */
@Injectable()
export class AutoSteps {
  private readonly host = headerHost();
  private readonly meeting = inject(ShownMeeting);
  private readonly races = inject(ChangeOfRace);
  private readonly sections = inject(SectionNavigation);
  private readonly run = inject(AutoNavigationProvider);
  private readonly ticked = inject(TickedTabs);
  private readonly storage = inject(CustomStorageProvider);
  private readonly navParams = inject(CustomNavParamService);

  /** The first page comes at once, with the race on screen. The run goes on from there, whatever the last one ended with. */
  begin(): void {
    this.storage.set(Constants.STORAGE_KEY_AUTOMATION_CURRENT_RACE, this.meeting.selectedRace ?? null);
    const [first] = this.getPageList(this.ticked.features);
    if (first !== undefined) this.show(first);
  }

  step(): void {
    if (this.host.showNextView?.()) return;
    const pages = this.getPageList(this.ticked.features);
    const next = pages[this.getPageIndex(pages)];
    if (next === undefined) return;
    if (next === pages[0]) this.changeRaceStorageKey(next === HeaderButtonTab.RaceCards, this.run.isSamePage);
    this.show(next);
  }

  getPageList(features: readonly AutomationFeature[]): HeaderButtonTab[] {
    return PAGES.filter(({ page }) => features.some((feature) => feature.page === page)).map(
      ({ tab }) => tab,
    );
  }

  getPageIndex(pageList: readonly HeaderButtonTab[]): number {
    const key = Constants.STORAGE_KEY_AUTOMATION_CURRENT_PAGE_IDX;
    const stored = this.storage.get<number>(key);
    if (stored === null) return 0;
    const next = stored >= pageList.length - 1 ? 0 : stored + 1;
    this.storage.set(key, next);
    return next;
  }

  /** Moves the run to the next race, and after the last one to the first. */
  changeRaceStorageKey(isRaceCardSelected = false, isOnSamePageAndLastTab = false): void {
    const key = Constants.STORAGE_KEY_AUTOMATION_CURRENT_RACE;
    const { racesInfo } = this.meeting;
    const current = this.storage.get<RaceInfo>(key)?.RaceNum ?? 1;
    const byNumber = (raceNum: number) => racesInfo.find(({ RaceNum }) => RaceNum === raceNum);
    const next = (current < racesInfo.length && byNumber(current + 1)) || byNumber(1);
    if (!next) return;
    if (!isOnSamePageAndLastTab) this.storage.set(key, next);
    this.races.changeRace(null, next.RaceID, isRaceCardSelected);
  }

  /** Every other page makes room for the next, or the run would pile them up. */
  private show(page: HeaderButtonTab): void {
    const replaceUrl = page !== HeaderButtonTab.RaceCards && this.hasPageBelow;
    void this.sections.setActiveBtn(page, { replaceUrl });
  }

  /**
   * The race cards are at the bottom and stay there: put upon another page, they would lead back to it for good. The
   * hidden switch has already closed its own page when it leads here.
   */
  private get hasPageBelow(): boolean {
    return this.navParams.getNavigationStack().length > 1;
  }

  /** The user has found the hidden switch: the odds page offers the run's settings. */
  autoNavigationHandler({ onShowAutoNavigation }: { onShowAutoNavigation?: boolean } = {}): void {
    if (!onShowAutoNavigation || !this.navParams.isKnownPage(ODDS_PAGE)) return;
    if (this.sections.isActiveBtn(HeaderButtonTab.Odds)) this.host.showAutoNavigationEmitter.emit(true);
    const raceID = this.host.selectedRaceId;
    const state = { raceDate: this.meeting.day, raceID, popPrevious: true, showAutoNavigation: true };
    void this.navParams.navigateByUrl(`/${ODDS_PAGE}`, { state, replaceUrl: this.hasPageBelow });
  }
}
