/*
 * Shows each runner's rating and its advantage in points for a win and for a place, each above the
 * range of ratings it comes from. The advantages can be sorted, the win one by default; the rating
 * cannot. `pointsOf` and `rangeOf` turn the raw fields into what the cells show.
 */
import { Component } from '@angular/core';
import {
  RUNNER_TABLE_PARTS,
  RunnerTable,
  type StatColumn,
} from '#app/components/statistics/statistics-table/runner-table';
import { type RatingRow } from '#app/providers/data/racing-data/queries/race-statistics';
import { Constants } from '#app/util/constants';
import { StatComponent } from '#app/util/enums/index';

/** How each runner's rating of today stands to those off which it has won and been placed. */
@Component({
  selector: 'stat-horse-rating',
  imports: RUNNER_TABLE_PARTS,
  templateUrl: '../statistics-table/runner-table.html',
  styleUrl: '../statistics-table/runner-table.scss',
})
export class StatHorseRatingComponent extends RunnerTable<RatingRow> {
  readonly id = StatComponent.HorseRating;
  override readonly note = 'statRatingNote';
  protected override readonly orderKey = Constants.STORAGE_KEY_STAT_HORSE_RATING_SORT_BY;
  override readonly columns: readonly StatColumn<RatingRow>[] = [
    {
      head: 'statRating2',
      // Null, 0 and negative ratings all count as no rating.
      value: ({ HorseRating }) => (HorseRating && HorseRating > 0 ? HorseRating : null),
    },
    {
      head: 'statWAdv',
      value: ({ WAdv, WRange }) => pointsOf(WAdv, WRange),
      source: ({ WRange }) => rangeOf(WRange),
      order: { name: 'W_ADV', by: ['-WAdv', '-PAdv'] },
    },
    {
      head: 'statPAdv',
      value: ({ PAdv, PRange }) => pointsOf(PAdv, PRange),
      source: ({ PRange }) => rangeOf(PRange),
      order: { name: 'P_ADV', by: ['-PAdv'] },
    },
  ];

  protected read(): Promise<RatingRow[]> {
    return this.db.getStatRating(this.raceId);
  }
}

/**
 * A range of "0-0" leaves the line below the figure empty.
 */
const rangeOf = (range: string) => (range === '0-0' ? null : range);

/**
 * With a range of "52-60", 5 becomes "+5", while -3, 0 and null stay as they are. With "0-0" even
 * 5 goes without its sign.
 */
const pointsOf = (points: number | null, range: string) =>
  rangeOf(range) && points && points > 0 ? `+${points}` : points;
