/*
 * Builds nine past races that between them cover wins, dead heats, scratched runs, missing times
 * and empty texts. A sample states only what is special about it; samplePastRaces lays it over a
 * full default record, picks the words for the current language and then works out the fields that
 * depend on the merged result. The samples themselves are not changed, so each call returns new
 * records.
 */
import { type HorseFormRecord } from '#app/model/horse-form-record';
import { Constants } from '#app/util/constants';
import { Util } from '#app/util/util';

type Words = readonly [traditional: string, simplified: string, english: string];
/**
 * jockey and comment hold three languages and so cannot be fields of the record. They are taken
 * out before the merge, and one wording of each goes into the result.
 */
type Sample = Partial<Omit<HorseFormRecord, 'JockeyName'>> & { jockey?: Words; comment?: Words };

/**
 * Takes the place of the runner's own name among the first three.
 */
const OWN = Constants.CHAR_TRIANGLE;
const NO_TIMES = {
  selfFinishTime: '',
  selfCumulativeTimeFullDisplayed: '',
  selfSectionNum: 0,
  selfSectionTimeList: [],
  RaceHorseFastestLastSection: 0,
};
/**
 * Includes NO_TIMES, for a race the horse took no part in. Position -1 means none.
 */
const NO_RUN = {
  ...NO_TIMES,
  runningPositionExceptLast: '',
  lastRunningPosition: -1,
  loseLengthDisplayed: '',
  formattedWinningOdds: '--',
  computedWinningOddsColour: 0,
};

/** What a horse can meet with in a few seasons, newest first. */
const samples: Sample[] = [
  { FinishPlace: 1, loseLengthDisplayed: '', computedWinningOddsColour: 1, formattedWinningOdds: '1.9' },
  {
    FinishPlace: 2,
    jockey: ['費特斯通利', '费特斯通利', 'T Featherstonley'],
    Allowance: 10,
    loseLengthDisplayed: 'SHORT_HEAD',
    RaceCourse: 1,
    RaceDistance: 10,
    isNightRace: true,
    TrackCondition: 1,
    displayTopThreeHorses: ['Reef Butler', OWN, 'Compass Ranger'],
    alHorseGear: ['B', 'TT-', 'XB', 'H-', 'SR'],
    computedWinningOddsColour: 3,
    RaceHorseFastestLastSection: 1,
    HorsePrefType: 0,
    HorsePrefColor: 1,
    RatingChange: '+12',
    DaysBetweenPreviousRaceDate: 128,
    JockeyWeightDifferent: '-13',
  },
  {
    FinishPlace: 12,
    TotalHorses: 14,
    Draw: 14,
    runningPositionExceptLast: '12  13 ',
    lastRunningPosition: 12,
    loseLengthDisplayed: '12¾',
    formattedWinningOdds: '256',
    computedWinningOddsColour: 2,
    TrackCondition: 3,
    Class: 5,
    displayTopThreeHorses: ['Reef Butler', 'Great Wave Bay Star', 'Compass Ranger', 'Over Lion Rock'],
    displayDeadHeat: [false, false, true, true],
  },
  {
    FinishPlace: 1,
    HorsePrefType: 2,
    isNightRace: true,
    displayTopThreeHorses: ['Reef Butler', OWN, 'Compass Ranger'],
    displayDeadHeat: [true, true, true],
    loseLengthDisplayed: '',
    RaceDistance: 15,
    TrackCondition: 10,
    Class: 11,
  },
  { FinishPlace: 17, scratchedReason: 'EF', loseLengthDisplayed: '', ...NO_TIMES, lastRunningPosition: -1 },
  { FinishPlace: 24, scratchedReason: 'WV_A', ...NO_RUN },
  { FinishPlace: null, Censored: 1, ...NO_RUN, displayTopThreeHorses: [], displayDeadHeat: [], VideoUrl: '' },
  { FinishPlace: 4, Class: 20, ...NO_TIMES, HorseWeight: 0, formattedHorseWeight: '', alHorseGear: [] },
  {
    FinishPlace: 3,
    Class: 12,
    HorseRating: -1,
    DisplayHorseRating: '--',
    DaysBetweenPreviousRaceDate: 0,
    daysBetweenFirstWorkoutDate: 9,
    RatingChange: '',
    JockeyWeightDifferent: '',
    comment: ['', '', ''],
  },
];

/** The records in the language on show. */
export function samplePastRaces(): HorseFormRecord[] {
  // The index into the three wordings. LANG_NAME must be one of these keys, as any other would
  // give undefined and leave the texts empty.
  const language = { ZH_TW: 0, ZH_CN: 1, EN: 2 }[Constants.LANG_NAME];
  return samples.map(({ jockey, comment, ...given }, i) => {
    // given is spread last, so a sample beats the defaults. Two defaults look at it beforehand:
    // the last of the progressive odds repeats the sample's winning odds, and the last running
    // position is its finishing place, or -1 for null. The month is 12 - i, so the first sample
    // falls on 2025-12-07 and the ninth on 2025-04-07; a thirteenth would get month 00. RaceID
    // counts down from 900 and stays unique.
    const record = {
      RaceID: 900 - i,
      RaceDateTime: `2025-${String(12 - i).padStart(2, '0')}-07 14:00:00`,
      RaceNum: 4,
      SeasonRaceNum: 312 - i,
      Censored: 0,
      Class: 9,
      classDisplayed: ['第四班', '第四班', 'Class Four'][language],
      trackDisplayed: 'ShaTinTurfTrack',
      trackConditionDisplayed: 'TGoodToYielding',
      RaceDistance: 1,
      RaceCourse: 0,
      TrackCondition: 2,
      isNightRace: false,
      VideoUrl: 'http://localhost/replay.mp4',
      JockeyName: (jockey ?? ['陳志遠', '陈志远', 'C Y Chan'])[language],
      TrainerName: ['史丹浩', '史丹浩', 'P Stanhoe'][language],
      Weight: 126 + i,
      Allowance: 0,
      JockeyWeightDifferent: '+3',
      HorseRating: 62,
      DisplayHorseRating: '62',
      RatingChange: '+5',
      LowestRating: 40,
      HighestRating: 71,
      Draw: 3 + i,
      HorseWeight: 1103,
      formattedHorseWeight: '1103',
      horseWeightChanged: '-12',
      alHorseGear: ['B', 'TT'],
      progressiveOdds: ['8.8', '7.1', given.formattedWinningOdds ?? '6.5'],
      formattedWinningOdds: '6.5',
      scratchedReason: '',
      runningPositionExceptLast: '8  7 ',
      lastRunningPosition: given.FinishPlace ?? -1,
      loseLengthDisplayed: '1¼',
      TotalHorses: 12,
      displayTopThreeHorses: [OWN, 'Reef Butler', 'Compass Ranger'],
      displayDeadHeat: [false, false, false],
      selfFinishTime: '1.09.85',
      selfCumulativeTimeFullDisplayed: '1.09.85',
      selfSectionTimeList: ['24.35', '22.70', '22.80'],
      selfSectionNum: 3,
      RaceHorseFastestLastSection: 0,
      selfPaceColorDisplayed: '',
      finishTime: '1.09.51',
      cumulativeTimeFullDisplayed: '1.09.51',
      lastSectionTimeDisplayed: '22.95',
      shortCommentList: [
        (comment ?? ['留居中間', '留居中间', 'Midfield'])[language],
        ['直路受困，末段追勁', '直路受困，末段追劲', 'held up in straight, ran on well late'][language],
      ],
      RunCommentsMsg: '--',
      RaceIncidentMsg: '--',
      DaysBetweenPreviousRaceDate: 28,
      daysBetweenFirstWorkoutDate: 15,
      ...given,
    } as unknown as HorseFormRecord;
    const { RaceCourse, RaceDistance, RaceDateTime } = record;
    const shortHead = ['短馬頭位', '短马头位', 'SH'][language];
    // The samples are built when the module loads, before a language is known, so SHORT_HEAD
    // stands there as a marker and is replaced in the new record.
    if (record.loseLengthDisplayed === 'SHORT_HEAD') record.loseLengthDisplayed = shortHead!;
    // Reads the merged record, so that a sample's own course and distance count. RaceDistance is a
    // small code and not metres: 1 and 10 pass 1 as the second argument, 15 passes 0.
    const badge = Util.getRaceCourseDisplayed(RaceCourse, RaceDistance > 13 ? 0 : 1, RaceDistance);
    const day = Util.convertDate2DDMMYY(RaceDateTime);
    // Written after the merge, so these four fields cannot be set by a sample. The short date is
    // the first five characters of the full one, which fits only while day and month take up
    // exactly those five.
    return Object.assign(record, {
      raceCourseDisplayed: badge,
      DisplayRaceDistance: badge.raceDistanceDisplayedFull,
      raceDateTimeDisplayed: day,
      raceDateTimeDDMMDisplayed: day.slice(0, 5),
    });
  });
}
