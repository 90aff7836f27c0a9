import { Component, inject, Input, type OnChanges } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type LastOdds } from '#app/model/last-odds';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { Constants } from '#app/util/constants';
import { PoolType, PoolTypeShort } from '#app/util/enums/odds';
import { Util } from '#app/util/util';
import { runnerTint } from '../runner-tint';

/** Sharp moves line by line: when, who, from which odds to which, what the odds are now, and the money behind it. */
@Component({
  selector: 'sharp-moves',
  imports: [TranslatePipe],
  templateUrl: './sharp-moves.component.html',
  styleUrl: './sharp-moves.component.scss',
})
export class SharpMovesComponent implements OnChanges {
  private readonly odds = inject(OddsChangeProvider);
  private readonly screen = inject(ResponsiveProvider);
  protected readonly tintOf = runnerTint();
  protected readonly Constants = Constants;

  @Input({ required: true }) moves: readonly LastOdds[] = [];
  /** From 1. */
  @Input({ required: true }) raceNum = 0;
  /** Where moves of several pools stand together. */
  @Input() showsPool = false;
  /** Stands in place of the moves when there are none: a translation key. */
  @Input() empty = 'oddsWarning';

  /** As the moves write it. */
  protected raceDay = '';

  ngOnChanges(): void {
    const [, month, day] = this.odds.raceDate.slice(0, 10).split('-').map(Number);
    this.raceDay = `${day}/${month}`;
  }

  protected get isMobile(): boolean {
    return this.screen.isMobile();
  }

  protected poolOf({ poolType }: LastOdds): string {
    return (Constants.isEnglish() ? PoolTypeShort : PoolType)[poolType] ?? '';
  }

  protected markOf({ colour }: LastOdds): string {
    return Util.oddsMoveMarkOf(colour);
  }

  /** The odds have halved: nobody should miss it. */
  protected isStrong({ oddChange }: LastOdds): boolean {
    return oddChange <= -50;
  }

  /** The same runner or pair in the same pool now; nothing while the pool has no odds. */
  protected lineNow({ poolType, horseNum1, horseNum2 }: LastOdds): LastOdds | undefined {
    const race = this.odds.racesOdds[this.raceNum - 1];
    const [one, other] = [Number(horseNum1), Number(horseNum2)];
    const pair = () => Util.getQpIdx(one, other, race.oddW.length);
    switch (race && poolType) {
      case PoolType.Dividend_Win:
        return race.oddW[one - 1];
      case PoolType.Dividend_Place:
        return race.oddP[one - 1];
      case PoolType.Dividend_Quinella:
        return race.oddQ[pair()];
      case PoolType.Dividend_QuinellaPlace:
        return race.oddQP[pair()];
      default:
        return undefined;
    }
  }

  protected moneyOf({ displayBetMoney, displayBetMoneyNumber = 0 }: LastOdds): string {
    return Constants.isEnglish()
      ? String(Util.inMoneyOfLanguage(displayBetMoneyNumber))
      : (displayBetMoney ?? '');
  }
}
