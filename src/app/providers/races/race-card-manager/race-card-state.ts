import { BehaviorSubject } from 'rxjs';
import { type RaceCardHorse } from '#app/model/race-card-horse';
import { type RaceCard } from '#app/providers/data/racing-data/queries/race-cards';
import { type JockeyTrainerResult } from '#app/providers/data/racing-data/queries/jockey-statistics';
import {
  type DrawStatistics,
  type FastestRun,
  type RatingRow,
  type SameDistanceResult,
} from '#app/providers/data/racing-data/queries/race-statistics';
import { type RaceInfo, type RaceTab } from '#app/providers/data/racing-data/queries/races';
import { HorseCountViewMode, type HorseViewMode, OrderByType } from '#app/util/enums/index';

/** A row of a list about the race, with the runner that it speaks of. */
export type WithHorse<T> = T & { horse?: RaceCardHorse };

/** The meeting and the race that the user is looking at. Every screen finds them where the last one left them. */
export class RaceCardState {
  /** The meeting's day, or empty. */
  raceDate = '';
  /** The races of the meeting, in order. */
  races: RaceTab[] = [];
  /** The same as the race card lists them. */
  raceCardRaces: RaceTab[] = [];
  racesInfo: RaceInfo[] = [];
  /** The server has a newer race card than the device. */
  hasNewRaceCard = false;

  selectedRaceId = -1;
  selectedRaceNum = 1;
  /** The race on screen, with its `RaceDate` and its horses. */
  raceCard?: RaceCard;
  /** Its runners; every view shows these very objects. */
  raceCardList: RaceCardHorse[] = [];
  raceCardResultList: RaceCardHorse[] = [];

  selectedOrder: OrderByType = OrderByType.OrderBy_HorseNum;
  viewMode?: HorseViewMode;
  /** A number of result rows, or `HorseCountViewMode.AllHorses`. */
  horsesViewCount?: HorseCountViewMode | number;
  numOfRowPerCol?: number;

  statisticsHorses: RaceCardHorse[] = [];

  // The statistics, best first.
  distanceSimple: WithHorse<SameDistanceResult>[] = [];
  ratingList: WithHorse<RatingRow>[] = [];
  statsListTotal: WithHorse<FastestRun>[] = [];
  statsListLastSection: WithHorse<FastestRun>[] = [];
  drawStat: WithHorse<DrawStatistics>[] = [];
  jockeyTrainerResults: WithHorse<JockeyTrainerResult>[] = [];

  isAllLoaded = false;
  isAllStatsLoaded = false;
  readonly raceCardLoadingSubject = new BehaviorSubject('');
  loadedCount = 0;
  isCongHua = false;
  isPushNotificationRegistered = false;
  isUpdateRacesOddsSubscribed = false;

  /** Forgets everything about the race on screen, before another one comes. */
  clearRace(): void {
    this.raceCard = undefined;
    this.raceCardList = [];
    this.raceCardResultList = [];
    this.statisticsHorses = [];
    this.distanceSimple = [];
    this.statsListTotal = [];
    this.statsListLastSection = [];
    this.drawStat = [];
    this.jockeyTrainerResults = [];
    this.ratingList = [];
  }

  /** Forgets the meeting, but neither the statistics nor which race was selected last. */
  clearRaceCardCacheData(): void {
    this.raceDate = '';
    this.races = [];
    this.raceCardRaces = [];
    this.racesInfo = [];
    this.selectedRaceNum = 1;
    this.raceCard = undefined;
    this.raceCardList = [];
    this.raceCardResultList = [];
    this.selectedOrder = OrderByType.OrderBy_HorseNum;
    this.viewMode = undefined;
    this.horsesViewCount = undefined;
    this.numOfRowPerCol = undefined;
    this.isAllLoaded = false;
  }
}
