/*
 * Shows the shortening odds of one race with a list for each of four pools. The race number is
 * taken from the navigation parameters once, on construction, while the lists are looked up in the
 * odds engine whenever the template reads them.
 */
import { Component, inject } from '@angular/core';
import { IonContent, IonHeader, IonTitle, IonToolbar } from '#app/platform/kit';
import { TranslatePipe } from '@ngx-translate/core';
import { CloseNavModalButtonComponent } from '#app/components/controls/close-nav-modal-button/close-nav-modal-button.component';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { PoolType } from '#app/util/enums/odds';
import { OddsListThumbViewComponent } from '../shortening-odds-card/shortening-odds-card.component';

/** Where the money goes in every pool of a race, as a dialog. "raceNum" names the race. */
@Component({
  selector: 'page-odds-list-more',
  imports: [
    CloseNavModalButtonComponent,
    IonContent,
    IonHeader,
    IonTitle,
    IonToolbar,
    OddsListThumbViewComponent,
    TranslatePipe,
  ],
  templateUrl: './shortening-odds.page.html',
  styles: `
    main {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(min(100%, 26rem), 1fr));
      align-items: start;
      gap: var(--space-2);
      padding: var(--space-2);
    }
  `,
})
export class OddsListMorePage {
  private readonly odds = inject(OddsChangeProvider);
  private readonly navParams = inject(CustomNavParamService);
  protected readonly raceNum: number;

  constructor() {
    this.navParams.init();
    // Without the parameter the number is 0, which looks up index -1, finds no race and leaves the
    // dialog without pools.
    this.raceNum = this.navParams.get<number>('raceNum') ?? 0;
  }

  /**
   * A getter rather than a field, so that a race that the engine gets only after the dialog has
   * opened is still found at the next change detection.
   */
  protected get pools() {
    // Races count from 1 and the list from 0: race 3 is at index 2.
    const race = this.odds.racesOdds[this.raceNum - 1];
    if (!race) return [];
    return [
      { pool: PoolType.Dividend_Win, lines: race.sortedW },
      { pool: PoolType.Dividend_Place, lines: race.sortedP },
      { pool: PoolType.Dividend_Quinella, lines: race.sortedQ },
      { pool: PoolType.Dividend_QuinellaPlace, lines: race.sortedQP },
    ];
  }
}
