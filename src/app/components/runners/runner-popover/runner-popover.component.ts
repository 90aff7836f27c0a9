import { Component, EventEmitter, Input, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AnchoredOverlayComponent } from '#app/components/controls/anchored-overlay/anchored-overlay.component';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { HorseLinkDirective } from '#app/components/horses/horse-link/horse-link.directive';
import { WinPlaceComponent } from '#app/components/odds/win-place/win-place.component';
import { HorseFavComponent } from '#app/components/runners/mark-button/mark-button.component';
import { type RaceCardHorse } from '#app/model/race-card-horse';
import { Util } from '#app/util/util';

/**
 * Who a runner is, its odds, the colours to mark it with and the way to its page: for screens whose rows have no room
 * for all that. It works on the host's own record, which shows the mark at once.
 */
@Component({
  selector: 'jockey-trainer-popover',
  imports: [
    AnchoredOverlayComponent,
    HorseFavComponent,
    HorseLinkDirective,
    IconComponent,
    TranslatePipe,
    WinPlaceComponent,
  ],
  templateUrl: './runner-popover.component.html',
  styleUrl: './runner-popover.component.scss',
})
export class JockeyTrainerPopoverComponent {
  @Input({ required: true }) horse!: RaceCardHorse;
  /** What was tapped. */
  @Input({ required: true }) anchor!: Element;
  /** Also when the horse is marked, which is all there was to do. */
  @Output() readonly closePopup = new EventEmitter<void>();

  protected get tint(): string {
    return Util.getFavouriteType(this.horse) ?? '';
  }
}
