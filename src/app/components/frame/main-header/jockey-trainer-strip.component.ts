/*
 * Holds the labels of the switches and the values they stand for. The header comes in as a
 * required input, and its class is imported as a type alone.
 */
import { Component, Input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { JockeyTainerViewType } from '#app/util/enums/index';
import { type MainHeaderComponent } from './main-header.component';

/** The switches of the jockey and trainer page: whom it lists, in which order, and how much of them. */
@Component({
  selector: 'header-jockey-trainer-strip',
  imports: [TranslatePipe],
  templateUrl: './jockey-trainer-strip.component.html',
  styleUrl: './jockey-trainer-strip.component.scss',
})
export class JockeyTrainerStripComponent {
  @Input({ required: true }) header!: MainHeaderComponent;

  /**
   * By place, as `selectedJockyTrainerTable` counts: 0 jockeys, 1 trainers.
   */
  protected readonly tables = ['jockeyTable', 'trainerTable2'];
  protected readonly orders = [
    { label: 'OnARoll', isChallenge: true },
    { label: 'fav', isChallenge: false },
  ];
  /**
   * The order is that of `selectedFilter`: 2 is the odds, so a label cannot move alone.
   */
  protected readonly filters = ['raceCardSimple', 'SUMMARY_N_PAST_RESULT', 'oddsTrendMobile'];
  protected readonly views = [
    { label: 'raceCardSimple', view: JockeyTainerViewType.Simple },
    { label: 'detail', view: JockeyTainerViewType.Detailed },
  ];
}
