/*
 * Turns days of past races into entries for the chooser, each known by its date, with course,
 * track and night or day as notes; their order and number stay the same.
 */
import { type DayToChoose } from '#app/components/controls/day-chooser/day-choices';
import { type RaceHistoryDay } from '#app/providers/data/racing-data/queries/race-history';
import { RaceCourseShort, RaceTrackShort } from '#app/util/enums/course';

export interface RaceDay extends RaceHistoryDay, DayToChoose {}

/** For the chooser. */
export const daysToChoose = (days: readonly RaceHistoryDay[]): RaceDay[] =>
  days.map((day) => ({
    ...day,
    id: day.RaceDate,
    notes: [
      RaceCourseShort[day.RaceCourse]!,
      RaceTrackShort[day.RaceTrack]!,
      day.isNightRace ? 'nightRaceShort' : 'dayRaceShort',
    ],
  }));
