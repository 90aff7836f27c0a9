import { textOf } from './names';

const TIMES = ['SectionTime', 'CumulativeTime'].flatMap((name) =>
  [1, 2, 3, 4, 5, 6].map((section) => `${name}${section}`),
);

/** What is known of a race as a whole after it was run. Binds the race. */
export function SQL_RACE_HISTORY_INFO(): string {
  return `
    SELECT Race.ID AS RaceID, DATE(RaceDateTime) AS RaceDate, RaceNum, RaceCourse, Track, RaceDistance, Class, RaceClass,
      ${textOf('Race.RaceNameMsgID')} AS RaceName, SeasonRaceNum, Censored, TrackCondition, PenetrometerReading,
      CleggHammerReading, RunningPosPhoto, PaceColour, ${TIMES.join(', ')}
    FROM Race WHERE Race.ID = ?`;
}
