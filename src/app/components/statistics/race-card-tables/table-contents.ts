import { percent } from '#app/components/statistics/statistics-table/percent';
import { type RaceCardHorse } from '#app/model/race-card-horse';
import { type StatisticsRow } from '#app/providers/data/racing-data/queries/statistics-row';
import { type RaceCardState, type WithHorse } from '#app/providers/races/race-card-manager/race-card-state';
import { Constants } from '#app/util/constants';
import { StatComponent } from '#app/util/enums/index';
import { Util } from '#app/util/util';

/** What the template places of one table. */
export interface StatTable {
  /** Where the statistics page tells more. */
  id: StatComponent;
  /**
   * With other columns, or rows after none, it must be a new table on the page: Safari keeps the widths of those it has.
   * It stands in the table itself, since the template asks former ones for it as well.
   */
  layout: string;
  /** Translation keys. */
  title: string;
  heads: string[];
  rows: StatLine[];
  /** No runner has a record: their numbers would look like an order. */
  isWithoutRecords: boolean;
}

interface StatLine {
  horse?: RaceCardHorse;
  num: string;
  name: string;
  /** Address of a picture, once the race is over. */
  medal?: string;
  /** Style class of the user's mark. */
  mark?: string;
  values: string[];
}

export type StatLists = Pick<
  RaceCardState,
  | 'distanceSimple'
  | 'ratingList'
  | 'statsListTotal'
  | 'statsListLastSection'
  | 'drawStat'
  | 'jockeyTrainerResults'
>;

/** So many rows fit into a glance. */
const ROWS = 4;

export function tablesOf(lists: StatLists, isRaceEnded: boolean): StatTable[] {
  const table = <Row extends StatisticsRow>(
    id: StatComponent,
    title: string,
    rows: readonly WithHorse<Row>[],
    columns: Record<string, (row: Row) => string | number | null>,
    nameOf: (horse?: RaceCardHorse) => string = (horse) => horse?.HorseName ?? '',
  ): StatTable => {
    const valuesOf = (row: Row) => Object.values(columns).map((valueOf) => valueOf(row));
    const withRecords = rows.filter((row) => valuesOf(row).some((value) => value !== null));
    const hasRecords = withRecords.length > 0;
    // Below the fastest, a horse without a time would look like the second fastest.
    const listed = id === StatComponent.SameDistSimple ? rows : withRecords;
    const lines = listed.slice(0, ROWS).map((row) => {
      const { horse } = row;
      return {
        horse,
        num: row.DisplayHorseNum,
        name: nameOf(horse),
        medal: isRaceEnded ? Constants.raceSmallMedalImages[(horse?.FinishPlace ?? 0) - 1] : undefined,
        mark: Util.tintOf(horse),
        values: valuesOf(row).map((value) => String(value ?? '--')),
      };
    });
    return {
      ...{ id, title, heads: Object.keys(columns) },
      layout: [id, isRaceEnded, hasRecords].join(),
      rows: hasRecords ? lines : [],
      isWithoutRecords: rows.length > 0 && !hasRecords,
    };
  };
  return [
    table(StatComponent.SameDistSimple, 'statAtDistance', lists.distanceSimple, {
      statFirsts: (row) => row.horseDistanceFirstPosCount,
      statSeconds: (row) => row.horseDistanceSecondPosCount,
      statThirds: (row) => row.horseDistanceThirdPosCount,
    }),
    table(StatComponent.HorseRating, 'statRatingEdge', lists.ratingList, {
      statRatingPoints: ({ WAdv }) => (WAdv && WAdv > 0 ? `+${WAdv}` : WAdv),
    }),
    table(StatComponent.SameDistFastestFinishTime, 'statFastestAtDistance', lists.statsListTotal, {
      raceCardStatConcludingTimeMobile: ({ SelfTotalTime }) => Util.convertTime(SelfTotalTime) || null,
    }),
    table(StatComponent.SameDistFastestLastSection, 'statFastestLastSection', lists.statsListLastSection, {
      statLastSection: ({ SelfLastSectionTime }) => Util.convertTime(SelfLastSectionTime) || null,
    }),
    table(StatComponent.DrawStat, 'statBestDraws', lists.drawStat, {
      raceCardStatDraw: ({ Draw }) => Draw,
      statWinRate: ({ WinPercentage }) => percent(WinPercentage),
    }),
    table(
      StatComponent.QuinellaJockeyTrainerCombo,
      'statBestPartners',
      lists.jockeyTrainerResults,
      {
        statWinRate: ({ WinPercentage }) => percent(WinPercentage),
        statPlaceRate: ({ PlacePercentage }) => percent(PlacePercentage),
      },
      partnersOf,
    ),
  ];
}

/** English names take a line each. */
function partnersOf(horse?: RaceCardHorse): string {
  return horse
    ? [horse.JockeyNameAbbv, horse.TrainerNameAbbv].filter(Boolean).join(Constants.isEnglish() ? '\n' : '/')
    : '';
}
