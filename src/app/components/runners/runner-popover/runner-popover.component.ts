import { Component, EventEmitter, Input, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AnchoredOverlayComponent } from '#app/components/controls/anchored-overlay/anchored-overlay.component';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { HorseLinkDirective } from '#app/components/horses/horse-link/horse-link.directive';
import { WinPlaceComponent } from '#app/components/odds/win-place/win-place.component';
import { HorseFavComponent } from '#app/components/runners/mark-button/mark-button.component';
import { type RaceCardHorse } from '#app/model/race-card-horse';
import { DrawNumberPipe } from '#app/pipes/draw-number.pipe';
import { type HorsePageParams } from '#app/providers/horses/horse-opener/horse-opener';
import { RunnerMarksComponent } from '#app/components/runners/runner-marks/runner-marks.component';
import { markOf } from '#app/providers/runners/horse-marks/horse-marks';
import { type PriorityMarks } from '#app/util/helpers/mark-icons';
import { Util } from '#app/util/util';

type Shown = 'DisplayHorseNum' | 'HorseName' | 'JockeyName' | 'TrainerName' | 'Draw' | 'FavType' | 'favColor';
type Odds = 'Win' | 'Place' | 'WinExtra' | 'PlaceExtra';
export type Runner = Pick<RaceCardHorse, 'RaceID' | 'HorseID' | 'Scratched' | 'FinishPlace' | Shown | Odds> &
  PriorityMarks;

/**
 * Who a runner is, its odds, the colours to mark it with and the way to its page: for screens whose rows have no room
 * for all that. It works on the host's own record, which shows the mark at once. What else the host knows
 * of the runner stands inside.
 */
@Component({
  selector: 'jockey-trainer-popover',
  imports: [
    AnchoredOverlayComponent,
    HorseFavComponent,
    HorseLinkDirective,
    IconComponent,
    DrawNumberPipe,
    RunnerMarksComponent,
    TranslatePipe,
    WinPlaceComponent,
  ],
  templateUrl: './runner-popover.component.html',
  styleUrl: './runner-popover.component.scss',
})
export class JockeyTrainerPopoverComponent {
  @Input({ required: true }) horse!: Runner;
  /** What was tapped. */
  @Input({ required: true }) anchor!: Element;
  /** Picture of its place, from hosts that know whether the user wants to see it. */
  @Input() medal?: string;
  /** What else the horse's page is opened with. */
  @Input() page?: Partial<HorsePageParams>;
  /** Also when the horse is marked, which is all there was to do. */
  @Output() readonly closePopup = new EventEmitter<void>();

  protected get tint(): string {
    const { type: Type, color: Color } = markOf(this.horse);
    return Util.getFavouriteType({ Type, Color }) ?? '';
  }
}
