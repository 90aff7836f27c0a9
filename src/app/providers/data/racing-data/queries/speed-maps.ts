import { type Sql } from '#app/platform/sqlite/sqlite.types';
import { textOf } from '#app/util/constants/sql/names';
import { OF_DAY } from '#app/util/constants/sql/race-days';
import { bind, type Db, getRow, getRows } from '#app/providers/data/connection/query';

/** How a race is expected to be run: a picture with a short text. */
export const speedMaps = (db: Db) => bind(db, { getSpeedArticle, getSpeedMapsOfDay });

export interface SpeedArticle {
  /** "-1" when the race has none. */
  imgUrl: string;
  text: string;
}

export async function getSpeedArticle(sql: Sql, raceId: number): Promise<SpeedArticle> {
  const statement = `SELECT coalesce(ImgUrl, '-1') AS imgUrl, coalesce(${textOf('SpeedArticle.TextMsgID')}, '') AS text
    FROM SpeedArticle WHERE RaceID = ?`;
  const article = await getRow<SpeedArticle>(sql, statement, [raceId]);
  return article ?? { imgUrl: '-1', text: '' };
}

export interface SpeedMap {
  raceId: number;
  imgUrl: string;
}

/** Of the races that have one. */
export function getSpeedMapsOfDay(sql: Sql, raceDate: string): Promise<SpeedMap[]> {
  const statement = `SELECT Race.ID AS raceId, ImgUrl AS imgUrl
    FROM Race JOIN SpeedArticle ON SpeedArticle.RaceID = Race.ID
    WHERE ${OF_DAY} AND ImgUrl <> '-1' ORDER BY RaceNum`;
  return getRows(sql, statement, [raceDate]);
}
