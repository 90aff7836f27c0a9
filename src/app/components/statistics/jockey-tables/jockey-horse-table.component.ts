/*
 * Sets up a runner table with the record of each jockey on the very horse he rides in this race.
 * It differs from the table by draw in its query, its stored order and its columns, which here are
 * the shared place columns alone.
 */
import { Component } from '@angular/core';
import { type Person } from '#app/components/statistics/statistics-table/person-name.component';
import { placeColumns } from '#app/components/statistics/statistics-table/place-columns';
import { RUNNER_TABLE_PARTS, RunnerTable } from '#app/components/statistics/statistics-table/runner-table';
import { type JockeyRecord } from '#app/providers/data/racing-data/queries/jockey-statistics';
import { Constants } from '#app/util/constants';
import { StatComponent } from '#app/util/enums/index';

/** How each runner's jockey has done on it. */
@Component({
  selector: 'stat-jockey-simple',
  imports: RUNNER_TABLE_PARTS,
  templateUrl: '../statistics-table/runner-table.html',
  styleUrl: '../statistics-table/runner-table.scss',
})
export class StatJockeySimpleComponent extends RunnerTable<JockeyRecord> {
  readonly id = StatComponent.JockeySimple;
  override readonly subject = 'jockey';
  protected override readonly orderKey = Constants.STORAGE_KEY_STAT_JOCKEY_HORSE_SORT_BY;
  /**
   * Called without a callback, so these columns get no way from this table to the races behind the
   * figures.
   */
  override readonly columns = placeColumns<JockeyRecord>();

  protected read(): Promise<JockeyRecord[]> {
    return this.db.getJockeyHorseStatistics(this.raceId);
  }

  /**
   * A list even for one person, since the table of jockeys and trainers names two in the same
   * place.
   */
  protected override peopleOf({ JockeyName, JockeyNameAbbr }: JockeyRecord): Person[] {
    return [{ name: JockeyName, short: JockeyNameAbbr }];
  }
}
