import { Component, inject, Input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type FinalOdds } from '#protocol/odds-replies';
import { OddsChangeComponent } from '#app/components/odds/odds-change/odds-change.component';
import { OddsTrendHorseNameComponent } from '#app/components/odds/name-with-move/name-with-move.component';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { OddsChangeType, PoolType, PoolTypeShort } from '#app/util/enums/odds';
import { Util } from '#app/util/util';

/** How one runner or pair came to its final odds. Stands in the columns of its list. */
@Component({
  selector: 'race-final-odds',
  imports: [OddsChangeComponent, OddsTrendHorseNameComponent, TranslatePipe],
  templateUrl: './final-odds-line.component.html',
  styleUrl: './final-odds-line.component.scss',
})
export class RaceFinalOddsComponent {
  private readonly engine = inject(OddsChangeProvider);

  /** From 1. */
  @Input({ required: true }) raceNum = 0;
  @Input({ required: true }) odds?: FinalOdds | null;

  protected readonly PoolType = PoolType;
  protected readonly PoolTypeShort = PoolTypeShort;

  /** Without its runner a line would say nothing. */
  protected get isKnown(): boolean {
    const horse = this.odds?.horseNum1 ?? 0;
    return horse > 0 && !!this.engine.raceHorseNames[this.raceNum - 1]?.[horse - 1];
  }

  /** The arrow beside a hot favourite's name points down, but its odds may have risen. */
  protected get colourOfName(): number {
    const { colour, odd, prevOdd } = this.odds!;
    return colour === OddsChangeType.Hot && odd >= prevOdd ? OddsChangeType.Normal : colour;
  }

  protected nameOf(horseNum: number): string {
    return this.engine.raceHorseNames[this.raceNum - 1]?.[horseNum - 1]?.HorseName ?? '';
  }

  protected moneyOf(thousands: number): number {
    return Util.inMoneyOfLanguage(thousands / 10);
  }
}
