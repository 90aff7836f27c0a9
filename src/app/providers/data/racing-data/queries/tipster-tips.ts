import { type TipsterPick, type TipsterTip } from '#app/model/tipster-tips';
import { type Sql } from '#app/platform/sqlite/sqlite.types';
import { Constants } from '#app/util/constants';
import { jockeyNameOf, textOf, trainerNameOf } from '#app/util/constants/sql/names';
import { formerWithNumber } from '#app/util/constants/sql/races';
import { HORSE_FAV_TYPE } from '#app/util/enums/preferences';
import { setDisplayHorseNum } from '#app/util/helpers/race-labels';
import { byPreference } from '#app/util/helpers/tipsters';
import { bind, type Db, getRows, groupRows } from '#app/providers/data/connection/query';

/** Whom the tipsters pick, with the runners as the race card shows them. */
export const tipsterTips = (db: Db) =>
  bind(db, {
    getRaceCardTipsterTips,
    getHorseArticleTips,
    getHorseArticleTipsterTips,
    getAllTipsterTips,
    getTipsterGroupDesc,
  });

/** Empty for a race of which nobody has written yet. Hidden tipsters stand last, with their `favType`. */
export function getRaceCardTipsterTips(sql: Sql, raceId: number): Promise<TipsterTip[]> {
  return getHorseArticleTips(sql, raceId);
}

/** Of all tipsters, or of the one that is asked for. */
export async function getHorseArticleTips(
  sql: Sql,
  raceId: number,
  tipsterId?: number,
): Promise<TipsterTip[]> {
  return (await getHorseArticleTipsterTips(sql, [raceId], tipsterId))[0]!.tipsterTips;
}

export function getAllTipsterTips(
  sql: Sql,
  races: readonly { raceId: number }[],
): Promise<{ raceId: number; tipsterTips: TipsterTip[] }[]> {
  return getHorseArticleTipsterTips(
    sql,
    races.map(({ raceId }) => raceId),
  );
}

/** One entry for each of the races, in the order given. Of all tipsters, or of the one that is asked for. */
export async function getHorseArticleTipsterTips(
  sql: Sql,
  raceIds: readonly number[],
  tipsterId?: number,
): Promise<{ raceId: number; tipsterTips: TipsterTip[] }[]> {
  const tipsters = tipsterId === undefined ? [] : [tipsterId];
  const rows = await getRows<Row>(sql, picks(raceIds.length, tipsters.length), [...raceIds, ...tipsters]);
  const ofRace = groupRows(rows, 'raceId');
  return raceIds.map((raceId) => ({
    raceId,
    tipsterTips: [...groupRows(ofRace.get(raceId) ?? [], 'tipsterId').values()].map(tipOf).sort(byPreference),
  }));
}

export interface TipsterGroupDesc {
  Tipster: number;
  Description: string;
}

/** What the tipsters and their groups say of themselves. */
export function getTipsterGroupDesc(sql: Sql): Promise<TipsterGroupDesc[]> {
  const statement = `SELECT Tipster, ${inChinese('Description')} AS Description FROM TipsterGroup ORDER BY Tipster`;
  return getRows(sql, statement);
}

/** One pick, with what its tipster's rows have in common. */
interface Row extends Omit<TipsterTip, 'horses'>, Pick<TipsterPick, (typeof MARKS)[number]> {
  /** Null for a film without a pick. */
  HorseID: number | null;
  HorseNum: number;
  HorseName: string;
  Draw: number | null;
  FinishPlace: number | null;
  Scratched: number;
  JockeyName: string | null;
  TrainerName: string;
  Type: HORSE_FAV_TYPE | null;
  Color: number | null;
}

/** Of the runner's record, under their own names. */
const MARKS = ['ClassChange', 'IsReplaced', 'Priority', 'Preference', 'Trump', 'Extension', 'Bonus'] as const;

/**
 * Of the rows that a tipster has on a race, the first stands for the first pick, the second for the second, and so on.
 * A pick is a number: if a reserve has taken it over, the tipster meant the horse that left.
 */
const picks = (races: number, tipsters: number) => `
  WITH Article AS (
    SELECT *, ROW_NUMBER() OVER (PARTITION BY RaceID, Tipster ORDER BY rowid) AS Place
    FROM RacePredictionArticleText
    WHERE RaceID IN (${Array(races).fill('?').join(', ')}) AND (Horse1 IS NOT NULL OR VideoUrl IS NOT NULL)
      ${tipsters ? 'AND Tipster = ?' : ''}
  ), Pick AS (
    SELECT *, CASE Place WHEN 1 THEN Horse1 WHEN 2 THEN Horse2 WHEN 3 THEN Horse3 WHEN 4 THEN Horse4 END AS Number
    FROM Article
  )
  SELECT Pick.RaceID AS raceId, Race.RaceNum AS raceNum, Pick.Tipster AS tipsterId,
    ${inLanguage('TipsterName')} AS tipsterName, coalesce(${inChinese('Description')}, '') AS description,
    coalesce(nullif(${inChinese('DayText')}, 'null'), '') AS dayText,
    coalesce(Top, 0) AS keyRace, coalesce(VideoUrl, '') AS videoUrl, VideoLength AS videoLength,
    coalesce(Preference.TipsterType, 0) AS favType, coalesce(Preference.Seq, 0) AS seq,
    coalesce(TipsterOrder, 0) AS tipsterOrder,
    Horse.ID AS HorseID, Number AS HorseNum, coalesce(Runner.Draw, Former.Draw) AS Draw, Runner.FinishPlace,
    coalesce(Runner.Scratched, 1) AS Scratched,
    ${MARKS.map((mark) => `Runner.${mark}`).join(', ')},
    ${textOf('Horse.HorseNameMsgID')} AS HorseName,
    ${jockeyNameOf('coalesce(Runner.JockeyID, Former.JockeyID)')} AS JockeyName,
    ${trainerNameOf('coalesce(Runner.TrainerID, Former.TrainerID)')} AS TrainerName,
    Mark.Type, Mark.Color
  FROM Pick
  JOIN Race ON Race.ID = Pick.RaceID
  LEFT JOIN RaceHorseReplaced Former ON Former.ID = ${formerWithNumber('Pick.RaceID', 'Pick.Number')}
  LEFT JOIN RaceHorse Runner ON Runner.RaceID = Pick.RaceID AND Runner.HorseNum = Number AND Former.ID IS NULL
  LEFT JOIN Horse ON Horse.ID = coalesce(Runner.HorseID, Former.HorseID)
  LEFT JOIN HorsePreferences Mark ON Mark.RaceID = Pick.RaceID AND Mark.HorseID = Horse.ID
  LEFT JOIN TipsterPreference Preference ON Preference.Tipster = Pick.Tipster
  ORDER BY Pick.RaceID, Pick.Tipster, Place`;

export const inLanguage = (column: string) =>
  column + { ZH_TW: '', ZH_CN: '_ZH_CN', EN: '_EN' }[Constants.LANG_NAME];

/** The words are Chinese for everybody. */
export const inChinese = (column: string) => (Constants.LANG_NAME === 'ZH_CN' ? `${column}_ZH_CN` : column);

function tipOf(rows: readonly Row[]): TipsterTip {
  const last = rows.at(-1)!;
  return {
    raceId: last.raceId,
    raceNum: last.raceNum,
    tipsterId: last.tipsterId,
    tipsterName: last.tipsterName,
    description: last.description,
    dayText: last.dayText,
    keyRace: last.keyRace,
    videoUrl: last.videoUrl,
    videoLength: last.videoLength,
    favType: last.favType,
    seq: last.seq,
    tipsterOrder: last.tipsterOrder,
    horses: rows.filter(({ HorseID }) => HorseID !== null).map(pickOf),
  };
}

function pickOf(row: Row): TipsterPick {
  const FavType = row.Type ?? HORSE_FAV_TYPE.NORMAL;
  const pick = {
    RaceID: row.raceId,
    HorseID: row.HorseID!,
    HorseNum: row.HorseNum,
    DisplayHorseNum: '',
    HorseName: row.HorseName,
    JockeyName: row.JockeyName,
    TrainerName: row.TrainerName,
    Draw: row.Draw,
    FinishPlace: row.FinishPlace,
    Scratched: row.Scratched,
    ClassChange: row.ClassChange,
    IsReplaced: row.IsReplaced,
    Priority: row.Priority,
    Preference: row.Preference,
    Trump: row.Trump,
    Extension: row.Extension,
    Bonus: row.Bonus,
    FavType,
    favColor: FavType === HORSE_FAV_TYPE.FAV ? (row.Color ?? -1) : -1,
  };
  setDisplayHorseNum(pick);
  return pick;
}
