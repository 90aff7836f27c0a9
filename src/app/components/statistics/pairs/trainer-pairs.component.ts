/*
 * Fits the shared table of pairs to trainers by giving it the kind of person, the two season boxes
 * and the key of the stored order. Reading, odds and taps are all left to `PairTable`.
 */
import { Component } from '@angular/core';
import { type StatBox } from '#app/components/statistics/statistics-table/statistics-table';
import { Constants } from '#app/util/constants';
import { StatComponent } from '#app/util/enums/index';
import { PAIR_TABLE_PARTS, PairTable } from './pair-table';

/** Trainers who come in together. */
@Component({
  selector: 'stat-quinella-trainer-combo',
  imports: PAIR_TABLE_PARTS,
  templateUrl: './pair-table.html',
  styleUrls: ['../statistics-table/runner-table.scss', './pair-table.scss'],
})
export class StatQuinellaTrainerComboComponent extends PairTable {
  readonly id = StatComponent.QuinellaTrainerCombo;
  /**
   * Becomes part of names: the base class builds `getQuinellaTrainerCombo` and `TrainerName1` from
   * it.
   */
  protected readonly person = 'Trainer';
  protected override readonly orderKey = Constants.STORAGE_KEY_STAT_TRAINER_PAIRS_SORT_BY;
  /**
   * `read` takes them by position, this season first.
   */
  readonly boxes: readonly [StatBox, StatBox] = [
    { key: Constants.STORAGE_KEY_QUINELLA_TRAINER_COMBO_CURRENT_SEASON_FILTER, label: 'statThisSeason' },
    { key: Constants.STORAGE_KEY_QUINELLA_TRAINER_COMBO_PREVIOUS_SEASON_FILTER, label: 'statLastSeason' },
  ];
}
