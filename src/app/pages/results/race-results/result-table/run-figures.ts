/*
 * Turns a runner into the labelled figures that the run details list, in the order in which they
 * are shown.
 */
import { type Figure } from '#app/components/horses/horse-figure/horse-figures';
import { type RunnerResult } from '#app/providers/data/racing-data/queries/race-results';

/** What a phone has no columns for. For the rating, some tablets have none either. */
export function figuresOf(run: RunnerResult): (Figure & { hasColumn: boolean })[] {
  // Null, an empty text and 0 all become "--": a weight of 0 reads "--", one of 126 reads "126".
  // The rating alone passes false for hasColumn.
  const figure = (label: string, value: string | number | null, change = '', hasColumn = true) => ({
    label,
    value: String(value || '--'),
    change,
    hasColumn,
  });
  return [
    figure('trainer', run.TrainerName),
    figure('rowWeight', run.Weight, run.JockeyWeightDifferent),
    figure('rowRating', run.DisplayHorseRating, run.RatingChange, false),
    figure('rowBody', run.HorseWeight, run.HorseWeightDifferent),
    figure('rowGear', run.HorseGearList.join(' ')),
  ];
}
