import { Component, Input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type LastOdds } from '#app/model/last-odds';
import { OddsChangeType, PoolType } from '#app/util/enums/odds';
import { Util } from '#app/util/util';
import { PoolHeadComponent } from '../pool-head/pool-head.component';
import { runnerTint } from '../runner-tint';

/** Where the money goes in one pool: whose odds get notably shorter, and by how much. */
@Component({
  selector: 'odds-list-thumb-view',
  imports: [PoolHeadComponent, TranslatePipe],
  templateUrl: './shortening-odds-card.component.html',
  styleUrl: './shortening-odds-card.component.scss',
})
export class OddsListThumbViewComponent {
  /** In the order to show. */
  @Input({ required: true }) oddsList: readonly LastOdds[] = [];
  /** So many of the list are looked at. */
  @Input() limit?: number;
  /** From 1. */
  @Input({ required: true }) raceNum = 0;
  @Input({ required: true }) oddsPoolType!: PoolType;

  protected readonly PoolType = PoolType;
  protected readonly tintOf = runnerTint();
  protected readonly moneyOf = Util.inMoneyOfLanguage;

  /** Whoever got shorter by the user's limits, or is marked on the board. */
  protected get shortened(): LastOdds[] {
    return this.oddsList.slice(0, this.limit).filter((line) => typeOf(line) >= OddsChangeType.Decreasing);
  }

  protected markOf(line: LastOdds): string {
    return Util.oddsMoveMarkOf(typeOf(line));
  }

  /** The board marks some runners whose odds stay where they are. */
  protected hasMoved({ realPrevOddFormatted, oddFormatted, realOddChange }: LastOdds): boolean {
    return !!realOddChange && realPrevOddFormatted !== oddFormatted;
  }

  protected changeOf({ realOddChange = 0, displayRealOddChange }: LastOdds): string {
    return `${realOddChange < 0 ? '▼' : '▲'}${displayRealOddChange}%`;
  }

  protected runnersOf({ horseNum1, horseName1, horseNum2, horseName2 }: LastOdds) {
    return [
      { num: horseNum1, name: horseName1 },
      { num: horseNum2, name: horseName2 },
    ].filter(({ num }) => num);
  }
}

/** Hot is what the authority says, never the size of a move. */
const typeOf = ({ upDownType = 0, oddChangeType }: LastOdds): number => Math.max(upDownType, oddChangeType);
