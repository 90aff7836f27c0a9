/*
 * Lets a button open the menu of films in an overlay anchored to that same button. A click sets
 * `isOpen`, and the overlay's `closed` or the menu's `chosen` clears it. As the menu exists only
 * while it is open, each opening builds a new one, which looks up the films from the inputs of
 * that moment.
 */
import { Component, ElementRef, inject, Input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AnchoredOverlayComponent } from '#app/components/controls/anchored-overlay/anchored-overlay.component';
import {
  HorseRecordsPopoverPage,
  type RaceWithResult,
  type RecordWithFilms,
} from './race-films-popover.page';

/**
 * A button that opens the menu of a race's films; the screen decides how it looks.
 *
 *     <button moreFilms type="button" class="ui-chip" [raceHistoryInfo]="race">{{ 'moreFilms' | translate }}</button>
 */
@Component({
  selector: 'button[moreFilms]',
  imports: [AnchoredOverlayComponent, HorseRecordsPopoverPage, TranslatePipe],
  template: `
    <ng-content />
    @if (isOpen) {
      <app-anchored-overlay [label]="'moreFilms' | translate" [anchor]="button" (closed)="isOpen = false">
        <page-horse-records-popover
          [raceHistoryInfo]="raceHistoryInfo"
          [horseFormRecord]="horseFormRecord"
          (chosen)="isOpen = false"
        />
      </app-anchored-overlay>
    }
  `,
  host: { 'aria-haspopup': 'menu', '[attr.aria-expanded]': 'isOpen', '(click)': 'isOpen = true' },
})
export class MoreFilmsComponent {
  protected readonly button = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /**
   * Where both inputs are set, the menu goes by this one.
   */
  @Input() raceHistoryInfo?: RaceWithResult | null;
  @Input() horseFormRecord?: RecordWithFilms | null;

  protected isOpen = false;
}
