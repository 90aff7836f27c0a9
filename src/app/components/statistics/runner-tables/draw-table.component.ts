/*
 * Lists the runners with the record of the draw they start from: win, quinella and place rates,
 * and the places they are made of. The base class calls `read` for the race, sorts the rows by the
 * `order` of the chosen column and takes the figures from `columns`. The win order comes first
 * among the columns that have one, so it holds until the user has chosen another.
 */
import { Component } from '@angular/core';
import {
  RUNNER_TABLE_PARTS,
  RunnerTable,
  type StatColumn,
} from '#app/components/statistics/statistics-table/runner-table';
import { type DrawStatistics } from '#app/providers/data/racing-data/queries/race-statistics';
import { Constants } from '#app/util/constants';
import { StatComponent } from '#app/util/enums/index';
import { percent } from '#app/components/statistics/statistics-table/percent';
import { placesInStarts } from '#app/util/helpers/race-labels';

/** How each runner's draw has done at the distance, whoever started from it. */
@Component({
  selector: 'stat-draw-stat',
  imports: RUNNER_TABLE_PARTS,
  templateUrl: '../statistics-table/runner-table.html',
  styleUrl: '../statistics-table/runner-table.scss',
})
export class StatDrawStatComponent extends RunnerTable<DrawStatistics> {
  readonly id = StatComponent.DrawStat;
  protected override readonly orderKey = Constants.STORAGE_KEY_STAT_DRAW_SORT_BY;
  override readonly columns: readonly StatColumn<DrawStatistics>[] = [
    { head: 'raceCardStatDraw', value: ({ Draw }) => Draw },
    {
      head: 'statWinRate',
      // A rate of 0 shows as 0%; null or a negative rate gives null, which counts as no figure.
      value: ({ WinPercentage }) => percent(WinPercentage),
      order: { name: 'WIN', by: ['-WinPercentage', '-PlacePercentage'] },
    },
    {
      head: 'statQuinellaRate',
      isExtra: true,
      value: ({ QuinellaPercentage }) => percent(QuinellaPercentage),
      order: { name: 'QUINELLA', by: ['-QuinellaPercentage', '-WinPercentage'] },
    },
    {
      head: 'statPlaceRate',
      value: ({ PlacePercentage }) => percent(PlacePercentage),
      order: { name: 'PLACE', by: ['-PlacePercentage', '-WinPercentage'] },
    },
    {
      head: 'statPlacesOfStarts',
      // Without starts the cell is null, not 0 places in 0. Equal places are ordered by `Total`
      // upwards: 2-1-0 in 10 starts stands above 2-1-0 in 15.
      value: ({ WinCount, FirstRunnerUpCount, SecondRunnerUpCount, Total }) =>
        Total ? placesInStarts([WinCount, FirstRunnerUpCount, SecondRunnerUpCount], Total) : null,
      order: { name: 'FIRST', by: ['-WinCount', '-FirstRunnerUpCount', '-SecondRunnerUpCount', 'Total'] },
    },
  ];

  protected read(): Promise<DrawStatistics[]> {
    return this.db.getDrawStatistics(this.raceId);
  }
}
