import { Component, EventEmitter, inject, Input, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { OddsChangeComponent } from '#app/components/odds/odds-change/odds-change.component';
import { OddsTrendHorseNameComponent } from '#app/components/odds/name-with-move/name-with-move.component';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { MoveAlerts } from '#app/providers/odds/move-alerts/move-alerts';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { Constants } from '#app/util/constants';

/**
 * The latest sharp moves of a race, pool by pool. It stands between the content of a page and its foot, so that it
 * covers nothing and no row moves when it opens. `latest-sharp-moves-button` opens it, for all pages and races at once.
 */
@Component({
  selector: 'odds-history-popover',
  imports: [IconComponent, OddsChangeComponent, OddsTrendHorseNameComponent, TranslatePipe],
  templateUrl: './latest-sharp-moves.component.html',
  styleUrl: './latest-sharp-moves.component.scss',
})
export class OddsHistoryPopoverComponent {
  protected readonly odds = inject(OddsChangeProvider);
  protected readonly alerts = inject(MoveAlerts);
  private readonly isMobile = inject(ResponsiveProvider).isMobile();

  /** From 1. */
  @Input({ required: true }) raceNum = 0;
  /** The user asks for the odds page. */
  @Output() readonly oddsHotTrendClick = new EventEmitter<void>();

  protected get isExpanded(): boolean {
    return this.odds.isOddsHistPopoverOn && !!this.odds.racesOddsKeyRecords[this.raceNum - 1]?.hasPopHist;
  }

  /** Chinese names leave room for a second move on a tablet. */
  protected get pools() {
    const { oddW, oddQ, oddP, oddQP } = this.odds.racesOddsKeyRecords[this.raceNum - 1];
    const count = this.isMobile || Constants.isEnglish() ? 1 : 2;
    return [
      { label: 'Dividend_Win_Short', moves: oddW.slice(0, count) },
      { label: 'Dividend_Quinella_Short', moves: oddQ.slice(0, 1) },
      { label: 'Dividend_Place_Short', moves: oddP.slice(0, count) },
      { label: 'Dividend_QuinellaPlace_Short', moves: oddQP.slice(0, 1) },
    ];
  }

  toggle(): void {
    this.alerts.toggleList(this.raceNum);
  }

  showHotTrend(): void {
    this.oddsHotTrendClick.emit();
  }
}
