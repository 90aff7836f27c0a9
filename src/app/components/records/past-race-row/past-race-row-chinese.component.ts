/*
 * Sets the language for PastRaceRow, which works out the values that the template shows.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { PAST_RACE_ROW_PARTS, PastRaceRow } from './past-race-row';

/** One past race of a horse, in Chinese. */
@Component({
  selector: 'horse-form-records-race',
  imports: PAST_RACE_ROW_PARTS,
  templateUrl: './past-race-row.html',
  styleUrl: './past-race-row.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HorseFormRecordsRaceComponent extends PastRaceRow {
  /**
   * Makes the base fill gaps with MISSING and keep the rating change.
   */
  protected readonly isEnglish = false;
}
