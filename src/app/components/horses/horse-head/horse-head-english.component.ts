import { ChangeDetectionStrategy, Component } from '@angular/core';
import { type Odd } from '#app/model/odd';
import { HORSE_HEAD_PARTS, HorseHead } from './horse-head';

/** The head of a horse's page in English, where names are long. */
@Component({
  selector: 'in-race-horse-detail-header-eng',
  imports: HORSE_HEAD_PARTS,
  templateUrl: './horse-head.html',
  styleUrl: './horse-head.scss',
  host: { class: 'english' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InRaceHorseDetailHeaderEngComponent extends HorseHead {
  protected readonly isEnglish = true;
  private win?: Odd | null;
  private place?: Odd | null;

  /** New odds are new records on the horse, and the boxes that show them are drawn with the head. */
  override ngDoCheck(): void {
    super.ngDoCheck();
    const { Win, Place } = this.horse ?? {};
    if (Win === this.win && Place === this.place) return;
    this.win = Win;
    this.place = Place;
    this.changes.markForCheck();
  }
}
