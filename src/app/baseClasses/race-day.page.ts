import { Directive, inject } from '@angular/core';
import { type RaceChangeParam } from '#app/components/frame/main-header/header-host';
import { type MainHeaderComponent } from '#app/components/frame/main-header/main-header.component';
import { DbAtStart } from '#app/providers/data/db-at-start';
import { type Entry } from '#app/providers/data/racing-data/queries/races';
import { type RouteStackEntry, type StackChild } from '#app/providers/navigation/page-stack/steps-to-restore';
import { SessionProvider } from '#app/providers/base/session/session';
import { RaceCardManagerProvider } from '#app/providers/races/race-card-manager/race-card-manager';
import { DayOnScreen } from '#app/providers/races/day-on-screen/day-on-screen';
import { Constants } from '#app/util/constants';
import { type ArrowKeys, HeaderButtonTab, OddsHotTrendTabs, StackChildrenType } from '#app/util/enums/index';
import { LatestRequest } from '#app/util/latest-request';
import { AutoHideHeaderPage } from './auto-hide-header.page';

/**
 * A page about one race of the meeting, under the main header:
 *
 *     <main-header [raceDate]="raceDate" [selectedRaceId]="…" [isChangingRace]="isChangingRace"
 *       (setIsChangingRace)="isChangingRace = $event" (raceChanged)="automationChangedRace($event)" />
 *
 * Whoever changes the race, the header, Back or the page itself through `choose`, `openRace` is all that the page adds.
 */
@Directive()
export abstract class RaceDayPage extends AutoHideHeaderPage {
  /** The meeting, and what the race cards show of it. */
  protected readonly state = inject(RaceCardManagerProvider);
  protected readonly session = inject(SessionProvider);
  /** `@ViewChild(MainHeaderComponent)` */
  protected abstract readonly header: MainHeaderComponent;
  /** A tap on a race has begun: the header ignores others until it is handled. */
  protected isChangingRace = false;
  /** The race is an entry for the coming meeting. */
  protected readonly isEntryCard: boolean = !!this.navParams.get<boolean>('isEntryCard');
  /** Of the race on screen: see `goToDayOf`. */
  protected day = '';
  private readonly findingDay = new LatestRequest();
  private readonly days = inject(DbAtStart);
  private visit?: RouteStackEntry;

  constructor() {
    super();
    inject(DayOnScreen).follow(this.shown, () => this.raceDate);
    this.shown.onBack(({ type, state }) => type === StackChildrenType.Races && this.changedRace(state));
  }

  /** "YYYY-MM-DD": header, page and foot speak of this day. Empty until it is known. */
  get raceDate(): string {
    return this.day;
  }

  /** What belongs under the thumb stands at the foot. On its side, a phone has no room to spare for it. */
  protected get hasFooter(): boolean {
    const { _responsiveProvider: screen } = this;
    return screen.isMobile() && !screen.isFlat();
  }

  /** Shows the race. Others may be asked for while it loads: a `LatestRequest` shows the last one alone. */
  protected abstract openRace(raceId: number): unknown;

  /** As a tap in the header does it, with a step for Back. */
  protected choose({ RaceID }: Pick<Entry, 'RaceID'>): void {
    this.header.races.changeRace(null, RaceID);
  }

  /** The header knows the race on screen at once, also between two paints. */
  protected step(key: ArrowKeys): void {
    this.header.races.step(key);
  }

  /** Where the rest of the sharp moves stand. */
  protected showOddsHotTrendPage(): void {
    this.session.put(Constants.SESSION_ODDS_HOT_TREND_SELECTED_TAB, OddsHotTrendTabs.oddsHistory);
    void this.header.sections.setActiveBtn(HeaderButtonTab.Odds);
  }

  async changedRace({ payload }: StackChild['state']): Promise<void> {
    const raceId = raceIdOf(payload);
    if (!raceId) return;
    this.findingDay.drop();
    // Said outright: of a change to and fro between two paints the template would tell it nothing.
    this.header.selectedRaceId = raceId;
    await this.openRace(raceId);
  }

  /** The next tap counts as soon as this one's load has begun. */
  automationChangedRace(payload: RaceChangeParam): Promise<void> {
    this.isChangingRace = false;
    return this.changedRace({ payload });
  }

  /** The race that the page is opened with, for `ionViewWillEnter`; nothing on a return, which changes no race. */
  protected takeRace(): number | null {
    const visit = this.navParams.currentStack();
    if (visit === this.visit) return null;
    this.visit = visit;
    const { navParams } = this;
    const raceId = Number(
      navParams.get('raceId') ?? navParams.get('raceID') ?? navParams.get('selectedRaceId'),
    );
    return raceId > 0 ? raceId : null;
  }

  /**
   * A race brings its day with it: called before the race shows, so that neither ever stands beside the other's. False
   * when another race was asked for meanwhile. Entries, and a page without a race, keep the day that they are given.
   */
  protected async goToDayOf(raceId: number): Promise<boolean> {
    const { days, findingDay, isEntryCard, state } = this;
    const given = this.navParams.get<string>('raceDate');
    const isAtHand = state.races.some(({ RaceID }) => RaceID === raceId);
    const known = isEntryCard ? given : isAtHand && state.raceDate;
    if (known) {
      findingDay.drop();
      this.day = known;
      return true;
    }
    const find = isEntryCard ? days.getEntryDateByRaceID : days.getRaceDateByRaceID;
    return findingDay.run(
      // Without its database, the page says so where the race would stand.
      () => find(raceId).catch(() => null),
      (day) => (this.day = day ?? given ?? state.raceDate),
    );
  }
}

/** Steps of the history hold a race as its row, or as the header names it. */
function raceIdOf(step: unknown): number | undefined {
  if (typeof step !== 'object' || !step) return undefined;
  const raceId = 'RaceID' in step ? step.RaceID : 'raceId' in step ? step.raceId : undefined;
  return typeof raceId === 'number' ? raceId : undefined;
}
