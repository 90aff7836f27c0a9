/** A runner's finesse weights, which categories count, and its scores for and against. */
export class HorseFinesseScores {
  /**
   * Arguments go by position and nothing is checked or computed, so two swapped numbers still
   * compile. The groups differ in order: trackwork precedes jockey and trainer among the weights
   * but follows them in flags and scores, and race precedes run only in the flags.
   */
  constructor(
    public RaceID: number,
    public HorseID: number,
    public HorseNum: number,
    public HorseWeight: number,
    public TrackworkWeight: number,
    public JockeyTrainerWeight: number,
    public RunWeight: number,
    public RaceWeight: number,
    public isIncludeHorse: boolean,
    public isIncludeJT: boolean,
    public isIncludeTrackwork: boolean,
    public isIncludeRace: boolean,
    public isIncludeRun: boolean,
    public HorseOddRatingPro: number,
    public HorseOddRatingCon: number,
    public JockeyTrainerPro: number,
    public JockeyTrainerCon: number,
    public TrackworkPro: number,
    public TrackworkCon: number,
    public RunPro: number,
    public RunCon: number,
    public RacePro: number,
    public RaceCon: number,
  ) {}
}
