/*
 * Shows how the odds of a started race moved, as a popover. It takes the race with its odds and an
 * optional limit from navParams, cuts the odds to that limit and gives each remaining entry to a
 * line component. Nothing is loaded or coloured here: the opener does both before it creates the
 * page.
 */
import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type FinalOdds } from '#protocol/odds-replies';
import { BasePage } from '#app/baseClasses/base.page';
import { type FinalRace } from '#app/providers/data/racing-data/queries/race-status';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { RaceFinalOddsComponent } from './final-odds-line.component';
import { RaceNoticeHeadComponent } from './race-notice-head.component';

/** A race with its class where this page looks for it. */
interface RaceFinal extends FinalRace {
  /**
   * The opener copies the race's Class to this name, which the template reads.
   */
  RaceClass: number;
  finalOdds: FinalOdds[];
}

/** How the odds of a race moved in the last minutes, up to the final ones. */
@Component({
  selector: 'page-race-final-popover',
  imports: [RaceFinalOddsComponent, RaceNoticeHeadComponent, TranslatePipe],
  template: `
    <race-notice-head
      title="raceFinalPopoverHeaderTitle"
      [raceNum]="raceFinal?.RaceNum"
      [isKeyRace]="raceFinal?.KeyRace === 1"
      [raceClass]="raceFinal?.RaceClass"
      [distance]="raceFinal?.RaceDistance"
    />
    <main class="columns">
      <div class="heads" data-fits-row>
        <span data-fits="always">{{ 'pool' | translate }}</span>
        <span data-fits="always">{{ 'horse' | translate }}</span>
        <span data-fits="always">{{ 'twoMinsFinalRace' | translate }}</span>
        <span data-fits="always">{{ 'tenMinsFinalRace' | translate }}</span>
      </div>
      @for (odds of lines; track odds) {
        <race-final-odds [raceNum]="engine.getRaceNumFromID(raceFinal!.RaceID)" [odds]="odds" />
      }
    </main>
    <p class="legend">→ {{ 'lastRiseDrop' | translate }}</p>
  `,
  styleUrl: './race-notice.scss',
})
export class RaceFinalPopoverPage extends BasePage {
  protected readonly engine = inject(OddsChangeProvider);
  protected readonly raceFinal = this.navParams.get<RaceFinal>('raceFinal');
  /**
   * A null becomes undefined, because slice(0, null) is empty while slice(0, undefined) runs to
   * the end.
   */
  private readonly limit = this.navParams.get<number>('limit') ?? undefined;
  /**
   * Reads the two fields above, so it must stay below them. Without a race it is empty, and the
   * loop in the template does not reach raceFinal!.RaceID.
   */
  protected readonly lines = this.raceFinal?.finalOdds.slice(0, this.limit) ?? [];
}
