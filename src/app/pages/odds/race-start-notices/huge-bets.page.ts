/*
 * Lists the moves of a started race that had much money behind them. Its data comes from navParams
 * and is read once, at creation; the opener has already filtered the moves and put the most money
 * first. With no moves the head and the legend stand alone.
 */
import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BasePage } from '#app/baseClasses/base.page';
import { SharpMovesComponent } from '#app/components/odds/sharp-moves/sharp-moves.component';
import { type LastOdds } from '#app/model/last-odds';
import { type FinalRace } from '#app/providers/data/racing-data/queries/race-status';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { RaceNoticeHeadComponent } from './race-notice-head.component';

/** The moves of a race behind which there were huge bets. */
@Component({
  selector: 'app-all-up-hot-money-notification',
  imports: [RaceNoticeHeadComponent, SharpMovesComponent, TranslatePipe],
  template: `
    <race-notice-head
      title="allUpHugeBet"
      [raceNum]="raceNum"
      [isKeyRace]="race?.KeyRace === 1"
      [raceClass]="race?.Class"
      [distance]="race?.RaceDistance"
    />
    <main>
      @if (allUpFinalData.length) {
        <sharp-moves
          [moves]="allUpFinalData"
          [raceNum]="engine.getRaceNumFromID(race?.RaceID ?? -1)"
          [showsPool]="true"
        />
      }
    </main>
    <p class="legend">* {{ 'lastRiseDrop' | translate }}</p>
  `,
  styleUrl: './race-notice.scss',
})
export class AllUpHotMoneyNotificationPage extends BasePage {
  protected readonly engine = inject(OddsChangeProvider);
  protected readonly raceNum = this.navParams.get<number>('raceNum') ?? 0;
  protected readonly race = this.navParams.get<FinalRace>('race');
  private readonly limit = this.navParams.get<number>('limit') ?? undefined;
  /**
   * As the list comes sorted, the cut drops the smallest sums: of 14 moves with a limit of 10, the
   * last four go. The slice is a copy, so the caller's array stays whole.
   */
  protected readonly allUpFinalData = (this.navParams.get<LastOdds[]>('allUpFinalData') ?? []).slice(
    0,
    this.limit,
  );
}
