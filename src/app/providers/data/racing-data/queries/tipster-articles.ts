/*
 * Answers who wrote about a race, what they wrote and which film goes with it, from a table that
 * can hold several rows for one tipster and race; DISTINCT folds those together. The article and
 * film queries go through `orNothing`, so a failure there is logged and looks like an empty
 * result. The two lookups of tipsters and key races let their errors through to the caller.
 */
import { type Sql } from '#app/platform/sqlite/sqlite.types';
import { OF_DAY } from '#app/util/constants/sql/race-days';
import { bind, type Db, getRows, getValue } from '#app/providers/data/connection/query';
import { getRacesInfo, type RaceInfo } from './races';
import { inChinese, inLanguage } from './tipster-tips';
import { getTipstersOfDay } from './tipsters-of-day';

/** Which tipsters wrote about which races, and what. */
export const tipsterArticles = (db: Db) =>
  bind(db, {
    getTipsterIdByRaceId,
    getTipsterKeyRaces,
    getAllRaceArticleTipsterList,
    getRacePredictionArticleVideo,
    getRacePredictionArticleTextInRaceIDs,
  });

/** Who wrote about a race, or about any of several. */
export async function getTipsterIdByRaceId(sql: Sql, raceId: number | readonly number[]): Promise<number[]> {
  // Makes a list of a single ID as well, so one statement serves both forms.
  const raceIds = [raceId].flat();
  const statement = `SELECT DISTINCT Tipster FROM RacePredictionArticleText WHERE RaceID IN (${marks(raceIds)})`;
  return (await getRows<{ Tipster: number }>(sql, statement, raceIds)).map(({ Tipster }) => Tipster);
}

/** A race that a tipster writes about. */
export interface TipsterRace extends RaceInfo {
  Tipster: number;
  /** 1 where it is a key race of theirs. */
  Top: 0 | 1;
}

export async function getTipsterKeyRaces(sql: Sql, raceDate: string): Promise<TipsterRace[]> {
  const [races, tipsters] = await Promise.all([getRacesInfo(sql, raceDate), getTipstersOfDay(sql, raceDate)]);
  // One entry for each pair of race and tipster, in the order of the races; a race that nobody
  // wrote about gives none. `raceIds` is matched by ID, but `keyRaces` by race number.
  return races.flatMap((race) =>
    tipsters
      .filter(({ raceIds }) => raceIds.includes(race.RaceID))
      .map(({ tipsterId, keyRaces }) => ({
        ...race,
        Tipster: tipsterId,
        Top: keyRaces.includes(race.RaceNum) ? 1 : 0,
      })),
  );
}

export interface TipsterArticle {
  RaceID: number;
  Tipster: number;
  TipsterName: string | null;
  /** Chinese, whatever the user's language. */
  Text: string | null;
}

/**
 * A function and not a constant, because the column names depend on the language set at the time
 * of the call.
 */
const articles = () => `
  SELECT DISTINCT RaceID, Tipster, ${inLanguage('TipsterName')} AS TipsterName, ${inChinese('Text')} AS Text
  FROM RacePredictionArticleText`;

/** What a tipster wrote for a meeting. */
export function getAllRaceArticleTipsterList(
  sql: Sql,
  raceDate: string,
  tipsterId: number,
): Promise<TipsterArticle[]> {
  const statement = `${articles()} JOIN Race ON Race.ID = RaceID WHERE ${OF_DAY} AND Tipster = ?2 ORDER BY RaceNum`;
  return orNothing('getAllRaceArticleTipsterList', [], getRows(sql, statement, [raceDate, tipsterId]));
}

export function getRacePredictionArticleTextInRaceIDs(
  sql: Sql,
  raceIds: readonly number[],
  tipsterIds: readonly number[],
): Promise<TipsterArticle[]> {
  // The marks are filled by position, so the race IDs must come before the tipster IDs. SQLite
  // accepts an empty IN list, which matches no row.
  const statement = `${articles()} WHERE RaceID IN (${marks(raceIds)}) AND Tipster IN (${marks(tipsterIds)})`;
  const rows = getRows<TipsterArticle>(sql, statement, [...raceIds, ...tipsterIds]);
  return orNothing('getRacePredictionArticleTextInRaceIDs', [], rows);
}

/** The film's seconds, a comma and its address; empty without a film. */
export async function getRacePredictionArticleVideo(
  sql: Sql,
  raceId: number,
  tipsterId: number,
): Promise<string> {
  // Joining NULL to a text gives NULL, so an unknown length is made empty first: the result is
  // then ',/b.mp4', still with its comma.
  const statement = `SELECT coalesce(VideoLength, '') || ',' || VideoUrl AS film FROM RacePredictionArticleText
    WHERE RaceID = ? AND Tipster = ? AND VideoUrl <> ''`;
  const film = getValue<string>(sql, 'film', statement, [raceId, tipsterId]);
  return (await orNothing('getRacePredictionArticleVideo', null, film)) ?? '';
}

const marks = (values: readonly number[]) => values.map(() => '?').join(', ');

/**
 * The `await` inside the `try` is what brings a rejected query to the `catch`; returning the bare
 * promise would pass the error on.
 */
async function orNothing<T>(name: string, nothing: T, query: Promise<T>): Promise<T> {
  try {
    return await query;
  } catch (error) {
    console.error(`[${name}] error: `, error);
    return nothing;
  }
}
