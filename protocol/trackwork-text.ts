/**
 * The training records as text ("trackwork.csv"): a first line with these names, then one record a line, its fields
 * between commas. A field that holds a comma, a quote or a line break stands in double quotes, with quotes doubled.
 */
export const TRACKWORK_TEXT_COLUMNS = [
  'HorseID',
  'WorkoutDate',
  'WorkoutDisplayType',
  'WorkoutTypeID',
  'WorkoutTrackID',
  'WorkoutTrack',
  'JockeyName',
  'JockeyAbbrName',
  'HorseGearMatch',
  'TrackworkSectionTime1',
  'TrackworkSectionTime2',
  'TrackworkSectionTime3',
  'TrackworkSectionTime4',
  'TrackworkCumulativeTime',
] as const;

export function trackworkLine(values: readonly (string | number | null | undefined)[]): string {
  return values
    .map((value) => {
      const text = String(value ?? '');
      return /[",\n]/.test(text) ? `"${text.replace(/"/g, '""')}"` : text;
    })
    .join(',');
}
