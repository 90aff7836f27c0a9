/*
 * Sets up a runner table with what each horse has done at this race's distance, and over all
 * distances as an extra column. `read` gets one set of rows that holds both records, and
 * `placesOf` picks the fields of one or the other. The three main columns each bring an order,
 * while the extra one has none.
 */
import { Component } from '@angular/core';
import { percent } from '#app/components/statistics/statistics-table/percent';
import {
  RUNNER_TABLE_PARTS,
  RunnerTable,
  type StatColumn,
} from '#app/components/statistics/statistics-table/runner-table';
import { type SameDistanceResult } from '#app/providers/data/racing-data/queries/race-statistics';
import { Constants } from '#app/util/constants';
import { StatComponent } from '#app/util/enums/index';
import { placesInStarts } from '#app/util/helpers/race-labels';

/** What each runner has done at the distance, and over all. */
@Component({
  selector: 'stat-same-dist-simple',
  imports: RUNNER_TABLE_PARTS,
  templateUrl: '../statistics-table/runner-table.html',
  styleUrl: '../statistics-table/runner-table.scss',
})
export class StatSameDistSimpleComponent extends RunnerTable<SameDistanceResult> {
  readonly id = StatComponent.SameDistSimple;
  override readonly note = 'statSameDistSimpleComment';
  protected override readonly orderKey = Constants.STORAGE_KEY_STAT_SAME_DISTANCE_SORT_BY;
  override readonly columns: readonly StatColumn<SameDistanceResult>[] = [
    {
      head: 'statSameDistance',
      // Ordered by the counts themselves down to the fourth places, so the number of starts plays
      // no part in it.
      value: (row) => placesOf(row, 'Distance'),
      order: {
        name: 'Same',
        by: [
          '-horseDistanceFirstPosCount',
          '-horseDistanceSecondPosCount',
          '-horseDistanceThirdPosCount',
          '-horseDistanceFourthPosCount',
        ],
      },
    },
    {
      head: 'statWinRate',
      // Equal win rates are settled by the place rate, and the next column does it the other way
      // round.
      value: ({ wPercent }) => percent(wPercent),
      order: { name: 'Win', by: ['-wPercent', '-pPercent'] },
    },
    {
      head: 'statPlaceRate',
      value: ({ pPercent }) => percent(pPercent),
      order: { name: 'Place', by: ['-pPercent', '-wPercent'] },
    },
    { head: 'statAllDistances', value: (row) => placesOf(row, ''), isExtra: true },
  ];

  protected read(): Promise<SameDistanceResult[]> {
    return this.db.getHorseDistanceResultByRaceID(this.raceId);
  }
}

/**
 * Puts field names together from its argument: 'Distance' leads to `horseDistanceRaceCount` and
 * `horseDistanceFirstPosCount`. A field renamed in the query has to keep this pattern.
 */
function placesOf(row: SameDistanceResult, distance: 'Distance' | ''): string | null {
  const starts = row[`horse${distance}RaceCount`];
  // Zero starts and a missing count end alike, in null, so no places are shown for a horse that
  // has not run.
  if (!starts) return null;
  const places = (['First', 'Second', 'Third', 'Fourth'] as const).map(
    (place) => row[`horse${distance}${place}PosCount`],
  );
  // At the distance, a row with `showStar` set gets a star before its places.
  return `${distance && row.showStar ? '★ ' : ''}${placesInStarts(places, starts)}`;
}
