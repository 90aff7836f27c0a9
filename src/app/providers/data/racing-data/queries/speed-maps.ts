import { type Sql } from '#app/platform/sqlite/sqlite.types';
import { Constants } from '#app/util/constants';
import { bind, type Db, getRow } from '#app/providers/data/connection/query';

/** How a race is expected to be run: a picture with a short text. */
export const speedMaps = (db: Db) => bind(db, { getSpeedArticle });

export interface SpeedArticle {
  /** "-1" when the race has none. */
  imgUrl: string;
  text: string;
}

export async function getSpeedArticle(sql: Sql, raceId: number): Promise<SpeedArticle> {
  const article = await getRow(sql, Constants.SQL_SPEED_ARTICLE(), [raceId]);
  return { imgUrl: article?.['ImgUrl'] ?? '-1', text: article?.['Text'] ?? '' };
}
