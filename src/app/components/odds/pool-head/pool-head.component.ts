/*
 * Draws the head of a pool's card: the translated name and, if there is a text for it, the total
 * bet. That text is read from the odds engine's amounts whenever the template is checked, so it is
 * not kept here.
 */
import { Component, inject, Input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { PoolType } from '#app/util/enums/odds';
import { Util } from '#app/util/util';

/** The head of a card about one pool: its name, and what is bet in it. */
@Component({
  selector: 'pool-head',
  imports: [TranslatePipe],
  template: `
    <header class="ui-card-head" data-fits-row>
      <h2 data-fits="always">{{ PoolType[pool]! | translate }}</h2>
      @if (total) {
        <span data-fits="always">
          {{ 'totalBetAmount' | translate }}: \${{ total }}&nbsp;{{ 'oddsChangeUnit' | translate }}
        </span>
      }
    </header>
  `,
  styleUrl: './pool-head.component.scss',
})
export class PoolHeadComponent {
  private readonly odds = inject(OddsChangeProvider);

  @Input({ required: true }) pool!: PoolType;
  /** From 1. */
  @Input({ required: true }) raceNum = 0;

  protected readonly PoolType = PoolType;

  protected get total(): string {
    // Race and pool both count from 1: race 2 with pool 1 reads `betMoneys[1][0]`. A race without
    // amounts gives undefined.
    return Util.poolTotalText(this.odds.betMoneys[this.raceNum - 1]?.[this.pool - 1]);
  }
}
