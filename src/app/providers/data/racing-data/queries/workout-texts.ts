import { type Workout } from '#app/model/workout';
import { jockeyAbbrOf, jockeyNameOf } from '#app/util/constants/sql/names';
import { Util } from '#app/util/util';
import { getDisplayRunOrder } from './form-records';

type Formatted = Extract<keyof Workout, `Formatted${string}`>;

/** What the statement below gives. */
export interface WorkoutRow extends Omit<Workout, Formatted | 'HorseGearList' | 'TrialRunOrderFull'> {
  HorseGearMatch: string | null;
  TrialRunOrder1: number | null;
  TrialRunOrder2: number | null;
  TrialRunOrder3: number | null;
  TrialRunOrder4: number | null;
  BarrierTrialFinishTime: number | null;
  RunnerName: string | null;
  RunnerAbbrName: string | null;
}

/** The workouts of a statement with the race or the barrier trial that each one was. */
export const RUN_OF_WORK = (workouts: string) => `
  SELECT Work.*, Trial.TrackCondition AS TrialTrackCondition, Censored,
    ${[1, 2, 3, 4].map((call) => `Trialled.RunOrder${call} AS TrialRunOrder${call}`).join(', ')},
    Trialled.FinishTime AS BarrierTrialFinishTime,
    coalesce(Trialled.FinishPlace, Ran.FinishPlace) AS FinishPlace,
    ${jockeyNameOf('coalesce(Trialled.JockeyID, Ran.JockeyID)')} AS RunnerName,
    ${jockeyAbbrOf('coalesce(Trialled.JockeyID, Ran.JockeyID)')} AS RunnerAbbrName
  FROM (${workouts}) AS Work
  LEFT JOIN BarrierTrial AS Trial ON Trial.ID = Work.BarrierTrialID
  LEFT JOIN BarrierTrialHorse AS Trialled ON Trialled.BarrierTrialID = Trial.ID AND Trialled.HorseID = Work.HorseID
  LEFT JOIN Race ON Race.ID = Work.RaceID
  LEFT JOIN RaceHorse AS Ran ON Ran.RaceID = Race.ID AND Ran.HorseID = Work.HorseID
  ORDER BY WorkoutDate, Work.ID`;

export function describe(row: WorkoutRow): Workout {
  const [TrialRunOrderFull, isGallop] = [
    getDisplayRunOrder({
      RunOrder1: row.TrialRunOrder1,
      RunOrder2: row.TrialRunOrder2,
      RunOrder3: row.TrialRunOrder3,
      RunOrder4: row.TrialRunOrder4,
    }),
    row.WorkoutDisplayType === 'Gallop',
  ];
  const time = (hundredths: number | null) => (isGallop ? Util.convertTime(hundredths) : '');
  return {
    ...row,
    JockeyName: row.RunnerName ?? row.JockeyName,
    JockeyAbbrName: row.RunnerAbbrName ?? row.JockeyAbbrName,
    HorseGearList: row.HorseGearMatch?.split('/').filter(Boolean) ?? [],
    FormattedTrackworkSectionTime1: time(row.TrackworkSectionTime1),
    FormattedTrackworkSectionTime2: time(row.TrackworkSectionTime2),
    FormattedTrackworkSectionTime3: time(row.TrackworkSectionTime3),
    FormattedTrackworkSectionTime4: time(row.TrackworkSectionTime4),
    FormattedTrackworkCumulativeTime: time(row.TrackworkCumulativeTime),
    TrialRunOrderFull,
    FormattedBarrierTrialFinishTime: Util.convertTime(row.BarrierTrialFinishTime),
  };
}
