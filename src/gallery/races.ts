/*
 * Makes one race record from a number, with labels for date, track and distance derived from the
 * same values as the raw fields.
 */
import { type RaceInfo, type RaceTab } from '#app/providers/data/racing-data/queries/races';
import { Util } from '#app/util/util';

/** A race as both lists of its meeting have it. Without other orders it starts in an hour. */
export function sampleRace(
  raceNum: number,
  given: Partial<RaceInfo & RaceTab> = {},
  start = Util.addMinutes(Util.raceNowDate(), 60),
): RaceInfo & RaceTab {
  // Taken out first so that the labels follow a given track or distance; race 5 without one gets
  // track 2. To move the date, pass start: a RaceDate in given would leave FormattedRaceDate
  // behind.
  const { RaceTrack = raceNum % 3, RaceDistance = 3 } = given;
  const startsAt = Util.getCurrentDateTimeWithParams(start);
  return {
    RaceID: raceNum,
    RaceNum: raceNum,
    KeyRace: 0,
    Class: 4,
    RaceCourse: 0,
    RaceTrack,
    RaceDistance,
    RaceDate: startsAt,
    RaceDateTime: startsAt,
    FormattedRaceDate: Util.convertDate2DDMMYY(startsAt),
    FormattedRaceTrack: Util.getRaceTrack(RaceTrack),
    IsOver: 0,
    TrackCondition: 1,
    PenetrometerReading: '2.75',
    DisplayRaceDistance: String(Util.getRaceDistance(RaceDistance)),
    DisplayRaceDistanceShort: String(Util.getRaceDistanceShort(RaceDistance)),
    raceCourseDisplayed: Util.getRaceCourseDisplayed(0, RaceTrack, RaceDistance),
    ...given,
  };
}
