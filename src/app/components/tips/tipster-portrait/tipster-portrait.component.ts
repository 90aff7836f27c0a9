import { Component, EventEmitter, Input, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

const NO_PICTURE = 'assets/imgs/noTipsterIcon.svg';
/** The least score for each cap, best first. */
const CAPS = [
  [80, 'assets/imgs/tipster-cap-gold.svg'],
  [60, 'assets/imgs/tipster-cap-silver.svg'],
  [40, 'assets/imgs/tipster-cap-bronze.svg'],
] as const;

/** A tipster's face, crowned by the best score so far, with word of new tips along its foot. */
@Component({
  selector: 'bramwix-avatar',
  imports: [TranslatePipe],
  templateUrl: './tipster-portrait.component.html',
  styleUrl: './tipster-portrait.component.scss',
})
export class BramwixAvatarComponent {
  /** Width and height in pixels. */
  @Input() size = 50;
  @Input() tipsterScore?: number | null;
  @Input() name = '';
  @Input() picture = NO_PICTURE;
  @Input() isTipPublished = false;
  /** The word of new tips was tapped. */
  @Output() readonly tipsTapped = new EventEmitter<void>();

  /** Empty below the lowest cap. */
  getProfileHighestScoreCap(): string {
    return CAPS.find(([least]) => (this.tipsterScore ?? 0) >= least)?.[1] ?? '';
  }

  btnClicked(): void {
    this.tipsTapped.emit();
  }

  protected pictureFailed(): void {
    this.picture = NO_PICTURE;
  }
}
