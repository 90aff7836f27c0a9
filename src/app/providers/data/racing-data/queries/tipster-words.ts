import { type Sql } from '#app/platform/sqlite/sqlite.types';
import { bind, type Db, getRows } from '#app/providers/data/connection/query';
import { type TipsterFilm } from './tipster-profile';
import { inChinese, inLanguage } from './tipster-tips';

/** What a tipster writes of one race. */
export const tipsterWords = (db: Db) => bind(db, { getTipsterWords });

export interface TipsterWords {
  /** Chinese, whatever the user's language. Empty while only the picks are known. */
  text: string;
  /** "YYYY-MM-DD" */
  raceDate: string;
  /** The numbers of the day's races that the tipster writes about. */
  raceNums: number[];
  /** Whether these are all races of the day. */
  isWholeDay: boolean;
  /** Of all races of the day. */
  films: TipsterFilm[];
  /** In the user's language; empty when the tipster writes of none of the day's races. */
  tipsterName: string;
  /** What they say of the whole meeting; empty when nothing. */
  dayText: string;
}

export async function getTipsterWords(sql: Sql, tipsterId: number, raceId: number): Promise<TipsterWords> {
  const statement = `
    SELECT Race.ID AS raceId, Race.RaceNum AS raceNum, DATE(Race.RaceDateTime) AS raceDate,
      COUNT(Article.RaceID) AS hasArticle, coalesce(MAX(Article.${inChinese('Text')}), '') AS text,
      MAX(Article.VideoUrl) AS videoUrl, MAX(Article.VideoLength) AS videoLength,
      MAX(Article.${inLanguage('TipsterName')}) AS tipsterName,
      MAX(nullif(Article.${inChinese('DayText')}, 'null')) AS dayText
    FROM Race Chosen
    JOIN Race ON Race.RaceDateTime BETWEEN DATE(Chosen.RaceDateTime) AND DATE(Chosen.RaceDateTime, '+1 day')
    LEFT JOIN RacePredictionArticleText Article ON Article.RaceID = Race.ID AND Article.Tipster = ?
    WHERE Chosen.ID = ? GROUP BY Race.ID ORDER BY Race.RaceNum`;
  const races = await getRows<Race>(sql, statement, [tipsterId, raceId]);
  const withArticle = races.filter((race) => race.hasArticle);
  return {
    text: races.find((race) => race.raceId === raceId)?.text ?? '',
    raceDate: races[0]?.raceDate ?? '',
    raceNums: withArticle.map((race) => race.raceNum),
    isWholeDay: withArticle.length === races.length,
    films: races.flatMap(
      ({ raceId: RaceID, raceNum: RaceNum, videoUrl: VideoUrl, videoLength: VideoLength }) =>
        VideoUrl ? { RaceID, RaceNum, VideoUrl, VideoLength } : [],
    ),
    tipsterName: withArticle[0]?.tipsterName ?? '',
    dayText: withArticle.find((race) => race.dayText)?.dayText ?? '',
  };
}

interface Race {
  raceId: number;
  raceNum: number;
  raceDate: string;
  hasArticle: number;
  text: string;
  videoUrl: string | null;
  videoLength: number | null;
  tipsterName: string | null;
  dayText: string | null;
}
