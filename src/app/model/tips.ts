/*
 * Holds racing tips as plain data, filled once through constructors. A tip for one race and a
 * package for a whole day extend the same base, which stores id, tipster, notes, dates, status and
 * picture; the package adds a list of picks, one object for each race. Constructors check nothing.
 * The rules sit in two methods of a package's pick, which a caller has to ask pick by pick, and
 * both count horses through `chosen`, so that an empty slot is never taken for a horse.
 */
import {
  MAX_NUM_OF_SELECTED_HORSE_FOR_LESS_THEN_SIX_HORSES_RACE,
  MIN_NUM_OF_SELECTED_HORSE,
} from '#app/util/constants/limits';
import type { QQPStrategiesChoice, WPStrategiesChoice } from '#app/util/enums/bet-strategies';
import type { ConfidenceLevel } from '#app/util/enums/tips';
import type { HorseModel } from './horse';

/** A medal for a tipped horse. */
export class HorseArticleMedalModel {
  constructor(
    public medalUrl: string,
    public horseNumber: number,
    public horseName: string,
    public horsePlace: number,
  ) {}
}

/** What was bet behind a tip: with the win and place strategy, and with the quinella one. */
export class HorseBetInfoModel {
  /**
   * Each argument has a default, so `new HorseBetInfoModel()` stands for a tip without bets: zeros
   * and empty strategy texts. The arguments go by position and nearly all are numbers, so the
   * compiler does not notice two that are swapped.
   */
  constructor(
    public totalBetAmount = 0,
    public displayStrategyWP = '',
    public betAmountWP = 0,
    public totalBetsWP = 0,
    public betAmountW = 0,
    public totalBetsW = 0,
    public betAmountP = 0,
    public totalBetsP = 0,
    public displayStrategyQQP = '',
    public betAmountQQP = 0,
    public totalBetsQQP = 0,
    public betAmountQ = 0,
    public totalBetsQ = 0,
    public betAmountQP = 0,
    public totalBetsQP = 0,
  ) {}
}

export class HorseGeneralTipsModel {
  constructor(
    public id: number,
    public tipster: HorseTipsterModel,
    public notes: string,
    public createDate: string,
    public postDate: string,
    public status: number,
    public imgSrc: string,
  ) {}
}

/** A tip for one race. */
export class HorseInRaceTipsModel extends HorseGeneralTipsModel {
  /**
   * Parameters without `public` are only passed on to the base constructor, which stores them;
   * those with it become fields of this class. The order differs from the base: `raceNum` and
   * `raceId` follow the id, and `imgSrc` comes last.
   */
  constructor(
    id: number,
    public raceNum: number,
    public raceId: number,
    tipster: HorseTipsterModel,
    notes: string,
    createDate: string,
    postDate: string,
    status: number,
    public wpStrategy: WPStrategiesChoice,
    public wpHorses: HorseModel[],
    public qqpStrategy: QQPStrategiesChoice,
    public qqpBankerHorses: HorseModel[],
    public qqpSelHorses: HorseModel[],
    public confidenceLevel: ConfidenceLevel,
    public betInfo: HorseBetInfoModel,
    public profitMargin: number,
    public dividend: number,
    public allowUpdate: boolean,
    imgSrc: string,
  ) {
    super(id, tipster, notes, createDate, postDate, status, imgSrc);
  }
}

/** One race's pick within a package. */
export class HorsePackagedTipsModel {
  constructor(
    public id: number,
    public raceNum: number,
    public raceId: number,
    public horses: HorseModel[],
    public notes: string,
    public keyRace: boolean,
    public profitMargin: number,
    public dividend: number,
    public countScore: boolean,
  ) {}

  /** Whether enough horses are chosen. */
  isPackagedTipsFilled(): boolean {
    // Counts filled slots, not the length of the list: horses numbered 4, 0, 7, 0 make 2, and that
    // is what the minimum is compared with.
    return chosen(this.horses) >= MIN_NUM_OF_SELECTED_HORSE;
  }

  /** Whether the pick for a small race holds too many horses. */
  isNumOfHorsesExceedLimit(totalNumOfHorse: number): boolean {
    const limit = MAX_NUM_OF_SELECTED_HORSE_FOR_LESS_THEN_SIX_HORSES_RACE;
    // A race of exactly six horses still counts as small; from seven on the answer is false
    // whatever is picked. Only the first four slots are looked at: numbers 1, 0, 3, 5, 8 give 3,
    // as the 8 lies beyond the slice. Reaching the limit is allowed, only passing it is not.
    return totalNumOfHorse <= 6 && chosen(this.horses.slice(0, 4)) > limit;
  }
}

/** A tipster's picks for a race day. */
export class HorseTipsPackageModel extends HorseGeneralTipsModel {
  constructor(
    id: number,
    tipster: HorseTipsterModel,
    notes: string,
    createDate: string,
    postDate: string,
    status: number,
    public keyRaces: unknown,
    public packagedTips: HorsePackagedTipsModel[],
    public lastModifiedTime: string,
    public publishEnded: boolean,
    public raceDate: string,
    public addCommentEnabled: boolean,
    public profitMargin: number,
    public dividend: number,
    imgSrc: string,
  ) {
    super(id, tipster, notes, createDate, postDate, status, imgSrc);
  }
}

/** A tipster, with how race tips and packages did. */
export class HorseTipsterModel {
  constructor(
    public id: number,
    public nickname: string,
    public inRaceTipsRanking: number,
    public inRaceTipsScore: number,
    public inRaceTipsProfitability: number,
    public inRaceTipsAccuracy: number,
    public inRaceTipsProfitabilityRanking: number,
    public inRaceTipsAccuracyRanking: number,
    public tipsPackageRanking: number,
    public tipsPackageScore: number,
    public tipsPackageProfitability: number,
    public tipsPackageAccuracy: number,
    public tipsPackageProfitabilityRanking: number,
    public tipsPackageAccuracyRanking: number,
    public biographyTitle: string,
    public biographyDetail: string,
    public highestScore: number,
    public currentProfitMargin: number,
  ) {}
}

/** Slots with number 0 are empty. */
function chosen(horses: readonly HorseModel[]): number {
  // Compares slot by slot, so a horse entered in two slots counts twice, and an empty list gives
  // 0.
  return horses.filter(({ num }) => num !== 0).length;
}
