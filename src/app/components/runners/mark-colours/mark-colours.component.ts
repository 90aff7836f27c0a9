/*
 * Draws the colours and the eye and reports taps, without storing or changing a mark. What is
 * pressed follows from the type and colour that the host binds, so a tap shows only once the host
 * has passed the new mark back in.
 */
import { Component, EventEmitter, Input, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Constants } from '#app/util/constants';
import { FavColor, HORSE_FAV_TYPE } from '#app/util/enums/index';

/** The six colours and the hidden eye: as a grid in a popover, or in one line. */
@Component({
  selector: 'mark-colours',
  imports: [TranslatePipe],
  templateUrl: './mark-colours.component.html',
  styleUrl: './mark-colours.component.scss',
})
export class MarkColoursComponent {
  @Input() type: HORSE_FAV_TYPE = HORSE_FAV_TYPE.NORMAL;
  /** The colour of a favourite. */
  @Input() color = -1;
  @Input() isOneline = false;

  @Output() readonly colorTapped = new EventEmitter<FavColor>();
  /**
   * Hands on the event itself, so that the host can stop it.
   */
  @Output() readonly hideTapped = new EventEmitter<Event>();

  protected readonly HORSE_FAV_TYPE = HORSE_FAV_TYPE;
  /**
   * Tests tap these by position, so a new order changes what they hit.
   */
  protected readonly colors = [
    { color: FavColor.Yellow, style: 'yellow', name: 'markYellow' },
    { color: FavColor.Pink, style: 'pink', name: 'markPink' },
    { color: FavColor.Green, style: 'green', name: 'markGreen' },
    { color: FavColor.Orange, style: 'orange', name: 'markOrange' },
    { color: FavColor.Blue, style: 'blue', name: 'markBlue' },
    { color: FavColor.Purple, style: 'purple', name: 'markPurple' },
  ];

  protected get itemClass(): string {
    return Constants.isEnglish() ? 'favItemEn' : 'favItem';
  }

  /**
   * A colour counts only for a favourite: a normal horse with green left over has no item pressed.
   */
  protected isChosen(color: FavColor): boolean {
    return this.type === HORSE_FAV_TYPE.FAV && this.color === color;
  }
}
