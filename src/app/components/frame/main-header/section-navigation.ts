import { inject, Injectable } from '@angular/core';
import { MenuController } from '#app/platform/kit';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { type NavigationOptions } from '#app/providers/navigation/page-stack/steps-to-restore';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { DbProvider } from '#app/providers/data/db';
import { OpenModal } from '#app/providers/navigation/nav-modal/open-modal';
import { RaceCardManagerProvider } from '#app/providers/races/race-card-manager/race-card-manager';
import { raceToBeginWith } from '#app/providers/races/race-reader/race-reader';
import { SyncDbManagerProvider } from '#app/providers/data/racing-data/sync-job/sync-job';
import { HeaderButtonTab, HorseOrder } from '#app/util/enums/index';
import { headerHost } from './header-host';
import { type HeaderSection, iconOf, knownSections, narrowed } from './header-sections';
import { ShownMeeting } from './shown-meeting';

/** The ways from page to page: the section buttons, back, and the side menu. */
@Injectable()
export class SectionNavigation {
  private readonly host = headerHost();
  private readonly meeting = inject(ShownMeeting);
  private readonly navParams = inject(CustomNavParamService);
  private readonly dialog = inject(OpenModal, { optional: true });
  private readonly menuCtrl = inject(MenuController);
  private readonly syncDbManager = inject(SyncDbManagerProvider);
  private readonly db = inject(DbProvider);
  private readonly storage = inject(CustomStorageProvider);
  private readonly state = inject(RaceCardManagerProvider);

  readonly all = knownSections(this.navParams);
  readonly narrow = narrowed(this.all);
  canGoBack = false;

  /** Where a list stands for the buttons, it names the page that is open, even one without a button. */
  get listed(): HeaderSection[] {
    const { all, narrow, host } = this;
    const isOwn = (section: HeaderSection) => section.route === host.activeName && !narrow.includes(section);
    return [...narrow, ...all.filter(isOwn)];
  }

  /** Before the name in that list. */
  get activeIcon(): string | undefined {
    const { activeBtn } = this.host;
    const active = this.all.find(({ tab }) => tab === activeBtn);
    return active && iconOf(active, { activeBtn, horseOrder: HorseOrder.Number }, this.storage);
  }

  isActiveBtn(tab: HeaderButtonTab): boolean {
    return this.host.activeBtn === tab;
  }

  /** A newer race card is there, and the race cards are what the user looks at. */
  get offersNewRaceCard(): boolean {
    return this.db.showNewRaceCardIcon && this.isActiveBtn(HeaderButtonTab.RaceCards);
  }

  /** Whom the coming meeting's jockeys ride; the entry cards lead there, once they know its day. */
  get hasTrainerTable(): boolean {
    if (!this.meeting.day || this.isJockeyTrainer()) return false;
    return this.all.some(({ tab }) => tab === HeaderButtonTab.JockeyTrainer);
  }

  isJockeyTrainer(): boolean {
    return this.host.activeName.includes('jockey-trainer');
  }

  /** Opens the section's page on the race that is on screen. */
  async setActiveBtn(tab: HeaderButtonTab, options: NavigationOptions = {}): Promise<void> {
    const { host } = this;
    const section = this.all.find((known) => known.tab === tab);
    if (!section || host.activeName === section.route) return;
    const own = host.activeBtn;
    // The tapped button answers at once. This header stays with its page, which may come back.
    host.activeBtn = tab;
    try {
      if (this.isBeforeFirstRace) await this.findRaces();
      const address = `/${section.route}${this.opensAnew(section) ? `/${Date.now()}` : ''}`;
      await this.navParams.navigateByUrl(address, { ...options, state: this.raceParams() });
    } finally {
      host.activeBtn = own;
    }
  }

  /** A choice in the list that stands for the buttons where there is no room for them. */
  async menuDropDownSelectEvent({ target }: Event): Promise<void> {
    const list = target as HTMLSelectElement;
    const chosen = this.narrow.find(({ tab }) => tab === Number(list.value));
    if (chosen) await this.setActiveBtn(chosen.tab);
    // For the return to this page.
    list.value = String(this.host.activeBtn);
  }

  async raceCardMenuAction(): Promise<void> {
    if (this.offersNewRaceCard) await this.syncDbManager.loadNewRaceCards(true);
    else await this.setActiveBtn(HeaderButtonTab.RaceCards);
  }

  async loadNewRaceCards(event: Event): Promise<void> {
    event.preventDefault();
    event.stopPropagation();
    await this.syncDbManager.loadNewRaceCards(true);
  }

  /** From the entry cards to who rides and trains at the coming meeting. */
  openEntryCardTrainerTable(): void {
    if (this.isJockeyTrainer()) return;
    const { selectedRaceId } = this.host;
    const state = { raceDate: this.meeting.day, selectedRaceId, isEntryCard: true, canGoBack: true };
    void this.navParams.navigateByUrl(`/jockey-trainer/${Date.now()}`, { state });
  }

  openMenu(): void {
    void this.menuCtrl.open();
  }

  async goBack(): Promise<void> {
    await this.navParams.pop();
  }

  shouldGoBack(): boolean {
    const { dialog, navParams } = this;
    return (this.canGoBack = dialog ? dialog.hasPageBelow : !!navParams.ionRouterOutlet?.canGoBack());
  }

  private opensAnew({ opensAnew }: HeaderSection): boolean {
    return opensAnew === 'always' || (opensAnew === 'onOtherDays' && this.day !== this.state.raceDate);
  }

  /** The pages know the race by different names. */
  private raceParams(): Record<string, unknown> {
    const { host, state } = this;
    const selectedRaceId = this.isBeforeFirstRace ? raceToBeginWith(state)?.RaceID : host.selectedRaceId;
    return { raceDate: this.day, raceId: selectedRaceId, raceID: selectedRaceId, selectedRaceId };
  }

  private get day(): string {
    return this.meeting.day || this.state.raceDate;
  }

  /** A quick tap comes before the race card shows a race, and means the one that it is about to show. */
  private get isBeforeFirstRace(): boolean {
    const { host, state } = this;
    return !host.isEntryCard && Math.max(host.selectedRaceId, state.selectedRaceId) < 0;
  }

  private async findRaces(): Promise<void> {
    await this.state.loadRaces().catch((error) => console.error('[SectionNavigation.findRaces]', error));
  }
}
