import { DestroyRef, Directive, inject, Input, type OnChanges } from '@angular/core';
import { type LastOdds } from '#app/model/last-odds';
import { whileShown } from '#app/providers/navigation/while-shown/while-shown';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { type PoolType } from '#app/util/enums/odds';
import { filterSharpMoves } from './filter-sharp-moves';

/** What both forms of a race's sharp moves have in common: the same moves by the same filter, always as current. */
@Directive()
export abstract class SharpMovesView implements OnChanges {
  protected readonly odds = inject(OddsChangeProvider);

  /** From 1. */
  @Input({ required: true }) raceNum = 0;
  /** A runner's number; empty for all. */
  @Input() selectedHorse: number | '' = '';
  /** Win, place, quinella, quinella place. */
  @Input() currentCheckbox: readonly boolean[] = [true, true, true, true];
  /** Percent. */
  @Input() currentFallPercentage = 10;
  @Input() currentRisePercentage = 10;
  @Input() hideRise = false;

  /** Newest first. */
  protected moves: LastOdds[] = [];

  constructor() {
    inject(DestroyRef).onDestroy(this.odds.followSharpMoves());
    whileShown().on('oddsChange:keyRecords', () => this.filterOddsList());
  }

  ngOnChanges(): void {
    this.filterOddsList();
  }

  protected filterOddsList(): void {
    this.moves = filterSharpMoves(this.movesOfRace, {
      horse: this.selectedHorse,
      pools: this.currentCheckbox,
      fall: this.currentFallPercentage,
      rise: this.currentRisePercentage,
      hideRise: this.hideRise,
    });
  }

  /** Why none are shown, of all pools or of one: a translation key. */
  protected emptyText(pool?: PoolType): string {
    const isFiltered = this.movesOfRace.some(({ poolType }) => !pool || poolType === pool);
    return isFiltered ? 'oddsWarningFiltered' : 'oddsWarning';
  }

  private get movesOfRace(): readonly LastOdds[] {
    return this.odds.racesOddsKeyRecords[this.raceNum - 1]?.odd ?? [];
  }
}
