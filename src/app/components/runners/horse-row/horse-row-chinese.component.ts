import { ChangeDetectionStrategy, Component } from '@angular/core';
import { HORSE_ROW_CELLS, HorseRow } from './horse-row';

/** One horse as a row, in Chinese: names are short, so the facts stand beside them. */
@Component({
  selector: 'horse',
  imports: HORSE_ROW_CELLS,
  templateUrl: './horse-row.html',
  styleUrl: './horse-row.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HorseComponent extends HorseRow {
  protected readonly isEnglish = false;
}
