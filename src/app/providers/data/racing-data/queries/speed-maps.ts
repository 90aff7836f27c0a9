import { type Sql } from '#app/platform/sqlite/sqlite.types';
import { textOf } from '#app/util/constants/sql/names';
import { bind, type Db, getRow } from '#app/providers/data/connection/query';

/** How a race is expected to be run: a picture with a short text. */
export const speedMaps = (db: Db) => bind(db, { getSpeedArticle });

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
