import { type Sql } from '#app/platform/sqlite/sqlite.types';
import { bind, type Db, getRows, getValue } from '#app/providers/data/connection/query';
import { jockeyAbbrOf, jockeyNameOf, trainerAbbrOf, trainerNameOf } from '#app/util/constants/sql/names';
import { DEFAULT_ODDS_VALUE } from '#app/util/constants/display';
import { PoolType } from '#app/util/enums/odds';
import { type HORSE_FAV_TYPE } from '#app/util/enums/preferences';
import { convertOddsTruncate } from '#app/util/helpers/odds';
import { isKnown, type ResultsSql } from './known-results';
import { STARTED } from './statistics-row';

/**
 * Pairs of runners whose jockeys, or trainers, have been among the first three together before this race. `MoreSeason`
 * counts a season and the one before it.
 */
export const quinellaPairs = (db: Db) =>
  bind(db, {
    getLatestRaceSeason,
    getQuinellaJockeyCombo,
    getQuinellaJockeyComboMoreSeason,
    getQuinellaTrainerCombo,
    getQuinellaTrainerComboMoreSeason,
  });

export type Person = 'Jockey' | 'Trainer';
type Side = 1 | 2;

/** Two runners; side 1 has the lower number. */
export type QuinellaPair<P extends Person> = PairResults &
  Record<`${P}${Side}`, number> &
  Record<`${P}Name${Side}` | `${P}NameAbbr${Side}`, string | null>;

/** What both tables of pairs say, whoever the people are. */
export interface PairResults
  extends
    Record<`HorseId${Side}` | `HorseNum${Side}` | `RaceHorse${Side}Scratched`, number>,
    Record<`Type${Side}`, HORSE_FAV_TYPE | null>,
    Record<`Color${Side}`, number | null> {
  /** Races in which the two were first and second, and among the first three. */
  QCount: number;
  QpCount: number;
  /** Of the races in which both took part, in whole percent. */
  QPercentage: number;
  QpPercentage: number;
  /** The odds that are stored of the two runners, in tenths. */
  QOddsValue: number | null;
  QPOddsValue: number | null;
  displayedQOddsValue: string;
  displayedQPOddsValue: string;
}

/** 0 is 2015/16; null before the first race. */
export function getLatestRaceSeason(sql: Sql): Promise<number | null> {
  return getValue(sql, 'Season', 'SELECT MAX(Season) AS Season FROM Race');
}

/** Of all runners, or those with one horse. */
export function getQuinellaJockeyCombo(
  sql: ResultsSql,
  season: number,
  raceId: number,
  horseId?: number | null,
) {
  return getPairs(sql, 'Jockey', [season, season], raceId, horseId);
}

export function getQuinellaJockeyComboMoreSeason(
  sql: ResultsSql,
  season: number,
  raceId: number,
  horseId?: number | null,
) {
  return getPairs(sql, 'Jockey', [season - 1, season], raceId, horseId);
}

export function getQuinellaTrainerCombo(
  sql: ResultsSql,
  season: number,
  raceId: number,
  horseId?: number | null,
) {
  return getPairs(sql, 'Trainer', [season, season], raceId, horseId);
}

export function getQuinellaTrainerComboMoreSeason(
  sql: ResultsSql,
  season: number,
  raceId: number,
  horseId?: number | null,
) {
  return getPairs(sql, 'Trainer', [season - 1, season], raceId, horseId);
}

/**
 * A trainer counts once in a race, by the best of their horses. Two places that are level, such as two seconds, make a
 * quinella with the winner and not with each other.
 */
async function getPairs<P extends Person>(
  sql: ResultsSql,
  person: P,
  [first, last]: readonly [number, number],
  raceId: number,
  horseId: number | null = null,
): Promise<QuinellaPair<P>[]> {
  const nameOf = { Jockey: jockeyNameOf, Trainer: trainerNameOf }[person];
  const abbrOf = { Jockey: jockeyAbbrOf, Trainer: trainerAbbrOf }[person];
  const side = (number: Side, runner: string) => `
    ${runner}.${person}ID AS ${person}${number}, ${nameOf(`${runner}.${person}ID`)} AS ${person}Name${number},
    ${abbrOf(`${runner}.${person}ID`)} AS ${person}NameAbbr${number},
    ${runner}.HorseID AS HorseId${number}, ${runner}.HorseNum AS HorseNum${number},
    ${runner}.Scratched AS RaceHorse${number}Scratched,
    ${runner}.Type AS Type${number}, ${runner}.Color AS Color${number}`;
  const rows = await getRows<QuinellaPair<P>>(
    sql,
    `WITH Runner AS MATERIALIZED (
      SELECT RaceHorse.*, Mark.Type, Mark.Color FROM RaceHorse
      LEFT JOIN HorsePreferences Mark ON Mark.RaceID = RaceHorse.RaceID AND Mark.HorseID = RaceHorse.HorseID
      WHERE RaceHorse.RaceID = ?1 AND HorseNum > 0
    ), Part AS MATERIALIZED (
      SELECT Past.RaceID, Past.${person}ID AS Person, MIN(Past.FinishPlace) AS Best
      FROM Race Today
      CROSS JOIN Race ON Race.Season BETWEEN ?2 AND ?3 AND Race.RaceDateTime < Today.RaceDateTime
        AND ${isKnown(sql)}
      CROSS JOIN RaceHorse Past ON Past.RaceID = Race.ID
      WHERE Today.ID = ?1 AND ${STARTED} AND Past.${person}ID IN (SELECT ${person}ID FROM Runner)
      GROUP BY Past.RaceID, Past.${person}ID
    ), Pair AS MATERIALIZED (
      SELECT One.Person AS A, Two.Person AS B, COUNT(*) AS Races,
        SUM(min(One.Best, Two.Best) = 1 AND max(One.Best, Two.Best) <= 2) AS QCount,
        SUM(min(One.Best, Two.Best) <= 2 AND max(One.Best, Two.Best) <= 3) AS QpCount
      FROM Part One JOIN Part Two ON Two.RaceID = One.RaceID AND Two.Person > One.Person
      GROUP BY One.Person, Two.Person
    ), Odds AS MATERIALIZED (
      SELECT Horse, MAX(CASE PoolType WHEN ${PoolType.Dividend_Quinella} THEN Odd END) AS Q,
        MAX(CASE PoolType WHEN ${PoolType.Dividend_QuinellaPlace} THEN Odd END) AS QP
      FROM lastOdds WHERE RaceID = ?1 GROUP BY Horse)
    SELECT ${side(1, 'One')}, ${side(2, 'Two')}, QCount, QpCount,
      CAST(round(100.0 * QCount / Races) AS INTEGER) AS QPercentage,
      CAST(round(100.0 * QpCount / Races) AS INTEGER) AS QpPercentage,
      Odds.Q AS QOddsValue, Odds.QP AS QPOddsValue
    FROM Pair
    JOIN Runner One ON One.${person}ID IN (A, B)
    JOIN Runner Two ON Two.${person}ID IN (A, B) AND Two.${person}ID <> One.${person}ID
      AND Two.HorseNum > One.HorseNum
    LEFT JOIN Odds ON Odds.Horse = One.HorseNum || '-' || Two.HorseNum
    WHERE QpCount > 0 AND (?4 IS NULL OR ?4 IN (One.HorseID, Two.HorseID))
    ORDER BY QCount DESC, QPercentage DESC, QpCount DESC, One.HorseNum, Two.HorseNum`,
    [raceId, first, last, horseId],
  );
  return rows.map((row) => ({
    ...row,
    displayedQOddsValue: oddsTextOf(row.QOddsValue),
    displayedQPOddsValue: oddsTextOf(row.QPOddsValue),
  }));
}

const oddsTextOf = (odds: number | null) =>
  odds === null || odds < 0 || odds >= DEFAULT_ODDS_VALUE ? '--' : convertOddsTruncate(odds);
