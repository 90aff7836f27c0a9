import { Component, EventEmitter, Input, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type MarkFields, markOf } from '#app/providers/runners/horse-marks/horse-marks';
import { type FavColor } from '#app/util/enums/index';
import {
  AnchoredOverlayComponent,
  type PointerPos,
} from '#app/components/controls/anchored-overlay/anchored-overlay.component';
import { type Placement } from '#app/components/controls/anchored-overlay/place-beside';
import { MarkColoursComponent } from '#app/components/runners/mark-colours/mark-colours.component';

/** What was tapped before the picker asked to go: a colour, the hidden eye, or neither. */
export interface FavChoice {
  color?: FavColor;
  hide?: Event;
}

/**
 * The colour picker that a host opens for a marker's `showFav`. It stores nothing: the host hands the choice to the
 * marker's `setColor` or `toggleHide`.
 *
 *     <horse-fav #marker [horse]="horse" (showFav)="place = $event" />
 *     @if (place) {
 *       <colour-picker [horse]="horse" [position]="place.position" [pointerPos]="place.pointerPos"
 *         (closed)="place = undefined; marker.choose($event)" />
 *     }
 */
@Component({
  selector: 'colour-picker',
  imports: [AnchoredOverlayComponent, MarkColoursComponent, TranslatePipe],
  template: `
    <app-anchored-overlay
      [label]="'markHorse' | translate"
      [anchor]="anchor"
      [position]="position"
      [pointerPos]="pointerPos"
      (closed)="closed.emit({})"
    >
      <mark-colours
        [type]="markOf(horse).type"
        [color]="markOf(horse).color"
        (colorTapped)="closed.emit({ color: $event })"
        (hideTapped)="closed.emit({ hide: $event })"
      />
    </app-anchored-overlay>
  `,
})
export class ColourPickerComponent {
  @Input({ required: true }) horse!: MarkFields;
  /** The tapped thing, where there is no place from a marker. */
  @Input() anchor?: Element;
  @Input() position?: Placement['position'];
  @Input() pointerPos?: PointerPos;
  @Output() readonly closed = new EventEmitter<FavChoice>();

  protected readonly markOf = markOf;
}
