/*
 * Draws a trackwork strip in three view modes from one made-up history of 33 days. sampleTrackwork
 * writes its dates as days before today, so the strip looks the same whenever it is opened.
 * trackworkDays turns that history into the list of days which the three strips share.
 */
import { Component } from '@angular/core';
import { HorseFormRecordsTrackworkComponent } from '#app/components/records/trackwork-strip/trackwork-strip.component';
import { type TrackworkRecord } from '#app/model/horse-form-calendar';
import { type Trackwork } from '#app/model/trackwork';
import { VIEW_MODE } from '#app/util/enums/screens';
import { raceToday } from '#app/util/helpers/clock';
import { trackworkDays } from '#app/util/helpers/trackwork-days';
import { Util } from '#app/util/util';

/**
 * Used both as the strip's jockeyName and in three of the works below, so that the two are exactly
 * equal.
 */
const JOCKEY = 'K. T. Fenwick-Lau';

/** Every kind of day. */
@Component({
  selector: 'app-trackwork-strip-example',
  imports: [HorseFormRecordsTrackworkComponent],
  template: `
    @for (mode of modes; track mode) {
      <horse-form-records-trackwork-calendar
        [days]="days"
        [horseFormRecordViewMode]="mode"
        [jockeyName]="jockey"
        [showInfoIcon]="mode === modes[0]"
      />
    }
  `,
})
export class TrackworkStripExample {
  protected readonly jockey = JOCKEY;
  protected readonly modes = [VIEW_MODE.SUMMARY, VIEW_MODE.DETAIL, VIEW_MODE.PROFESSION];
  /**
   * ago is a const declared below the class. This works because the field is evaluated when an
   * instance is made, after the module has run; a static field would fail. The start, 33 days
   * back, must agree with since in the sample.
   */
  protected readonly days = trackworkDays(sampleTrackwork(), raceToday(), ago(33));
}

/**
 * Counts back from today in minutes and returns the date as text: ago(1) adds -1440 minutes,
 * ago(33) adds -47520.
 */
const ago = (days: number) =>
  Util.formatDateAsYYYYMMDD(Util.addMinutes(Util.createDateFromString(raceToday()), -days * 24 * 60));

function sampleTrackwork(): TrackworkRecord {
  const at = (days: number) => `${ago(days)} 06:10:00`;
  // more is spread last, so a caller can replace any default. ID is the day count, which means
  // that the two works of day 6 share ID 6.
  const work = (days: number, WorkoutDisplayType: string, more: Partial<Trackwork> = {}) =>
    ({
      ID: days,
      HorseID: 1,
      WorkoutDate: at(days),
      WorkoutDisplayType,
      WorkoutTrackID: 2,
      WorkoutTrack: '泥地跑道',
      HorseGearList: ['B', 'TT'],
      JockeyName: '助手',
      JockeyAbbrName: '助',
      ...more,
    }) as Trackwork;
  // The section times are hundredths of a second, and the formatted total has to fit them: 3042 +
  // 2807 + 2573 = 8422, or 84.22 seconds, written 1.24.22. The -1 is a section without a time and
  // is not counted.
  const gallop = (days: number, more: Partial<Trackwork> = {}) =>
    work(days, 'Gallop', {
      TrackworkSectionTime1: 3042,
      TrackworkSectionTime2: 2807,
      TrackworkSectionTime3: 2573,
      TrackworkSectionTime4: -1,
      FormattedTrackworkCumulativeTime: '1.24.22',
      ...more,
    });
  // Works run from today backwards. Days 5, 15 to 24 and 28 to 30 have none, which gives a single
  // empty day and longer gaps. Day 6 gathers two works, a trainer change and an injury, while the
  // injury of day 20 falls on a day without work. The voided race must keep RaceID 6 and day 26 to
  // belong to the race listed there. The casts to never let incomplete injuries into the typed
  // list.
  return {
    since: ago(33),
    trackworks: [
      work(0, 'Trotting'),
      gallop(1, {
        JockeyName: JOCKEY,
        JockeyAbbrName: '范域',
        HorseAcc1: '茶壺揚帆',
        HorseAcc2: '金色長明燈',
      }),
      work(2, 'Swimming'),
      gallop(3, { WorkoutTrackID: 16, WorkoutTrack: '從化' }),
      work(4, 'Trotting', { WorkoutTrackID: 16 }),
      // more than a horse can do, to see that all of it has room
      gallop(6, { JockeyName: JOCKEY, HorseAcc1: '茶壺揚帆', HorseAcc2: '金色長明燈' }),
      work(6, 'BarrierTrial', {
        BarrierTrialID: 5,
        BatchNo: 11,
        RaceCourse: 0,
        TrialDistance: 1200,
        TrialTrackCondition: 3,
        TrialRunOrderFull: '10 11 12',
        FormattedBarrierTrialFinishTime: '1.11.23',
        JockeyName: JOCKEY,
      }),
      work(7, 'Race', { RaceID: 5, TrackworkCumulativeTime: 4, RaceCourse: 1, TrackworkSectionTime1: 1650 }),
      work(8, 'Gallop', { Scratched: 1 }),
      work(9, 'Trotting'),
      gallop(10, { StableRider: 'trainer', JockeyAbbrName: 'Featherstonley' }),
      work(11, 'Trotting'),
      work(12, 'Trotting'),
      work(13, 'Trotting'),
      gallop(14, { StableRider: 'assistant' }),
      work(25, 'Trotting'),
      work(26, 'Race', {
        RaceID: 6,
        TrackworkCumulativeTime: 11,
        RaceCourse: 0,
        TrackworkSectionTime1: 1200,
      }),
      work(27, 'Trotting'),
      work(31, 'Trotting'),
      gallop(32, { StableRider: 'assistant', HorseAcc1: '茶壺揚帆' }),
      work(33, 'Trotting'),
    ],
    trainerChanges: [
      { ChangeDate: at(6), FromTrainerName: '方守仁', ToTrainerName: 'B. A. Hollingbrooke' },
      { ChangeDate: at(12), FromTrainerName: '方守仁', ToTrainerName: '布羅德里克' },
    ],
    injuries: [
      {
        InjuryDate: at(6),
        DaysBetween: 6,
        Details: '左前腳蹄甲受損。',
        FormattedPassExamDate: '24/12/26',
      } as never,
      { InjuryDate: at(10), DaysBetween: 10, Details: '右前腿曾發炎。', PassExamDate: null } as never,
      {
        InjuryDate: at(20),
        DaysBetween: 20,
        Details: '賽後內窺鏡檢查發現氣管有血。',
        PassExamDate: at(9),
      } as never,
    ],
    voidedRaces: [{ RaceID: 6, RaceNum: 11, RaceDateTime: at(26) }],
  };
}
