import {
  Component,
  EventEmitter,
  inject,
  Input,
  type OnChanges,
  Output,
  type SimpleChanges,
} from '@angular/core';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { LoadingMoreComponent } from '#app/components/controls/loading-more/loading-more.component';
import { NotReadComponent } from '#app/components/controls/not-read/not-read.component';
import { type HorseFavRequest, type OddsPopupRequest } from '#app/components/odds/odds-requests';
import { InRaceHorsesTabsComponent } from '#app/components/runners/strip-of-runners/strip-of-runners.component';
import { InSightDirective } from '#app/directives/in-sight.directive';
import { DbProvider } from '#app/providers/data/db';
import { type Runner } from '#app/providers/data/racing-data/queries/races';
import { whileShown } from '#app/providers/navigation/while-shown/while-shown';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { type Capture, type OvernightOdds } from '#app/providers/odds/odds-engine/overnight-odds';
import { OddsHotTrendTabs, PoolType } from '#app/util/enums/odds';
import { LatestRequest } from '#app/util/latest-request';
import { HotTrendNoOddsComponent } from '../no-odds/no-odds.component';
import { CaptureHeadComponent } from './capture-head.component';
import { captureTime } from './capture-time';
import { type CaptureSection, type Night, type PairsByCapture, sectionOf } from './capture-sections';
import { listedCaptures } from './overnight-lines';
import { OvernightOddsWinPlaceComponent } from './overnight-odds-win-place.component';
import { OvernightOddsWpqqpComponent } from './overnight-odds-wpqqp.component';

const {
  Dividend_Quinella: QUINELLA,
  Dividend_QuinellaPlace: QUINELLA_PLACE,
  Dividend_Forecast: FORECAST,
} = PoolType;
const ALL_POOLS = [PoolType.Dividend_Win, PoolType.Dividend_Place, QUINELLA, QUINELLA_PLACE];
/** Pools of which the night has a grid by time; the pairs of the others have a table for each capture. */
const POOLS_WITH_GRID = 2;
/** Tables of pairs that one scroll to the end brings. */
const PAGE_SIZE = 4;

/**
 * The odds of the hours before the race. Of win and place: how they came along, then each capture with all its pools.
 * Of the pairs: the table of each capture. The newest comes first, the others as one scrolls.
 */
@Component({
  selector: 'overnight-odds',
  imports: [
    NotReadComponent,
    CaptureHeadComponent,
    HotTrendNoOddsComponent,
    InRaceHorsesTabsComponent,
    InSightDirective,
    LoadingMoreComponent,
    OvernightOddsWinPlaceComponent,
    OvernightOddsWpqqpComponent,
    TranslatePipe,
  ],
  templateUrl: './overnight-odds.component.html',
  styleUrl: './overnight-odds.component.scss',
})
export class OvernightOddsComponent implements OnChanges {
  private readonly odds = inject(OddsChangeProvider);
  private readonly db = inject(DbProvider);
  private readonly translate = inject(TranslateService);

  @Input({ required: true }) raceId = -1;
  /** From 1; 0 for a race of which there will be no odds any more. */
  @Input({ required: true }) raceNum = 0;
  /** "YYYY-MM-DD HH:mm:ss" */
  @Input({ required: true }) raceDateTime = '';
  /** 0 key times, 1 the last 24 hours. */
  @Input() listingType = 0;
  /** 0 win, 1 place, 2 quinella, 3 quinella place. */
  @Input() currentToggle = 0;
  @Input() isRaceEnded = false;
  /** Grows when the user asks for newer odds. */
  @Input() refreshes = 0;

  @Output() readonly showPopup = new EventEmitter<OddsPopupRequest>();
  @Output() readonly popover = new EventEmitter<HorseFavRequest>();

  protected readonly OddsHotTrendTabs = OddsHotTrendTabs;
  protected readonly night = new LatestRequest();
  protected readonly pairs = new LatestRequest();
  protected captures: readonly Capture[] = [];
  /** By number less one. */
  protected runners: readonly Runner[] = [];
  private pairOdds?: PairsByCapture;
  protected hasGrid = true;
  protected pools: readonly number[] = ALL_POOLS;
  protected sections: CaptureSection[] = [];
  protected hasMore = false;
  /** Sections that the user has scrolled to. */
  private displayItemCount = 1;

  constructor() {
    const shown = whileShown();
    shown.on('db:updated', () => this.loadData());
    shown.on('oddsSettings:update', () => this.loadItems());
    shown.on('userSettings:changeLanguage', () => this.loadData());
    // The engine keeps the marks on its own runners current.
    shown.on('dataChanged:horse', () => this.raceNum || this.loadData());
  }

  ngOnChanges({ raceId, listingType, currentToggle, refreshes }: SimpleChanges): void {
    const { oddsList } = this.odds;
    if (raceId) this.take(oddsList.raceId === this.raceId ? oddsList : { captures: [], runners: [] });
    if (currentToggle) {
      const hadGrid = this.hasGrid;
      this.hasGrid = this.currentToggle < POOLS_WITH_GRID;
      this.pools = this.hasGrid ? ALL_POOLS : [this.currentToggle + 1];
      if (!hadGrid || !this.hasGrid) this.startAnew();
    }
    if (raceId || listingType) {
      // Nothing of the former ones, not even when it is on its way.
      this.pairs.drop();
      this.pairOdds = undefined;
      this.startAnew();
    }
    if (raceId || listingType || refreshes) void this.loadData();
  }

  async loadData(): Promise<void> {
    const { raceId, listingType } = this;
    const load = () => this.odds.loadOvernightOdds(raceId);
    if (!(await this.night.run(load, (night) => this.take(night)))) return;
    const read = (pool: number) => this.db.getHotTrendQQPOdd(raceId, listingType, '1', '2', pool);
    await this.pairs.run(
      () => Promise.all([read(QUINELLA), read(QUINELLA_PLACE), read(FORECAST)]),
      ([quinella, quinellaPlace, forecast]) => {
        this.pairOdds = { [QUINELLA]: quinella, [QUINELLA_PLACE]: quinellaPlace, [FORECAST]: forecast };
        this.loadItems();
      },
    );
  }

  private take({ captures, runners }: Pick<OvernightOdds, 'captures' | 'runners'>): void {
    this.captures = captures;
    this.runners = runners;
  }

  private startAnew(): void {
    this.displayItemCount = this.hasGrid ? 1 : PAGE_SIZE;
    this.loadItems();
  }

  /** Nothing was captured yet of what the user looks at. */
  protected get isEmpty(): boolean {
    if (!this.captures.length) return !this.night.isLoading;
    return !this.hasGrid && !!this.pairOdds && !this.sections.length;
  }

  protected loadMoreItems(): void {
    this.displayItemCount = this.sections.length + (this.hasGrid ? 1 : PAGE_SIZE);
    this.loadItems(this.sections);
  }

  /** Makes the sections shown; `former` ones stay as they are. */
  private loadItems(former: readonly CaptureSection[] = []): void {
    const { odds, pairOdds: pairs, pools } = this;
    this.sections = [];
    this.hasMore = false;
    // The grid comes first: its sections follow with the odds of the pairs.
    if (!pairs) return;
    const listed = listedCaptures(this.captures, this.listingType);
    const captures = this.hasGrid ? listed : listed.filter(({ time }) => pairs[pools[0]!]?.has(time));
    const night: Night = {
      ...{ captures, pairs },
      // Behind a fold, the forecasts are in nobody's way.
      pools: this.hasGrid ? [...pools, FORECAST] : pools,
      runners: this.runners.length,
      limitsOf: (pool) => odds.getUserOddSettings(pool, 1),
      timeOf: ({ time }) => captureTime(time, this.raceDateTime, this.translate),
    };
    this.sections = captures.slice(0, this.displayItemCount).map((_, i) => former[i] ?? sectionOf(night, i));
    this.hasMore = this.sections.length < captures.length;
  }
}
