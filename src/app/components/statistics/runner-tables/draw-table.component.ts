import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { StatTableHeaderComponent } from '#app/components/statistics/statistics-table/stat-table-header.component';
import { StatisticsTable } from '#app/components/statistics/statistics-table/statistics-table';
import { type DrawStatistics } from '#app/providers/data/racing-data/queries/race-statistics';
import { Constants } from '#app/util/constants';
import { StatComponent } from '#app/util/enums/index';

/** How each runner's draw has done at the distance, whoever started from it. */
@Component({
  selector: 'stat-draw-stat',
  imports: [StatTableHeaderComponent, TranslatePipe],
  templateUrl: '../statistics-table/runner-table.html',
  styleUrl: '../statistics-table/runner-table.scss',
})
export class StatDrawStatComponent extends StatisticsTable<DrawStatistics> {
  readonly id = StatComponent.DrawStat;
  protected readonly orderKey = Constants.STORAGE_KEY_STAT_DRAW_SORT_BY;
  readonly columns = [
    { head: 'raceCardStatDraw', value: ({ Draw }: DrawStatistics) => Draw },
    { head: 'statFirsts', value: ({ WinCount }: DrawStatistics) => WinCount },
    { head: 'statStarts', value: ({ Total }: DrawStatistics) => Total },
    {
      head: 'statWinRate',
      value: ({ WinPercentage }: DrawStatistics) => WinPercentage && `${WinPercentage}%`,
      order: { name: 'WIN', by: ['-WinPercentage'] },
    },
    {
      head: 'statPlaceRate',
      value: ({ PlacePercentage }: DrawStatistics) => PlacePercentage && `${PlacePercentage}%`,
      order: { name: 'PLACE', by: ['-PlacePercentage'] },
    },
  ];

  protected read(): Promise<DrawStatistics[]> {
    return this.db.getDrawStatistics(this.raceId);
  }
}
