/** A race before the horse came here, as the form records list it. */
export interface OverseasFormRecord {
  RaceID: number;
  /** "YYYY-MM-DD HH:mm:ss" */
  RaceDateTime: string;
  RaceCourseInfo: string[];
  WeightHandicap: number;
  Favourite: number;
  Gears: string[];
  FinishPlace: number | null;
  Finisher1Name: string | null;
  Finisher2Name: string | null;
  Finisher3Name: string | null;
  Finisher1Country: string | null;
  Finisher2Country: string | null;
  Finisher3Country: string | null;
  VideoUrl: string | null;
}
