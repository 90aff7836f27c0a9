import {
  HorsePredictionArticleListForOneRace,
  HorsePredictionArticlePopover,
} from '#app/model/race-analyses';
import { type Sql } from '#app/platform/sqlite/sqlite.types';
import { Constants } from '#app/util/constants';
import { textOf } from '#app/util/constants/sql/names';
import { Util } from '#app/util/util';
import { bind, type Db, getRow, getRows } from '#app/providers/data/connection/query';

/** Tipsters' articles on one race. */
export const raceAnalyses = (db: Db) => bind(db, { getRaceAnalyses });

interface Race {
  RaceNum: number;
  RaceDateTime: string;
  RaceTitle: string | null;
}

interface Article {
  Tipster: number;
  TipsterName: string | null;
  Text: string | null;
  /** 1 marks a key race. */
  Top: number;
  VideoUrl: string | null;
  /** Seconds. */
  VideoLength: number | null;
}

export async function getRaceAnalyses(
  sql: Sql,
  raceId: number,
): Promise<HorsePredictionArticleListForOneRace | null> {
  const statement = `SELECT RaceNum, RaceDateTime, ${textOf('Race.RaceNameMsgID')} AS RaceTitle
    FROM Race WHERE Race.ID = ?`;
  const race = await getRow<Race>(sql, statement, [raceId]);
  if (!race) return null;
  const list = new HorsePredictionArticleListForOneRace(raceId, race.RaceNum, race.RaceDateTime, 0);
  list.RaceTitle = race.RaceTitle ?? '';
  const articles = await getRows<Article>(sql, articlesInOrder(), [raceId]);
  list.alProAnalysisRace = articles.map((article) => entryOf(raceId, article));
  list.hasArticle = articles.length > 0;
  list.hasRaceUrl = list.alProAnalysisRace.some(({ raceUrl }) => raceUrl);
  return list;
}

/** In the order in which the tipsters are listed. */
function articlesInOrder(): string {
  const language = Constants.LANG_NAME;
  const name = { ZH_TW: 'TipsterName', ZH_CN: 'TipsterName_ZH_CN', EN: 'TipsterName_EN' }[language];
  const text = language === 'ZH_CN' ? 'Text_ZH_CN' : 'Text';
  return `SELECT Tipster, ${name} AS TipsterName, ${text} AS Text, Top, VideoUrl, VideoLength
    FROM RacePredictionArticleText WHERE RaceID = ? ORDER BY TipsterOrder, Tipster`;
}

function entryOf(raceId: number, article: Article): HorsePredictionArticlePopover {
  const { Tipster, TipsterName, Text, Top, VideoUrl, VideoLength } = article;
  return new HorsePredictionArticlePopover(
    raceId,
    Tipster,
    TipsterName ?? '',
    Util.getHostImage(Tipster),
    Top === 1,
    Text ?? '',
    VideoUrl ?? '',
    Util.getFilmLength(VideoLength),
    0,
  );
}
