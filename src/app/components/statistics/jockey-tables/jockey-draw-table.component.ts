/*
 * Sets up a runner table with the record of each runner's jockey from the runner's draw. `read`
 * gets the rows of the race, `columns` turns a row into cells, and `peopleOf` says whose record it
 * is. The draw itself stands first, and the place columns after it can open the races that a row
 * was counted from.
 */
import { Component, inject } from '@angular/core';
import { type Person } from '#app/components/statistics/statistics-table/person-name.component';
import { placeColumns } from '#app/components/statistics/statistics-table/place-columns';
import {
  RUNNER_TABLE_PARTS,
  RunnerTable,
  type StatColumn,
} from '#app/components/statistics/statistics-table/runner-table';
import { type JockeyDrawStatistics } from '#app/providers/data/racing-data/queries/jockey-statistics';
import { StatRecordsOpener } from '#app/providers/statistics/stat-records-opener/stat-records-opener';
import { Constants } from '#app/util/constants';
import { StatComponent } from '#app/util/enums/index';

/** How each runner's jockey has done from the draw that the runner has. */
@Component({
  selector: 'stat-jockey-draw',
  imports: RUNNER_TABLE_PARTS,
  templateUrl: '../statistics-table/runner-table.html',
  styleUrl: '../statistics-table/runner-table.scss',
})
export class StatJockeyDrawComponent extends RunnerTable<JockeyDrawStatistics> {
  private readonly opener = inject(StatRecordsOpener);

  readonly id = StatComponent.JockeyDraw;
  override readonly subject = 'jockey';
  override readonly note = 'statJockeyDrawNote';
  protected override readonly orderKey = Constants.STORAGE_KEY_STAT_JOCKEY_DRAW_SORT_BY;
  /**
   * The draw has no `order`, so it adds none to those of the place columns. The callback needs
   * both the race and the horse from the row, and it drops the promise of the opener with `void`:
   * nothing here waits for it or handles its failure.
   */
  override readonly columns: readonly StatColumn<JockeyDrawStatistics>[] = [
    { head: 'raceCardStatDraw', value: ({ Draw }) => Draw },
    ...placeColumns<JockeyDrawStatistics>(
      ({ RaceID, HorseID }) => void this.opener.openJockeyDraw({ raceID: RaceID, horseID: HorseID }),
    ),
  ];

  protected read(): Promise<JockeyDrawStatistics[]> {
    return this.db.getJockeyDrawStatistics(this.raceId);
  }

  protected override peopleOf({ JockeyName, JockeyNameAbbr }: JockeyDrawStatistics): Person[] {
    return [{ name: JockeyName, short: JockeyNameAbbr }];
  }
}
