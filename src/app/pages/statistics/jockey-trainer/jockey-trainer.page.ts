/*
 * Holds what the jockey and trainer board of one meeting starts from. The navigation parameters
 * are read once, while the page is being constructed, so a later change to them does not reach
 * these fields. The rows start out empty.
 */
import { Component } from '@angular/core';
import { IonContent, IonHeader } from '@ionic/angular';
import { AutoHideHeaderPage } from '#app/baseClasses/auto-hide-header.page';
import { MainHeaderComponent } from '#app/components/frame/main-header/main-header.component';
import { BoardTableComponent } from './board/board-table.component';
import { type BoardRow } from './board/board-row';

/** Who rides and trains at a meeting: a row for each of them, a column for each race. */
@Component({
  selector: 'page-jockey-trainer',
  imports: [BoardTableComponent, IonContent, IonHeader, MainHeaderComponent],
  templateUrl: './jockey-trainer.page.html',
  styleUrl: './jockey-trainer.page.scss',
})
export class JockeyTrainerPage extends AutoHideHeaderPage {
  protected readonly raceDate = this.navParams.get<string>('raceDate') ?? '';
  /**
   * Only a missing id becomes -1: `??` lets a passed 0 through, where `||` would replace it.
   */
  protected readonly selectedRaceId = this.navParams.get<number>('selectedRaceId') ?? -1;
  protected readonly isEntryCard = !!this.navParams.get<boolean>('isEntryCard');
  protected rows: BoardRow[] = [];
}
