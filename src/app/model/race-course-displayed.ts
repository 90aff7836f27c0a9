/** The badge of course and distance, as `Util.getRaceCourseDisplayed` fills it. */
export class RaceCourseDisplayed {
  RaceCourse!: number;
  /** None on the turf of a barrier trial. */
  Track!: number | null;
  /** Translation key. */
  raceCourseShortForm!: string;
  /** File name of a picture in ./assets/imgs/. */
  raceCourseIcon!: string;
  /** Hundreds of metres. */
  raceDistanceDisplayed!: string;
  raceDistanceDisplayedFull!: string;
  color!: string;
  backgroundColor!: string;
}
