import { Component, inject, Input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type RaceCardHorse } from '#app/model/race-card-horse';
import { FirstPaint } from '#app/providers/base/first-paint/first-paint';
import { type HideTags, HorseMarksProvider } from '#app/providers/runners/horse-marks/horse-marks';
import { SwipeRowComponent } from '#app/components/controls/swipe-row/swipe-row.component';
import { Constants } from '#app/util/constants';
import { type RowMark, rowMarkOf } from './swipe-to-mark';

const ENGLISH_TAGS: HideTags = ['horseEngsetHideHorseFav', 'horseEngsetHideHorseHide'];
const CHINESE_TAGS: HideTags = ['horsesetHideHorse1', 'horsesetHideHorse2'];

/**
 * What every horse row has around its cells: the tint of the user's mark, the swipe that changes it, and the stamp
 * of a scratched runner.
 */
@Component({
  selector: 'horse-frame',
  imports: [SwipeRowComponent, TranslatePipe],
  templateUrl: './horse-row-frame.component.html',
  styleUrl: './horse-row-frame.component.scss',
})
export class HorseFrameComponent {
  private readonly marks = inject(HorseMarksProvider);
  /** At a start of the app, the row comes before the buttons that lie behind it. */
  protected readonly firstPaint = inject(FirstPaint);

  @Input({ required: true }) horse!: RaceCardHorse;

  protected get mark(): RowMark {
    return rowMarkOf(this.horse);
  }

  /** The next colour, or back to normal for a hidden horse. */
  protected setFavHorse(): void {
    this.store(this.marks.nextColor(this.horse));
  }

  /** A favourite loses its colour, any other horse is hidden. */
  protected setHideHorse(): void {
    this.store(this.marks.hide(this.horse, Constants.isEnglish() ? ENGLISH_TAGS : CHINESE_TAGS));
  }

  private store(change: Promise<unknown>): void {
    // The row has its old mark back by then, and the user has been told.
    change.catch((error) => console.error('[HorseFrameComponent]', error));
  }
}
