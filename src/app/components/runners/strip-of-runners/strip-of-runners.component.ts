import { CdkDrag, type CdkDragDrop, CdkDropList, moveItemInArray } from '@angular/cdk/drag-drop';
import {
  Component,
  EventEmitter,
  inject,
  Input,
  type OnChanges,
  Output,
  type QueryList,
  type SimpleChanges,
  ViewChildren,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BramwixTabComponent } from '#app/components/controls/tab-button/tab-button.component';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { TabContainer } from '#app/components/controls/tab-container/tab-container';
import { type HorseFavRequest } from '#app/components/odds/odds-requests';
import { RunnerOddsComponent } from '#app/components/odds/runner-odds/runner-odds.component';
import { DrawNumberPipe } from '#app/pipes/draw-number.pipe';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { SessionProvider } from '#app/providers/base/session/session';
import { DbProvider } from '#app/providers/data/db';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { whileShown } from '#app/providers/navigation/while-shown/while-shown';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { HorseMarksProvider } from '#app/providers/runners/horse-marks/horse-marks';
import { Constants } from '#app/util/constants';
import { ArrowKeys, HORSE_FAV_TYPE, HorseOrder, StackChildrenType } from '#app/util/enums/index';
import { LatestRequest } from '#app/util/latest-request';
import { Util } from '#app/util/util';
import { MOBILE_MAX_HORSES_PER_PAGE, pagesOf, pageWith } from './strip-pages';
import { inOrder, loadRunners, type StripRunner, type StripSource } from './strip-runners';

/** The total of a horse's finesse alerts. */
export interface HorseGrade {
  HorseID: number;
  AlertTotalScore: number;
  AlertTotalGrade: number;
}

/** Milliseconds before a touch takes a tab along: a shorter one is a tap or a scroll. */
const DRAG_DELAY = { touch: 300, mouse: 0 };

/**
 * The runners of a race side by side, with draw, odds and the user's marks, in the order that the user has chosen or
 * dragged them into. A phone shows them page by page.
 */
@Component({
  selector: 'in-race-horses-tabs',
  imports: [
    BramwixTabComponent,
    CdkDrag,
    CdkDropList,
    IconComponent,
    DrawNumberPipe,
    RunnerOddsComponent,
    TranslatePipe,
  ],
  templateUrl: './strip-of-runners.component.html',
  styleUrl: './strip-of-runners.component.scss',
})
export class InRaceHorsesTabsComponent extends TabContainer<StripRunner> implements OnChanges {
  private readonly db = inject(DbProvider);
  private readonly events = inject(TempCustomEventService);
  private readonly marks = inject(HorseMarksProvider);
  private readonly navParams = inject(CustomNavParamService);
  private readonly odds = inject(OddsChangeProvider);
  private readonly responsive = inject(ResponsiveProvider);
  private readonly session = inject(SessionProvider);
  private readonly storage = inject(CustomStorageProvider);

  @Input({ required: true }) raceId = -1;
  @Input() selectedHorseId?: number;
  /** The race is one of the next meeting. */
  @Input() isEntryCard = false;
  @Input() alertGrades?: readonly HorseGrade[] | null;
  /** There nobody is selected, and a tap asks for the runner's colour. */
  @Input() isOddsPage = false;

  /** The user has gone to another runner. */
  @Output() readonly chosen = new EventEmitter<StripRunner>();
  /** After a load, which finds a runner where none is selected, or one that does not run here. */
  @Output() readonly dataChanged = new EventEmitter<{ horsePreferences: null; horseId: number }>();
  @Output() readonly favPopover = new EventEmitter<HorseFavRequest>();

  @ViewChildren(RunnerOddsComponent) private readonly oddsCells?: QueryList<RunnerOddsComponent>;

  readonly MOBILE_MAX_HORSES_PER_PAGE = MOBILE_MAX_HORSES_PER_PAGE;
  protected readonly DRAG_DELAY = DRAG_DELAY;
  protected readonly HIDE = HORSE_FAV_TYPE.HIDE;

  horses: StripRunner[] = [];
  /** Those of the page. */
  protected tmpHorses: StripRunner[] = [];
  /** From 1. */
  mobileHorsePage = 1;
  protected hasNextPage = false;
  protected isPaged = false;
  protected readonly dictHorseGrades = new Map<number, { score: number; grade: string }>();
  private order = this.storage.get<HorseOrder>(Constants.STORAGE_KEY_NEW_HORSE_SORTING) ?? HorseOrder.Number;
  protected readonly runners = new LatestRequest();
  /** Where the selected runner stood before its new mark moved it: the arrows go on from there. */
  private formerPlace?: number;

  constructor() {
    super();
    const shown = whileShown();
    shown.on('odds:updated', () => this.reloadOdds());
    for (const topic of ['db:updated', 'dataChanged:horse', 'userSettings:changeLanguage'] as const)
      shown.on(topic, () => this.loadData());
    shown.on('sortHorse', (order) => {
      this.order = order;
      this.formerPlace = undefined;
      this.arrange(true);
    });
    shown.onResize(() => this.arrange(true));
  }

  ngOnChanges({ raceId, selectedHorseId, alertGrades }: SimpleChanges): void {
    if (selectedHorseId) this.formerPlace = undefined;
    if (raceId && this.horses[0]?.RaceID !== this.raceId) {
      this.horses = this.tmpHorses = [];
      void this.loadData(true);
    } else if (selectedHorseId && !this.tmpHorses.some(({ HorseID }) => HorseID === this.selectedHorseId)) {
      this.arrange(true);
    }
    if (alertGrades)
      for (const { HorseID, AlertTotalScore: score, AlertTotalGrade } of this.alertGrades ?? [])
        this.dictHorseGrades.set(HorseID, { score, grade: Util.getGradeIcon(AlertTotalGrade) });
  }

  /** Reads the runners anew; with true, a phone goes to the page of the selected one. */
  async loadData(showsSelected = false): Promise<void> {
    const finishReading = this.marks.startReading();
    await this.runners.run(
      () => loadRunners(this.db, this.raceId, this.source),
      (horses) => {
        finishReading(horses);
        const place = this.placeOfSelected();
        const former = this.horses[place];
        const isInSight = !this.isOddsPage && !!former && this.tmpHorses.includes(former);
        this.horses = horses;
        if (!horses.some(({ HorseID }) => HorseID === this.selectedHorseId))
          this.selectedHorseId = horses[0]?.HorseID;
        this.reloadOdds();
        // The load that was to show the selected horse may have been overtaken by this one.
        this.arrange(showsSelected || !former || isInSight);
        if (former && former.FavType !== this.horses[this.placeOfSelected()]?.FavType)
          this.formerPlace ??= place;
        if (this.selectedHorseId)
          this.dataChanged.emit({ horsePreferences: null, horseId: this.selectedHorseId });
      },
    );
  }

  prevPage(): void {
    this.showPage(this.mobileHorsePage - 1);
  }

  nextPage(): void {
    this.showPage(this.mobileHorsePage + 1);
  }

  /** Puts the present odds on the runners. */
  reloadOdds(): void {
    if (this.isEntryCard) return;
    for (const horse of this.horses) this.odds.renewHorseOdds(horse);
    this.oddsCells?.forEach((cell) => cell.follow());
  }

  selectHorse(tab: BramwixTabComponent<StripRunner>): void {
    this.goTo(tab.payload);
    this.changedTab(tab);
  }

  /** To the runner before or after the selected one. The list goes round at its ends. */
  step(key: ArrowKeys): void {
    const place = this.formerPlace ?? this.placeOfSelected();
    const others = this.horses.filter(({ HorseID }) => HorseID !== this.selectedHorseId);
    const next = others.at(key === ArrowKeys.Left ? place - 1 : place % others.length);
    if (next) this.goTo(next);
  }

  /** Makes the horse first shown a step, so that Back returns to it. */
  setDefaultHorseStack(): void {
    if (this.navParams.currentStack()?.children.at(-1)?.type === StackChildrenType.Horses) return;
    const payload = this.horses.find(({ HorseID }) => HorseID === this.selectedHorseId);
    if (payload) void this.navParams.setStackChildren(StackChildrenType.Horses, { payload });
  }

  /** The order by hand is that of the favourites: they stay in front, and hidden horses behind the others. */
  protected async move({ previousIndex, currentIndex }: CdkDragDrop<unknown>): Promise<void> {
    if (previousIndex === currentIndex) return;
    const horses = [...this.horses];
    const first = horses.indexOf(this.tmpHorses[0]!);
    moveItemInArray(horses, first + previousIndex, first + currentIndex);
    const sorted = Util.sortByKeys(horses, ['FavType']);
    sorted.forEach((horse, place) => (horse.UserFavOrder = place));
    this.storage.set(Constants.STORAGE_KEY_NEW_HORSE_SORTING, HorseOrder.Fav);
    this.events.publish('sortHorse', HorseOrder.Fav);
    // The user has been told of a failure: the strip shows what is stored.
    await this.marks.setOrder(sorted).catch(() => this.loadData());
  }

  protected askForColour(horse: StripRunner): void {
    this.favPopover.emit({ horse });
  }

  /** A class with the colour of a favourite. */
  protected readonly tintOf = Util.tintOf;

  /** Each change of the horse is a step that Back undoes. */
  private goTo(payload: StripRunner): void {
    this.setDefaultHorseStack();
    this.formerPlace = undefined;
    if (!this.isEntryCard) {
      this.selectedHorseId = payload.HorseID;
      this.session.put(Constants.SESSION_KEY_CURRENT_VIEW_HORSE_ID, payload.HorseID);
    }
    void this.navParams.setStackChildren(StackChildrenType.Horses, { payload });
    this.chosen.emit(payload);
  }

  private arrange(showsSelected: boolean): void {
    this.horses = inOrder(this.horses, this.order);
    const place = this.placeOfSelected();
    this.showPage(showsSelected ? pageWith(place, this.horses.length) : this.mobileHorsePage);
  }

  /** Whoever can be tapped on a card has a page. Odds are for those who run. */
  private get source(): StripSource {
    if (this.isEntryCard) return 'getHorsesByEntryId';
    return this.isOddsPage ? 'getHorsesByRaceId' : 'getHorsesOnCard';
  }

  private placeOfSelected(): number {
    return this.horses.findIndex(({ HorseID }) => HorseID === this.selectedHorseId);
  }

  private showPage(page: number): void {
    const { horses } = this;
    this.isPaged = this.responsive.isMobile();
    const pages = this.isPaged ? pagesOf(horses.length) : [{ start: 0, end: horses.length }];
    this.mobileHorsePage = Math.min(Math.max(1, page), pages.length);
    const { start, end } = pages[this.mobileHorsePage - 1]!;
    this.tmpHorses = horses.slice(start, end + 1);
    this.hasNextPage = this.mobileHorsePage < pages.length;
  }

  getActiveBgColor(): string {
    return 'var(--card)';
  }

  getActiveTextColor(): string {
    return 'var(--brand-strong)';
  }

  getInactiveBgColor(): string {
    return 'var(--card-sunk)';
  }

  getInactiveTextColor(): string {
    return 'var(--ink)';
  }
}
