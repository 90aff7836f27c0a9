import { type Sql } from '#app/platform/sqlite/sqlite.types';
import { OF_DAY } from '#app/util/constants/sql/race-days';
import { bind, type Db, getRows } from '#app/providers/data/connection/query';
import { inChinese, inLanguage } from './tipster-tips';

/** Who a tipster is. */
export const tipsterProfile = (db: Db) => bind(db, { getTipsterProfile });

/** A film that a tipster made for a race. */
export interface TipsterFilm {
  RaceID: number;
  RaceNum: number;
  VideoUrl: string;
  /** Seconds; null when it is not known. */
  VideoLength: number | null;
}

/** In the user's language, as far as the tipster writes in it. */
export interface TipsterProfile {
  name: string;
  description: string;
  /** What they say of the whole meeting; empty when nothing. */
  dayText: string;
  films: TipsterFilm[];
}

type Row = Pick<TipsterFilm, 'RaceID' | 'RaceNum' | 'VideoLength'> & {
  Name: string | null;
  Description: string | null;
  DayText: string | null;
  VideoUrl: string | null;
};

/** From what the tipster wrote for a meeting; null when they wrote nothing. */
export async function getTipsterProfile(
  sql: Sql,
  tipsterId: number,
  raceDate: string,
): Promise<TipsterProfile | null> {
  // Only some of the rows that a tipster has on a race name its film: MAX takes one that does.
  const statement = `
    SELECT RaceID, RaceNum, ${inLanguage('TipsterName')} AS Name, ${inChinese('Description')} AS Description,
      nullif(${inChinese('DayText')}, 'null') AS DayText,
      MAX(VideoUrl) AS VideoUrl, VideoLength
    FROM Race JOIN RacePredictionArticleText ON RaceID = Race.ID
    WHERE ${OF_DAY} AND Tipster = ?2 GROUP BY RaceID ORDER BY RaceNum`;
  const rows = await getRows<Row>(sql, statement, [raceDate, tipsterId]);
  if (!rows.length) return null;
  const first = (column: 'Name' | 'Description' | 'DayText') =>
    rows.find((row) => row[column])?.[column] ?? '';
  return {
    name: first('Name'),
    description: first('Description'),
    dayText: first('DayText'),
    films: rows.flatMap(({ RaceID, RaceNum, VideoUrl, VideoLength }) =>
      VideoUrl ? { RaceID, RaceNum, VideoUrl, VideoLength } : [],
    ),
  };
}
