/*
 * Lays out horses as rows under a head, with one row component for English and another for
 * everything else. The number per column goes to the stylesheet as --per-column and also decides
 * on a second head: with 7 per column, 8 horses get one and 7 do not. The default of Infinity
 * leaves a single head.
 */
import { Component, Input } from '@angular/core';
import { HorseComponent } from '../../components/horse/horse.component';
import { HorseEngComponent } from '../../components/horse-eng/horse-eng.component';
import { HorseHeadComponent } from '../../components/horse-head/horse-head.component';
import { type RaceCardHorse } from '../../model/race-card-horse';
import { type OrderByType } from '../../util/enums';

/** Horses as rows, in the language of the app. */
@Component({
  selector: 'runner-list',
  imports: [HorseComponent, HorseEngComponent, HorseHeadComponent],
  template: `
    <horse-head />
    @if (horses.length > perColumn) {
      <horse-head class="second" />
    }
    @for (horse of horses; track horse.HorseID) {
      @if (isEnglish) {
        <horse-eng [horse]="horse" [raceDate]="raceDate" [selectedOrder]="selectedOrder" />
      } @else {
        <horse [horse]="horse" [raceDate]="raceDate" [selectedOrder]="selectedOrder" />
      }
    }
  `,
  styleUrl: './runner-list.component.scss',
  host: { '[style.--per-column]': 'perColumn' },
})
export class RunnerListComponent {
  /**
   * Rows are tracked by HorseID, so it must be unique in the list; a new array with the same
   * horses keeps their rows.
   */
  @Input({ required: true }) horses: readonly RaceCardHorse[] = [];
  @Input({ required: true }) isEnglish = false;
  @Input() selectedOrder?: OrderByType;
  @Input() raceDate = '';
  /** How many stand in the first column where there is room for two. */
  @Input() perColumn = Infinity;
}
