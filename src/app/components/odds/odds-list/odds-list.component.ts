/*
 * Builds one row per runner from its odds in two pools, its marks and its overseas icons, and
 * splits the rows into two halves. `follow` does this work, but only when the values it last used,
 * kept in `seen`, have changed. It is tried on input changes, on change detection passes and when
 * `sight` calls back. Overseas icons are read apart, on input changes and on their own event. Taps
 * on odds go out as popover requests.
 */
import {
  ChangeDetectionStrategy,
  ChangeDetectorRef,
  Component,
  type DoCheck,
  EventEmitter,
  inject,
  Input,
  type OnChanges,
  Output,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { HorseLinkDirective } from '#app/components/horses/horse-link/horse-link.directive';
import { AlertMarkComponent } from '#app/components/notes/alert-mark/alert-mark.component';
import { InSight } from '#app/components/odds/in-sight';
import { type HorseFavRequest, type OddsPopupRequest } from '#app/components/odds/odds-requests';
import { type LastOdds } from '#app/model/last-odds';
import { NavModalController } from '#app/providers/navigation/nav-modal/nav-modal';
import { whileShown } from '#app/providers/navigation/while-shown/while-shown';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { type Runner } from '#app/providers/data/racing-data/queries/races';
import { OddsPopoverType, PoolType } from '#app/util/enums/odds';
import { OddsListMorePage } from '../shortening-odds/shortening-odds.page';
import { type OddsCell, type OddsRow, rowOf } from './odds-row';
import { type OverseasIcons, overseasIcons } from './overseas-icons';

/**
 * The runners of a race with their odds to win and for a place. Where there is room, they stand in two halves side by
 * side, so that what follows stays in sight.
 */
@Component({
  selector: 'odds-list',
  imports: [AlertMarkComponent, HorseLinkDirective, IconComponent, TranslatePipe],
  templateUrl: './odds-list.component.html',
  styleUrl: './odds-list.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OddsListComponent implements OnChanges, DoCheck {
  private readonly odds = inject(OddsChangeProvider);
  private readonly changes = inject(ChangeDetectorRef);
  private readonly navModalCtrl = inject(NavModalController);
  private readonly iconsOf = overseasIcons();

  @Input() type: PoolType = PoolType.Dividend_Win;
  @Input() type2: PoolType = PoolType.Dividend_Place;
  /** By runner number less one. The engine fills its lists in place. */
  @Input({ required: true }) oddsList: readonly LastOdds[] = [];
  @Input({ required: true }) oddsList2: readonly LastOdds[] = [];
  /** From 1. */
  @Input({ required: true }) raceNum = 0;
  /** By number less one, where the odds are not those that the engine has of the race. */
  @Input() runners?: readonly Runner[];
  @Input() fromOvernight = false;
  @Input() isRaceEnded = false;

  @Output() readonly showPopup = new EventEmitter<OddsPopupRequest>();
  @Output() readonly favPopover = new EventEmitter<HorseFavRequest>();

  protected readonly PoolType = PoolType;
  protected halves: OddsRow[][] = [];
  private icons: OverseasIcons = new Map();
  /**
   * The values behind the present rows in one flat list, compared by identity.
   */
  private seen: unknown[] = [];
  /**
   * `follow` only marks the view for a later check, so this callback draws it at once.
   */
  private readonly sight = new InSight(() => {
    this.follow();
    this.changes.detectChanges();
  });

  constructor() {
    whileShown().on('oddsChange:overseasOdds', () => this.readIcons());
  }

  /**
   * Icons go into the rows, so they are read first. `seen` does not hold `type` and `type2`; the
   * new icon map is what makes a change of pool rebuild the rows.
   */
  ngOnChanges(): void {
    this.readIcons();
    this.follow();
  }

  /** Odds are exchanged, runners get their names anew and marks change in place: all of it shows on the next pass. */
  ngDoCheck(): void {
    // Off screen the comparison is skipped, except while there are no rows: then each pass tries
    // again until the engine has the runners.
    if (this.sight.isOn || !this.halves[0]?.length) this.follow();
  }

  private follow(): void {
    const { oddsList, oddsList2, isRaceEnded, icons } = this;
    // Gaps are dropped, so a position in this list is no runner number; odds are looked up by
    // `HorseNum - 1`.
    const runners = (this.runners ?? this.odds.raceHorseNames[this.raceNum - 1] ?? []).filter(Boolean);
    const seen: unknown[] = [isRaceEnded, icons];
    for (const runner of runners) {
      const { HorseNum, FavType, favColor, HasRacingAlert } = runner;
      // Marks change inside the same runner object, so its identity alone would miss them. Odds
      // records are replaced, so for them the reference is enough.
      seen.push(runner, FavType, favColor, HasRacingAlert, oddsList[HorseNum - 1], oddsList2[HorseNum - 1]);
    }
    // The length counts too. With 2 + 6 values per runner, 13 runners give 80 and 14 give 86; if
    // the last one dropped out, the 80 would all match and the old row would stay.
    if (seen.length === this.seen.length && seen.every((value, i) => value === this.seen[i])) return;
    this.seen = seen;
    const rows = runners.map((runner) => this.rowOf(runner));
    // The first half takes the odd one: 13 runners stand as 7 and 6.
    const middle = Math.ceil(rows.length / 2);
    this.halves = [rows.slice(0, middle), rows.slice(middle)];
    this.changes.markForCheck();
  }

  protected oddsChangeClick(target: Element, { pool, line }: OddsCell, horseNum: number): void {
    // Missing odds, and those of 0 or less, have no move to explain.
    if (!line || line.odd <= 0) return;
    // Live odds carry `fromLastOdds`, so the popover goes on following them; odds of the night
    // stay as they were tapped.
    this.showPopup.emit({
      target,
      type: this.fromOvernight ? OddsPopoverType.Overnight : OddsPopoverType.HotTrend,
      odds: line,
      oddsDetail: { type: pool, idx: horseNum - 1, fromLastOdds: !this.fromOvernight },
    });
  }

  protected async showMore(): Promise<void> {
    const { raceNum } = this;
    const modal = await this.navModalCtrl.create(
      OddsListMorePage,
      { raceNum },
      { cssClass: 'oddsMoreModal' },
    );
    await modal.present();
  }

  private rowOf(runner: Runner): OddsRow {
    // A runner without an entry gets no icons here, and the row falls back to a blank one.
    const { wImage, pImage } = this.icons.get(runner.HorseNum) ?? {};
    const place = runner.HorseNum - 1;
    const pools = [
      { pool: this.type, line: this.oddsList[place], icon: wImage },
      { pool: this.type2, line: this.oddsList2[place], icon: pImage },
    ];
    // Without `this`, the name means the imported function and not this method.
    return rowOf(runner, pools, this.isRaceEnded);
  }

  protected get hasIcons(): boolean {
    return this.icons.size > 0;
  }

  /**
   * Sets a new map on each call, even an empty one. `follow` compares it by identity, so the next
   * one that runs rebuilds the rows.
   */
  private readIcons(): void {
    // Those of now say nothing about the night.
    this.icons = this.fromOvernight ? new Map() : this.iconsOf(this.odds.getRaceIDFromNum(this.raceNum));
    this.changes.markForCheck();
  }
}
