import { ChangeDetectionStrategy, Component } from '@angular/core';
import { HORSE_ROW_CELLS, HorseRow } from './horse-row';

/** One horse as a row, in English: the name has a line for itself, the jockey leads the next. */
@Component({
  selector: 'horse-eng',
  imports: HORSE_ROW_CELLS,
  templateUrl: './horse-row.html',
  styleUrl: './horse-row.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'english' },
})
export class HorseEngComponent extends HorseRow {
  protected readonly isEnglish = true;
}
