import { Component } from '@angular/core';
import { type Person } from '#app/components/statistics/statistics-table/person-name.component';
import { placeColumns } from '#app/components/statistics/statistics-table/place-columns';
import { RUNNER_TABLE_PARTS, RunnerTable } from '#app/components/statistics/statistics-table/runner-table';
import { type StatFilter } from '#app/components/statistics/statistics-table/stat-table-header.component';
import { type StatBox } from '#app/components/statistics/statistics-table/statistics-table';
import { type JockeyTrainerResult } from '#app/providers/data/racing-data/queries/jockey-statistics';
import { Constants } from '#app/util/constants';
import { StatComponent } from '#app/util/enums/index';

const {
  STORAGE_KEY_QUINELLA_JT_COMBO_300_RACES_FILTER: RECENT,
  STORAGE_KEY_QUINELLA_JT_COMBO_CURRENT_SEASON_FILTER: THIS_SEASON,
  STORAGE_KEY_QUINELLA_JT_COMBO_PREVIOUS_SEASON_FILTER: LAST_SEASON,
} = Constants;

/** How each runner's jockey has done for its trainer: in the last 300 races, or in one season or two. */
@Component({
  selector: 'stat-quinella-jockey-trainer-combo',
  imports: RUNNER_TABLE_PARTS,
  templateUrl: '../statistics-table/runner-table.html',
  styleUrl: '../statistics-table/runner-table.scss',
})
export class StatQuinellaJockeyTrainerComboComponent extends RunnerTable<JockeyTrainerResult> {
  readonly id = StatComponent.QuinellaJockeyTrainerCombo;
  override readonly subject = 'statJockeyAndTrainer';
  protected override readonly orderKey = Constants.STORAGE_KEY_STAT_JOCKEY_TRAINER_SORT_BY;
  override readonly columns = placeColumns<JockeyTrainerResult>();
  override readonly boxes: readonly StatBox[] = [
    { key: RECENT, label: 'stat300Races' },
    { key: THIS_SEASON, label: 'statThisSeason', isOffAtFirst: true },
    { key: LAST_SEASON, label: 'statLastSeason', isOffAtFirst: true },
  ];

  protected read(): Promise<JockeyTrainerResult[]> {
    const seasonsAgo = [THIS_SEASON, LAST_SEASON].flatMap((box, ago) => (this.isTicked(box) ? ago : []));
    return this.db.getJockeyTrainerResults(this.raceId, this.isTicked(RECENT) ? 'recent' : { seasonsAgo });
  }

  protected override peopleOf(row: JockeyTrainerResult): Person[] {
    return [
      { name: row.JockeyName, short: row.JockeyNameAbbr },
      { name: row.TrainerName, short: row.TrainerNameAbbr },
    ];
  }

  /** The 300 races reach over the seasons: it is either them or seasons. */
  protected override tick(box: StatFilter): void {
    if (box.checked)
      for (const other of box.name === RECENT ? [THIS_SEASON, LAST_SEASON] : [RECENT])
        this.storage.set(other, '0');
    super.tick(box);
  }
}
