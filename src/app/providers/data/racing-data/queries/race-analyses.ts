import {
  HorsePredictionArticleListForOneRace,
  HorsePredictionArticlePopover,
} from '#app/model/race-analyses';
import { type Row, type Sql } from '#app/platform/sqlite/sqlite.types';
import { Constants } from '#app/util/constants';
import { Util } from '#app/util/util';
import { bind, type Db, getRow, getRows } from '#app/providers/data/connection/query';

/** Tipsters' articles on one race. */
export const raceAnalyses = (db: Db) => bind(db, { getRaceAnalyses });

export async function getRaceAnalyses(
  sql: Sql,
  raceId: number,
): Promise<HorsePredictionArticleListForOneRace | null> {
  const race = await getRow(sql, Constants.SQL_RACE_CARD(), [raceId]);
  if (!race) return null;
  const list = new HorsePredictionArticleListForOneRace(raceId, race['RaceNum'], race['RaceDateTime'], 0);
  list.RaceTitle = race['RaceTitle'] ?? '';
  const articles = await getRows(sql, Constants.SQL_RACE_ANALYSES(), [raceId]);
  list.alProAnalysisRace = articles.map((article) => entryOf(raceId, article));
  list.hasArticle = articles.length > 0;
  list.hasRaceUrl = list.alProAnalysisRace.some(({ raceUrl }) => raceUrl);
  return list;
}

function entryOf(raceId: number, article: Row): HorsePredictionArticlePopover {
  const { Tipster, TipsterName, Text, Top, VideoUrl, VideoLength } = article;
  const seconds = String(VideoLength % 60).padStart(2, '0');
  return new HorsePredictionArticlePopover(
    raceId,
    Tipster,
    TipsterName ?? '',
    Util.getHostImage(Tipster),
    Top === 1,
    Text ?? '',
    VideoUrl ?? '',
    VideoLength ? `${Math.floor(VideoLength / 60)}:${seconds}` : '',
    0,
  );
}
