import {
  Component,
  ElementRef,
  EventEmitter,
  inject,
  Input,
  type OnChanges,
  Output,
  type SimpleChanges,
  ViewChild,
} from '@angular/core';
import { Router } from '@angular/router';
import { DrawingDirective } from '#app/components/controls/drawing/drawing.directive';
import { TranslatePipe } from '@ngx-translate/core';
import { MarkupKeyDirective } from '#app/directives/markup.directive';
import { TabContainer } from '#app/components/controls/tab-container/tab-container';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { DbProvider } from '#app/providers/data/db';
import { type EntryTab } from '#app/providers/data/racing-data/queries/races';
import { whileShown } from '#app/providers/navigation/while-shown/while-shown';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { Constants } from '#app/util/constants';
import { RaceClass, RaceClassShort, StackChildrenType } from '#app/util/enums/index';
import { LatestRequest } from '#app/util/latest-request';
import { Util } from '#app/util/util';
import { BramwixTabComponent } from '#app/components/controls/tab-button/tab-button.component';

const SCROLL_TIME = 500;
/** So many races need no scrolling. */
const FEW_RACES = 10;

/** The races of a day, or the entries of the next one, as tabs. Each change of race is a step that Back undoes. */
@Component({
  selector: 'race-tabs',
  imports: [DrawingDirective, BramwixTabComponent, MarkupKeyDirective, TranslatePipe],
  templateUrl: './race-tabs.component.html',
  styleUrl: './race-tabs.component.scss',
})
export class RaceTabsComponent extends TabContainer<EntryTab> implements OnChanges {
  private readonly db = inject(DbProvider);
  private readonly navParams = inject(CustomNavParamService);

  /** "YYYY-MM-DD". */
  @Input() raceDate = '';
  /** The place of the race on show, from 1. */
  @Input() activeRaceNum?: number;
  @Input() isEntryCard = false;
  /** The host is still loading the race chosen last; further taps are ignored. */
  @Input() isChangingRace = false;

  /** The host raises `isChangingRace` and lowers it when the race is there or has failed to load. */
  @Output() readonly setIsChangingRace = new EventEmitter<true>();
  /** A tap on the race that is on show already. */
  @Output() readonly popupEvent = new EventEmitter<Event>();

  @ViewChild('tabContainer') private readonly tabContainer?: ElementRef<HTMLElement>;

  races: EntryTab[] = [];
  isScrolledToRight = false;
  readonly isMobile = inject(ResponsiveProvider).isMobile();
  /** With an arrow to the last races, on the Chinese race card. */
  readonly isResponsive = inject(Router).url.includes('race-cards') && !Constants.isEnglish();
  protected readonly FEW_RACES = FEW_RACES;
  private readonly list = new LatestRequest();

  constructor() {
    super();
    // Entries come in one by one.
    whileShown().on('db:updated', () => this.load());
  }

  async ngOnChanges({ raceDate, isEntryCard }: SimpleChanges): Promise<void> {
    // A race that failed to load leaves the former one on show.
    this.tabs?.forEach((tab, index) => (tab.active = index + 1 === this.activeRaceNum));
    if (raceDate || isEntryCard) await this.load();
    setTimeout(() => this.showActive());
  }

  override changedTab(tab: BramwixTabComponent<EntryTab>): void {
    if (tab.active || this.isChangingRace) return;
    this.setIsChangingRace.emit(true);
    this.setDefaultRaceStack();
    void this.navParams.setStackChildren(StackChildrenType.Races, { payload: tab.payload });
    super.changedTab(tab);
  }

  /** Makes the race first shown the first step, so that Back returns to it. */
  setDefaultRaceStack(): void {
    if (this.navParams.currentStack()?.children.length !== 0) return;
    const payload = this.races.find((race) => race.RaceNum === this.activeRaceNum);
    if (payload) void this.navParams.setStackChildren(StackChildrenType.Races, { payload });
  }

  protected dbChangedTab({ obj, event }: { obj: BramwixTabComponent<EntryTab>; event: Event }): void {
    if (this.isEntryCard) this.selectedTab.emit(obj);
    else this.popupEvent.emit(event);
  }

  /** To the last race, and with the next tap back to the first. */
  protected scrollRaceTabs(): void {
    const strip = this.tabContainer?.nativeElement;
    if (!strip) return;
    Util.scrollHorizontal(strip, this.isScrolledToRight ? 0 : strip.scrollWidth, SCROLL_TIME);
    this.isScrolledToRight = !this.isScrolledToRight;
  }

  private async load(): Promise<void> {
    const { db, raceDate } = this;
    await this.list.run(
      () => (this.isEntryCard ? db.getEntryNum(raceDate) : db.getRaceNum(raceDate)),
      (races) => (this.races = races),
    );
  }

  /** Scrolls the strip alone: the page stays where it is. */
  private showActive(): void {
    const strip = this.tabContainer?.nativeElement;
    const tab = strip?.querySelector<HTMLElement>('[aria-current]');
    if (!strip || !tab) return;
    const [frame, box] = [strip.getBoundingClientRect(), tab.getBoundingClientRect()];
    strip.scrollLeft += Math.min(0, box.left - frame.left) + Math.max(0, box.right - frame.right);
  }

  protected classOf(race: EntryTab): string {
    const labels = this.isMobile && Constants.isEnglish() ? RaceClassShort : RaceClass;
    return labels[race.Class] ?? '';
  }

  getActiveBgColor(): string {
    return 'var(--card)';
  }

  getActiveTextColor(): string {
    return 'var(--brand-strong)';
  }

  getInactiveBgColor(): string {
    return 'var(--brand)';
  }

  getInactiveTextColor(): string {
    return 'var(--ink-on-brand)';
  }
}
