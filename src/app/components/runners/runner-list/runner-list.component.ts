/*
 * Lays out runners as rows, each drawn by the Chinese or the English row component as `isEnglish`
 * decides; the same flag puts a class on the host for the styles. Rows keep the order of `horses`:
 * nothing is sorted here, and `selectedOrder` is only handed on to the rows. The number of rows
 * shown goes to the styles as a CSS variable.
 */
import { Component, Input } from '@angular/core';
import { HorseComponent } from '#app/components/runners/horse-row/horse-row-chinese.component';
import { HorseEngComponent } from '#app/components/runners/horse-row/horse-row-english.component';
import { HorseHeadComponent } from '#app/components/runners/horse-column-heads/horse-column-heads.component';
import { type RaceCardHorse } from '#app/model/race-card-horse';
import { type OrderByType } from '#app/util/enums/index';

/** Horses as rows, in the language of the app. */
@Component({
  selector: 'runner-list',
  imports: [HorseComponent, HorseEngComponent, HorseHeadComponent],
  template: `
    <div class="list" [class.detailed]="isDetailed" [style.--rows-per-column]="rowsPerColumn">
      @if (hasHead) {
        <horse-head [isDetailed]="isDetailed" [isEntryCard]="isEntryCard" />
        <horse-head class="second" [isDetailed]="isDetailed" [isEntryCard]="isEntryCard" />
      }
      @for (horse of horses; track horse.HorseID) {
        @if ($index < limit) {
          @if (isEnglish) {
            <horse-eng
              [horse]="horse"
              [raceDate]="raceDate"
              [selectedOrder]="selectedOrder"
              [raceResultsShowHide]="raceResultsShowHide"
              [isDetailed]="isDetailed"
              [isEntryCard]="isEntryCard"
            />
          } @else {
            <horse
              [horse]="horse"
              [raceDate]="raceDate"
              [selectedOrder]="selectedOrder"
              [raceResultsShowHide]="raceResultsShowHide"
              [isDetailed]="isDetailed"
              [isEntryCard]="isEntryCard"
            />
          }
        }
      }
    </div>
  `,
  styleUrl: './runner-list.component.scss',
  host: { '[class.english]': 'isEnglish' },
})
export class RunnerListComponent {
  @Input({ required: true }) horses: readonly RaceCardHorse[] = [];
  @Input({ required: true }) isEnglish = false;
  @Input() selectedOrder?: OrderByType;
  @Input() raceDate = '';
  /**
   * Infinity lets every index pass and leaves the length as the smaller number in `rowsPerColumn`,
   * so by default no horse is cut off.
   */
  @Input() limit = Infinity;
  @Input() raceResultsShowHide?: boolean;
  @Input() hasHead = false;
  /** More of each horse, on the whole width. */
  @Input() isDetailed = false;
  /** Horses of the coming meeting, which have no draws or odds yet. */
  @Input() isEntryCard = false;

  /** On a wide screen one half stands beside the other. */
  protected get rowsPerColumn(): number {
    // Rounded up, so that the last horse of an odd count still has a row, plus one for the head
    // over each half: 11 horses with heads give 6 + 1 = 7.
    return Math.ceil(Math.min(this.horses.length, this.limit) / 2) + Number(this.hasHead);
  }
}
