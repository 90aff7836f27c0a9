/** A runner as the tips screens use it. Number 0 marks an empty slot. */
export class HorseModel {
  constructor(
    public id: number,
    public code: string,
    public num: number,
    public name: string,
    public draw: number,
    public hotLevel: number,
    public jockeyName: string,
    public trainerName: string,
    public scratched: boolean,
    public wpSelected = false,
    public qqpBankerSelected = false,
    public qqpSelSelected = false,
    public noteCreated = false,
    public noteCreatedBefore = false,
    /** -1 when none is known. */
    public finishingOrder = -1,
  ) {}

  copy(from?: HorseModel | null): void {
    if (from) Object.assign(this, from);
  }
}

/** One of the user's racing notes on a horse. */
export class HorseNoteModel {
  constructor(
    public id: number,
    public raceCard: HorseRaceModel | null | undefined,
    public horse: HorseModel,
    public option: unknown,
    public note: string,
  ) {}
}

/** One race of the meeting, as it is kept on the device. */
export class HorseRaceModel {
  constructor(
    public raceId: number,
    public raceNum: number,
    public raceName: string,
    public raceDistance: number,
    /** "YYYY-MM-DD" and "HH:mm". */
    public raceDate: string,
    public raceTime: string,
    public raceCourse: number,
    public raceClass: number,
    public raceTrack: number,
    public raceTrackCondition: number,
    public horses: HorseModel[],
    /** Whether the race has a place, a quinella and a quinella-place pool. */
    public hasP: boolean,
    public hasQ: boolean,
    public hasQP: boolean,
    public raceTips: unknown,
  ) {}
}
