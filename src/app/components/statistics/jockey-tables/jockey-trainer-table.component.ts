/*
 * Sets up a runner table with the record of each jockey and trainer as partners, over a period
 * that the user picks with three boxes. The boxes keep their state in storage, `tick` sees to it
 * that the 300 races and the seasons are never combined, and `read` works out the period from
 * storage anew on each call.
 */
import { Component } from '@angular/core';
import { type Person } from '#app/components/statistics/statistics-table/person-name.component';
import { placeColumns } from '#app/components/statistics/statistics-table/place-columns';
import { RUNNER_TABLE_PARTS, RunnerTable } from '#app/components/statistics/statistics-table/runner-table';
import { type JockeyTrainerResult } from '#app/providers/data/racing-data/queries/jockey-statistics';
import { Constants } from '#app/util/constants';
import { StatComponent } from '#app/util/enums/index';
import { partnersPeriod, RECENT, SEASONS } from './partners';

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
  override readonly boxes = [RECENT, ...SEASONS];

  protected read(): Promise<JockeyTrainerResult[]> {
    return this.db.getJockeyTrainerResults(this.raceId, partnersPeriod(this.storage));
  }

  protected override peopleOf(row: JockeyTrainerResult): Person[] {
    return [
      { name: row.JockeyName, short: row.JockeyNameAbbr },
      { name: row.TrainerName, short: row.TrainerNameAbbr },
    ];
  }

  /** The 300 races reach over the seasons: it is either them or seasons. */
  protected override tick(name: string): void {
    // Only ticking clears the other side; unticking leaves it as it is. With the 300 races on, a
    // tap on last season first stores '0' for them, and the base class then ticks the season,
    // which gives `seasonsAgo: [1]`. The '0' has to be written out, because the 300 races count as
    // ticked while nothing is stored.
    if (!this.isTicked(name))
      for (const { key } of name === RECENT.key ? SEASONS : [RECENT]) this.storage.set(key, '0');
    // Comes last, so that whatever the base class reads from storage already has the other side
    // off.
    super.tick(name);
  }
}
