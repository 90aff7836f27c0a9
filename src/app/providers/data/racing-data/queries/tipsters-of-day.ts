/*
 * Lists the tipsters who have articles on the races of one day. The statement yields one row for a
 * tipster and a race, groupRows collects these by tipster, and tipsterOf folds a group into a
 * single entry. The sort comes last, since the statement orders by race number, which the lists
 * inside an entry rely on.
 */
import { type TIPSTER_FAV_TYPE } from '#app/util/enums/tips';
import { type Sql } from '#app/platform/sqlite/sqlite.types';
import { OF_DAY } from '#app/util/constants/sql/race-days';
import { byPreference } from '#app/util/helpers/tipsters';
import { bind, type Db, getRows, groupRows } from '#app/providers/data/connection/query';
import { inLanguage } from './tipster-tips';

/** Who writes about a meeting. */
export const tipstersOfDay = (db: Db) => bind(db, { getTipstersOfDay });

export interface TipsterOfDay {
  tipsterId: number;
  tipsterName: string;
  favType: TIPSTER_FAV_TYPE;
  /** Place in the user's own order. */
  seq: number;
  tipsterOrder: number;
  /** The races with an article. */
  raceIds: readonly number[];
  /** The numbers of the key races. */
  keyRaces: readonly number[];
}

/** In the app's order: those whom the user follows first, hidden ones last. */
export async function getTipstersOfDay(sql: Sql, raceDate: string): Promise<TipsterOfDay[]> {
  // A race can have several rows of one tipster, one for each pick; grouping merges them, and MAX
  // makes the race a key race if one of them has Top 1. The LEFT JOIN keeps tipsters without a
  // preference, with type and place 0.
  const statement = `
    SELECT Article.Tipster AS tipsterId, coalesce(${inLanguage('TipsterName')}, '') AS tipsterName,
      coalesce(TipsterType, 0) AS favType, coalesce(Seq, 0) AS seq, coalesce(TipsterOrder, 0) AS tipsterOrder,
      Race.ID AS raceId, Race.RaceNum AS raceNum, MAX(coalesce(Top, 0)) AS top
    FROM Race JOIN RacePredictionArticleText Article ON Article.RaceID = Race.ID
    LEFT JOIN TipsterPreference ON TipsterPreference.Tipster = Article.Tipster
    WHERE ${OF_DAY} GROUP BY Race.ID, Article.Tipster ORDER BY Race.RaceNum`;
  const articles = await getRows<Article>(sql, statement, [raceDate]);
  return [...groupRows(articles, 'tipsterId').values()].map(tipsterOf).sort(byPreference);
}

/**
 * One tipster on one race.
 */
interface Article extends Omit<TipsterOfDay, 'raceIds' | 'keyRaces'> {
  raceId: number;
  raceNum: number;
  top: number;
}

/**
 * Expects a group with at least one row, as the fields of the tipster are read from the first. A
 * top of 0 or -1 makes no key race.
 */
function tipsterOf(articles: readonly Article[]): TipsterOfDay {
  const { tipsterId, tipsterName, favType, seq, tipsterOrder } = articles[0]!;
  return {
    tipsterId,
    tipsterName,
    favType,
    seq,
    tipsterOrder,
    raceIds: articles.map(({ raceId }) => raceId),
    keyRaces: articles.filter(({ top }) => top === 1).map(({ raceNum }) => raceNum),
  };
}
