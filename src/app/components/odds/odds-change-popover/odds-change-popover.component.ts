import { Component, EventEmitter, inject, Input, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AnchoredOverlayComponent } from '#app/components/controls/anchored-overlay/anchored-overlay.component';
import { type OddsPopupRequest } from '#app/components/odds/odds-requests';
import { LastOdds } from '#app/model/last-odds';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { POOL_LISTS } from '#app/providers/odds/odds-engine/odds-in-memory';
import { OddsPopoverType, PoolType } from '#app/util/enums/odds';
import { explainOdds, type Explanation } from './explain-odds';

/**
 * Explains a tapped figure beside it: how its odds moved, and what was bet on it meanwhile. A forecast has two figures,
 * the tapped order first. Live odds go on moving while it is open.
 */
@Component({
  selector: 'odds-change-popover',
  imports: [AnchoredOverlayComponent, TranslatePipe],
  templateUrl: './odds-change-popover.component.html',
  styleUrl: './odds-change-popover.component.scss',
})
export class OddsChangePopoverComponent {
  private readonly odds = inject(OddsChangeProvider);

  @Input({ required: true }) request!: OddsPopupRequest;
  /** From 1. */
  @Input({ required: true }) raceNum = 0;
  @Output() readonly closed = new EventEmitter<void>();

  /** Translation key. */
  protected get pool(): string {
    const { odds, oddsDetail } = this.request;
    const type = oddsDetail?.type ?? (odds instanceof LastOdds ? odds.poolType : odds?.pool);
    return PoolType[type ?? 0] ?? 'oddsChange';
  }

  protected get figures(): Explanation[] {
    const { odds, odds1, odds2, type } = this.request;
    const isOvernight = type === OddsPopoverType.Overnight;
    const runners = this.request.runners ?? this.odds.raceHorseNames[this.raceNum - 1];
    const nameOf = (horseNum: number) => runners?.[horseNum - 1]?.HorseName ?? '';
    return [odds, odds1, odds2]
      .filter((record) => !!record)
      .map((record) => (record instanceof LastOdds ? this.renewed(record) : record))
      .map((record) => explainOdds(record, isOvernight, nameOf));
  }

  /** The engine exchanges its records with every frame. */
  private renewed(record: LastOdds): LastOdds {
    const { oddsDetail } = this.request;
    if (!oddsDetail?.fromLastOdds) return record;
    const lines = this.odds.racesOdds[this.raceNum - 1]?.[POOL_LISTS[oddsDetail.type]!];
    return lines?.find((line) => line?.horse === record.horse) ?? record;
  }
}
