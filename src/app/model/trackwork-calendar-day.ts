import { type TrackworkIncident } from '#app/providers/data/racing-data/queries/trackwork';
import { type Trackwork } from './trackwork';

/** What the details button of a day opens. */
export const DayDetails = { None: 0, BarrierTrial: 1, Race: 2 } as const;
export type DayDetails = (typeof DayDetails)[keyof typeof DayDetails];

/** One day of a horse's trackwork calendar. Its index counts back from the Sunday of this week. */
export class TrackworkCalendarDay {
  /** The hardest work first. */
  trackworks: Trackwork[] = [];
  /** It lies in a stretch without work; the last day of one says how long it was. */
  isAbsent = false;
  isAbsentEnd = false;
  isCongHua = false;
  detailType: DayDetails = DayDetails.None;
  hasVideo = false;
  isNextRaceDay = false;
  /** The entry of which there is a film, or -1. */
  videoTrackworkIdx = -1;
  absentDays = 0;
  gallopCount = 0;
  trottingCount = 0;
  swimmingCount = 0;
  absentStartDate: Date;
  isScratched = false;
  isFoul = false;
  raceFoul?: TrackworkIncident;
  isVoidedRace = false;

  constructor(
    readonly date: Date,
    readonly index: number,
  ) {
    this.absentStartDate = date;
  }
}
