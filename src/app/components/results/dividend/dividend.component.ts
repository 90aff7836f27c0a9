import { Component, inject, Input, type OnChanges, type SimpleChanges } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { LeaderTimesComponent } from '#app/components/results/leader-times/leader-times.component';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { DbProvider } from '#app/providers/data/db';
import { type DividendGroup, type RaceDividends } from '#app/providers/data/racing-data/queries/dividends';
import { type RaceHistoryInfo } from '#app/providers/data/racing-data/queries/race-history';
import { whileShown } from '#app/providers/navigation/while-shown/while-shown';
import { DividendDoubleType, DividendType } from '#app/util/enums/index';
import { LatestRequest } from '#app/util/latest-request';
import { Util } from '#app/util/util';

interface LabelledGroup extends DividendGroup {
  /** Translation key. */
  label: string;
}

const SECTIONS = [1, 2, 3, 4, 5, 6] as const;

/** What a race paid, and how fast it was run. */
@Component({
  selector: 'dividend',
  imports: [LeaderTimesComponent, TranslatePipe],
  templateUrl: './dividend.component.html',
  styleUrl: './dividend.component.scss',
  host: { '[class.former]': '!isCurrent && !request.error' },
})
export class DividendComponent implements OnChanges {
  private readonly db = inject(DbProvider);
  private readonly responsive = inject(ResponsiveProvider);
  protected readonly request = new LatestRequest();

  @Input({ required: true }) raceId!: number;
  /** There the times stand in a table of their own, and the dividends under a heading. */
  @Input() isRaceResultPage = false;

  /** The main pools and the further ones, each list a table. Those of the former race hold the place, unseen, until these are read. */
  protected tables?: LabelledGroup[][];
  private shownRace?: number;
  protected raceHistoryInfo: RaceHistoryInfo | null = null;
  /** One for each section that a race can have; null for those that this one lacks. */
  protected leaderTimes: (string | null)[] = [];
  protected sectionalTimes: (string | null)[] = [];

  constructor() {
    const shown = whileShown();
    shown.on('db:updated', () => this.updateDividendTable());
    shown.on('dividend:broadcastReceived', () => this.updateDividendTable());
  }

  ngOnChanges({ raceId }: SimpleChanges): void {
    if (raceId) void this.updateDividendTable();
  }

  protected get isCurrent(): boolean {
    return this.shownRace === this.raceId;
  }

  protected get isMobile(): boolean {
    return this.responsive.isMobile();
  }

  protected get showComulativeTime(): boolean {
    return !this.isRaceResultPage && !!this.raceHistoryInfo && this.leaderTimes[0] !== '';
  }

  protected get showSectionTime(): boolean {
    return !this.isRaceResultPage && !!this.raceHistoryInfo && this.sectionalTimes[0] !== '';
  }

  /** Translation key of what stands in place of the pools. */
  protected get message(): string {
    const { Censored, RaceDate = '' } = this.raceHistoryInfo ?? {};
    const isYetToCome = !Censored && RaceDate >= Util.raceNow().slice(0, RaceDate.length);
    return isYetToCome ? 'noDividendTemp' : 'noDividend';
  }

  protected async updateDividendTable(): Promise<void> {
    const { db, raceId } = this;
    await this.request.run(
      () => Promise.all([db.getDividends(raceId), db.getRaceHistoryInfo(raceId)]),
      ([dividends, history]) => {
        this.shownRace = raceId;
        this.tables = tablesOf(dividends);
        this.raceHistoryInfo = history;
        this.setLeaderSectionalTimes(history);
      },
    );
  }

  private setLeaderSectionalTimes(history: RaceHistoryInfo | null): void {
    this.leaderTimes = history ? SECTIONS.map((i) => history[`FormattedCumulativeTime${i}`]) : [];
    this.sectionalTimes = history ? SECTIONS.map((i) => history[`FormattedSectionTime${i}`]) : [];
  }
}

function tablesOf({ mainDividends, otherDividends }: RaceDividends): LabelledGroup[][] {
  return [mainDividends, otherDividends]
    .map(({ dividendList }) => dividendList.map((group) => ({ ...group, label: labelOf(group) })))
    .filter((groups) => groups.length);
}

/** A double is named by its place among those of the meeting: the first ends with race 2. */
function labelOf({ dividend, dividendList }: DividendGroup): string {
  const isDouble = dividend === DividendType.Dividend_Double;
  return (isDouble ? DividendDoubleType[dividendList[0]!.RaceNum - 1] : DividendType[dividend]) ?? '';
}
