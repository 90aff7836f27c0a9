/** A race before the horse came here, as the form records list it. */
export interface OverseasFormRecord {
  /** Of its own kind: no race here is meant by it. */
  RaceID: number;
  /** "YYYY-MM-DD HH:mm:ss" */
  RaceDateTime: string;
  /** What the horse was called there. */
  FormerName: string | null;
  /** As "24/12/25". */
  DisplayRaceDate: string;
  /** The country in short, and the course. */
  RaceCourseInfo: string[];
  /** Metres. */
  RaceDistance: number;
  /** As "G3"; "-" for none. */
  RaceGroup: string | null;
  TrackCondition: string | null;
  Jockey: string | null;
  Weight: number | null;
  /** Pounds: above 0 a penalty, below 0 the jockey's claim. */
  WeightHandicap: number;
  Draw: number | null;
  Gears: string[];
  /** Empty without odds. */
  DisplayOdds: string;
  Favourite: number;
  FinishPlace: number | null;
  TotalHorses: number;
  /** The place that the next finisher shares: 1, 2, or another number for none. */
  DeadheatPlace: number | null;
  /** Markup. */
  DisplayLoseLength: string;
  DisplayFinishTime: string;
  DisplayFirstHorseFinishTime: string;
  Finisher1Name: string | null;
  Finisher2Name: string | null;
  Finisher3Name: string | null;
  Finisher1Country: string | null;
  Finisher2Country: string | null;
  Finisher3Country: string | null;
  /** The address of a film or of a page, or empty. */
  VideoUrl: string;
}

/** The same with what it paid, and with whom the horse was then. */
export interface OverseasRecord extends OverseasFormRecord {
  HorseOverseasDetailID: number;
  FormerTrainer: string | null;
  FormerCountryID: number;
  FullCountry: string | null;
  ShortCountry: string | null;
  RaceCourse: string | null;
  RaceName: string | null;
  RewardCurrency: string;
  /** Whole amounts, as "75,000". */
  DisplayTotalReward: string;
  DisplayRewardObtained: string;
  DisplayRewardObtainedHkd: string;
  /** 1 when the user has noted something on it. */
  HasOverseaRecordReminder: number;
  /** 1 when the notes speak for the horse, 0 when against it; null when nothing is ticked in them. */
  IsOverseaRecordProsReminder: number | null;
}
