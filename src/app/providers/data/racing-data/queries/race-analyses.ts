/*
 * Joins the picks of the tipsters on a race with the words they wrote, and leaves out the tipsters
 * whom the user hides. Both exported queries get their tips from `tipsWithWords`, which keeps the
 * order of `getRaceCardTipsterTips`. Hiding comes last, so `getRaceAnalyses` can still tell that
 * somebody was left out.
 */
import {
  type HorsePredictionArticleListForOneRace,
  type HorsePredictionArticlePopover,
} from '#app/model/race-analyses';
import { type Sql } from '#app/platform/sqlite/sqlite.types';
import { Constants } from '#app/util/constants';
import { textOf } from '#app/util/constants/sql/names';
import { OVER } from '#app/util/constants/sql/race-status';
import { TIPSTER_FAV_TYPE } from '#app/util/enums/tips';
import { bind, type Db, getRow, getRows } from '#app/providers/data/connection/query';
import { getRaceCardTipsterTips } from './tipster-tips';

/** What the experts say of one race. */
export const raceAnalyses = (db: Db) => bind(db, { getRaceAnalyses, getRaceArticles });

export async function getRaceAnalyses(
  sql: Sql,
  raceId: number,
): Promise<HorsePredictionArticleListForOneRace | null> {
  // `raceCount` takes the races from midnight of the day up to, but not including, the next
  // midnight. The texts compare rightly because a bare date sorts before the same date with a
  // time.
  const statement = `SELECT ID AS raceId, RaceNum AS raceNum, RaceDateTime AS raceDateTime, RaceCourse,
      ${textOf('Race.RaceNameMsgID')} AS RaceTitle, coalesce(ProgrammeVideos, 0) AS programmeVideos, ${OVER} AS isEnded,
      (SELECT COUNT(*) FROM Race Other WHERE Other.RaceDateTime >= DATE(Race.RaceDateTime)
        AND Other.RaceDateTime < DATE(Race.RaceDateTime, '+1 day')) AS raceCount
    FROM Race WHERE ID = ?`;
  const [race, tips] = await Promise.all([
    getRow<Omit<HorsePredictionArticleListForOneRace, 'alProAnalysisRace' | 'hasHiddenTips'>>(
      sql,
      statement,
      [raceId],
    ),
    tipsWithWords(sql, raceId),
  ]);
  const alProAnalysisRace = tips.filter(isShown);
  // An unknown race gives null, whatever tips were read beside it. With three tips and two shown,
  // `hasHiddenTips` is true.
  return race && { ...race, alProAnalysisRace, hasHiddenTips: alProAnalysisRace.length < tips.length };
}

/** The tipsters on a race, but for those whom the user hides. */
export async function getRaceArticles(sql: Sql, raceId: number): Promise<HorsePredictionArticlePopover[]> {
  return (await tipsWithWords(sql, raceId)).filter(isShown);
}

/**
 * A tipster without a preference is shown as well.
 */
const isShown = ({ favType }: HorsePredictionArticlePopover) => favType !== TIPSTER_FAV_TYPE.HIDE;

async function tipsWithWords(sql: Sql, raceId: number): Promise<HorsePredictionArticlePopover[]> {
  // A tipster has a row for each pick, with the same words on all of them.
  const text = Constants.LANG_NAME === 'ZH_CN' ? 'Text_ZH_CN' : 'Text';
  // `coalesce` turns missing words into an empty text, and MAX prefers any words to that.
  const statement = `SELECT Tipster, MAX(coalesce(${text}, '')) AS Text FROM RacePredictionArticleText
    WHERE RaceID = ? GROUP BY Tipster`;
  const [tips, articles] = await Promise.all([
    getRaceCardTipsterTips(sql, raceId),
    getRows<{ Tipster: number; Text: string }>(sql, statement, [raceId]),
  ]);
  const texts = new Map(articles.map(({ Tipster, Text }) => [Tipster, Text]));
  // The tips lead: one without an article gets an empty text, and an article without a tip is
  // dropped.
  return tips.map((tip) => ({ ...tip, raceDesc: texts.get(tip.tipsterId) ?? '' }));
}
