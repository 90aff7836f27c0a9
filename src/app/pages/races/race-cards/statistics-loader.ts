import { inject, Injectable } from '@angular/core';
import { partnersPeriod } from '#app/components/statistics/jockey-tables/partners';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { DbProvider } from '#app/providers/data/db';
import { type StatisticsRow } from '#app/providers/data/racing-data/queries/statistics-row';
import { byHorse } from '#app/providers/data/racing-data/queries/races';
import { type WithHorse } from '#app/providers/races/race-card-manager/race-card-state';
import { RaceCardManagerProvider } from '#app/providers/races/race-card-manager/race-card-manager';
import { LatestRequest } from '#app/util/latest-request';
import { painted } from '#app/util/painted';
import { Util } from '#app/util/util';
import { RaceLoadingMessage } from './race-loading-message';
import { ToLoadSections } from './sections-to-load';

/** The lists by their fields of the race card state. */
type Lists = Pick<
  RaceCardManagerProvider,
  | 'distanceSimple'
  | 'ratingList'
  | 'statsListTotal'
  | 'statsListLastSection'
  | 'drawStat'
  | 'jockeyTrainerResults'
>;

interface ListPlan<Row> {
  section: ToLoadSections;
  read: (db: DbProvider, raceId: number, storage: CustomStorageProvider) => Promise<Row[]>;
  /** Columns that put the best row first. With "-" the highest comes first. */
  order: readonly `${'' | '-'}${keyof Row & string}`[];
  /** How many rows are kept; all of them where it is not said. */
  length?: number;
}

const PLANS: { [Name in keyof Lists]: ListPlan<Lists[Name][number]> } = {
  distanceSimple: {
    section: ToLoadSections.StatDistanceSimple,
    read: (db, raceId) => db.getHorseDistanceResultByRaceID(raceId),
    order: [
      '-horseDistanceFirstPosCount',
      '-horseDistanceSecondPosCount',
      '-horseDistanceThirdPosCount',
      '-horseDistanceFourthPosCount',
      'horseNum',
    ],
    length: 4,
  },
  ratingList: {
    section: ToLoadSections.StatRatings,
    read: (db, raceId) => db.getStatRating(raceId),
    order: ['-WAdv', '-PAdv', 'HorseNum'],
  },
  statsListTotal: {
    section: ToLoadSections.StatSameDistanceFastestTotal,
    read: (db, raceId) => db.getFastestFinishTimes(raceId),
    order: ['SelfTotalTime', 'HorseNum'],
  },
  statsListLastSection: {
    section: ToLoadSections.StatSameDistanceFastestLastSection,
    read: (db, raceId) => db.getFastestLastSections(raceId),
    order: ['SelfLastSectionTime', 'HorseNum'],
  },
  drawStat: {
    section: ToLoadSections.StatDrawStatistics,
    read: (db, raceId) => db.getDrawStatistics(raceId),
    order: ['-WinPercentage', '-PlacePercentage', 'HorseNum'],
  },
  jockeyTrainerResults: {
    section: ToLoadSections.StatJockeyTrainerCombo,
    read: (db, raceId, storage) => db.getJockeyTrainerResults(raceId, partnersPeriod(storage)),
    order: ['-PlacePercentage', '-FirstPosCount', '-SecondPosCount', '-ThirdPosCount', 'HorseNum'],
    length: 4,
  },
};

/** Brings the statistics of the race on screen into the race card state. */
@Injectable()
export class StatisticsLoader {
  private readonly db = inject(DbProvider);
  private readonly state = inject(RaceCardManagerProvider);
  private readonly storage = inject(CustomStorageProvider);
  private readonly loadingMessage = inject(RaceLoadingMessage);
  private readonly lists = new LatestRequest();

  /** There is nothing to show. Lists that could only not be renewed stay. */
  get hasFailed(): boolean {
    return !!this.lists.error && !this.state.drawStat.length;
  }

  /** The runners are painted first, and whoever reads meanwhile waits for one list at most. */
  async load(raceId: number): Promise<void> {
    await this.lists.run(
      async (isLatest) => {
        await painted();
        const lists: Partial<Lists> = {};
        for (const [name, plan] of Object.entries(PLANS) as [keyof Lists, ListPlan<StatisticsRow>][]) {
          if (!isLatest()) break;
          Object.assign(lists, {
            [name]: this.arrange(await plan.read(this.db, raceId, this.storage), plan),
          });
        }
        return lists;
      },
      (lists) => Object.assign(this.state, lists),
    );
    if (!this.lists.isLoading) this.report();
  }

  /** The page waits no longer for the statistics: they are there, or not wanted. */
  report(): void {
    for (const { section } of Object.values(PLANS)) this.loadingMessage.sectionLoadingComplete(section);
  }

  /** Best first, each with its runner. A horse that does not start takes nobody's place. */
  private arrange(
    rows: readonly StatisticsRow[],
    { order, length }: ListPlan<StatisticsRow>,
  ): WithHorse<StatisticsRow>[] {
    const starters = rows.filter(({ HorseNum, Scratched }) => HorseNum > 0 && !Scratched);
    // Below 0 a rating advantage is still one.
    const best = Util.sortByKeys(starters, order, (value) => value == null).slice(0, length);
    const horses = byHorse(this.state.statisticsHorses);
    return best.map((row) => ({ ...row, horse: horses.get(row.HorseID) }));
  }
}
