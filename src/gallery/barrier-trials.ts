/*
 * Makes sample trial records for the gallery by laying a few differing fields over one complete
 * trial. Names, top horses and a comment come from samplePastRaces, and the displayed date and
 * course are worked out from each merged record.
 */
import { type BarrierTrialRecord } from '#app/model/barrier-trial';
import { Constants } from '#app/util/constants';
import { Util } from '#app/util/util';
import { samplePastRaces } from './past-races';

/** What a horse can meet with in trials, in the language on show. */
export function sampleTrials(): BarrierTrialRecord[] {
  // The first sample race is skipped; the second and third must exist, as the code below relies on
  // them.
  const [, second, third] = samplePastRaces();
  const trial = {
    TrialDate: '2025-12-16 06:00:00',
    Distance: 1600,
    IsAllWeather: 1,
    TrackType: 'allWeatherShort',
    RaceCourse: 0,
    TrackCondition: 9,
    BatchNo: 1,
    Draw: 5,
    FinishPlace: 2,
    TotalHorses: 9,
    JockeyName: second!.JockeyName,
    DisplayRunOrderExceptLast: '6\u00a05\u00a03\u00a0',
    DisplayLastRunOrder: '2',
    DisplayLoseLength: '1¼',
    DisplayFinishTime: '1.37.30',
    DisplayCumulativeTimeFull: '1.37.18',
    DisplayFirstFinishTime: '1.37.18',
    DisplayLastSectionTime: '24.01',
    DisplayTopThreeHorses: second!.displayTopThreeHorses,
    displayDeadHeat: [false, false, false],
    horseGearList: ['B', 'TT-', 'XB', 'H'],
    ResultType: 1,
    RunComment: second!.shortCommentList[1],
    DaysToNextRace: 12,
    Scratched: 0,
  };
  // Each entry names only what differs from the trial above. A field given as undefined also
  // overrides, so DaysToNextRace does not fall back to 12.
  const others = [
    { FinishPlace: 9, Draw: 21, DisplayLoseLength: '12¾', ResultType: 0, horseGearList: [], IsAllWeather: 0 },
    {
      FinishPlace: 3,
      Draw: null,
      DisplayTopThreeHorses: [...third!.displayTopThreeHorses.slice(0, 3), Constants.CHAR_TRIANGLE],
      displayDeadHeat: third!.displayDeadHeat,
      ResultType: 2,
      RaceCourse: 2,
      DaysToNextRace: undefined,
    },
    { FinishPlace: null, Scratched: 1, DisplayFinishTime: '', ResultType: null, RunComment: '' },
  ];
  // The empty object stands for the trial without changes, which makes four records with the ids 0
  // to 3.
  return [{}, ...others].map((given, i) => {
    const run = { ...trial, BarrierTrialID: i, ...given };
    const day = Util.convertDate2DDMMYY(run.TrialDate);
    // These fields follow the spread and are derived from the merged values, so a changed
    // RaceCourse or IsAllWeather shows in the course text.
    return {
      ...run,
      DisplayTrialDate: day,
      DisplayTrialDateMobile: day.slice(0, 5),
      raceCourseDisplayed: Util.getRaceCourseDisplayed(run.RaceCourse, null, 1600, true, !!run.IsAllWeather),
    } as unknown as BarrierTrialRecord;
  });
}
