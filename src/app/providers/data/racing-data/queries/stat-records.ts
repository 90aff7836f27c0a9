import { type HorseFormRecord } from '#app/model/horse-form-record';
import { bind, type Db, getRows } from '#app/providers/data/connection/query';
import { Constants } from '#app/util/constants';
import { DividendType } from '#app/util/enums/index';
import { escapeMarkup } from '#app/util/markup';
import { Util } from '#app/util/util';
import { isKnown, type ResultsSql } from './known-results';
import { getFormRecords } from './past-races';
import { STARTED } from './statistics-row';

/** The past races behind a figure of the statistics tables, newest first: of three seasons, and all before the race shown. */
export const statRecords = (db: Db) => bind(db, { getJockeyDrawRecords, getQuinellaComboRecords });

/** What the jockey of a runner has done from the draw that it has now, on many horses. */
export async function getJockeyDrawRecords(
  db: Db,
  raceId: number,
  horseId: number,
  limit: number,
  offset = 0,
): Promise<HorseFormRecord[]> {
  const runs = await getRows<{ ID: number }>(
    db,
    `SELECT Past.ID
    FROM RaceHorse Runner CROSS JOIN Race Today ON Today.ID = Runner.RaceID
    CROSS JOIN RaceHorse Past ON Past.JockeyID = Runner.JockeyID AND Past.Draw = Runner.Draw
    CROSS JOIN Race ON Race.ID = Past.RaceID
    WHERE Runner.RaceID = ?1 AND Runner.HorseID = ?2 AND ${STARTED} AND ${isCounted(db)}
    ORDER BY Race.RaceDateTime DESC LIMIT ?3 OFFSET ?4`,
    [raceId, horseId, limit, offset],
  );
  const records = await recordsOf(
    db,
    runs.map(({ ID }) => ID),
  );
  return runs.flatMap(({ ID }) => {
    const record = records.get(ID);
    return record ? [record] : [];
  });
}

/** A race that two jockeys or trainers made up a quinella or a quinella place in. */
export interface PairRecord extends HorseFormRecord {
  /** Both the winner and the second, or else two of the first three. */
  isQuinella: boolean;
  /** What the pair paid in both pools, as odds. */
  displayedQOddsValue: string;
  displayedQPOddsValue: string;
}

export interface PairRecords {
  /** Of all races, not only of those that were asked for. */
  QCount: number;
  QpCount: number;
  /** Of the two people; none when there are no records. */
  names?: [string, string];
  records: PairRecord[];
}

/** In the names of the first three, spans mark the horses of the one (`left`) and of the other (`right`). */
export async function getQuinellaComboRecords(
  db: Db,
  raceId: number,
  [left, right]: readonly [number, number],
  isJockey: boolean,
  limit: number,
  offset = 0,
): Promise<PairRecords> {
  const pairs = await getPairs(db, isJockey ? 'JockeyID' : 'TrainerID', [raceId, left, right, limit, offset]);
  const runs = await recordsOf(
    db,
    pairs.flatMap(({ LeftID, RightID }) => [LeftID, RightID]),
  );
  const [first] = pairs;
  const nameOf = (run: number) => runs.get(run)?.[isJockey ? 'JockeyName' : 'TrainerName'] ?? '';
  return {
    ...(first && { names: [nameOf(first.LeftID), nameOf(first.RightID)] }),
    QCount: first?.QCount ?? 0,
    QpCount: first?.QpCount ?? 0,
    records: pairs.flatMap(({ LeftID, RightID, IsQuinella, Q, QP }) => {
      const [one, other] = [runs.get(LeftID), runs.get(RightID)];
      if (!one || !other) return [];
      return {
        ...one,
        displayTopThreeHorses: one.displayTopThreeHorses.map((name, place) => {
          if (name === Constants.CHAR_TRIANGLE) return marked(one, 'left');
          const isOther = other.displayTopThreeHorses[place] === Constants.CHAR_TRIANGLE;
          return isOther ? marked(other, 'right') : name;
        }),
        isQuinella: !!IsQuinella,
        displayedQOddsValue: oddsOf(Q),
        displayedQPOddsValue: oddsOf(QP),
      };
    }),
  };
}

interface Pair {
  /** The runs of the two. */
  LeftID: number;
  RightID: number;
  IsQuinella: number;
  /** Tenths of a dollar for $10. */
  Q: number | null;
  QP: number | null;
  QCount: number;
  QpCount: number;
}

/** The best horse of each counts. Two that share a place make a quinella only with the winner. */
function getPairs(sql: ResultsSql, person: 'JockeyID' | 'TrainerID', params: number[]): Promise<Pair[]> {
  const best = (id: string) => `
    SELECT RaceID, ID, HorseNum, MIN(FinishPlace) AS Place FROM RaceHorse
    WHERE ${person} = ${id} AND ${Util.inSql.isPlaced('FinishPlace')} GROUP BY RaceID`;
  const paid = (pool: number) => `
    (SELECT Amount FROM Dividend WHERE Dividend.RaceID = Race.ID AND Pool = ${pool}
      AND Combination IN (One.HorseNum || ',' || Other.HorseNum, Other.HorseNum || ',' || One.HorseNum))`;
  return getRows<Pair>(
    sql,
    `WITH One AS MATERIALIZED (${best('?2')}), Other AS MATERIALIZED (${best('?3')}),
    Pair AS (
      SELECT One.ID AS LeftID, Other.ID AS RightID, Race.RaceDateTime,
        min(One.Place, Other.Place) = 1 AND max(One.Place, Other.Place) <= 2 AS IsQuinella,
        ${paid(DividendType.Dividend_Quinella)} AS Q, ${paid(DividendType.Dividend_QuinellaPlace)} AS QP
      FROM One CROSS JOIN Other ON Other.RaceID = One.RaceID
      CROSS JOIN Race ON Race.ID = One.RaceID CROSS JOIN Race Today ON Today.ID = ?1
      WHERE min(One.Place, Other.Place) <= 2 AND ${isCounted(sql)})
    SELECT *, SUM(IsQuinella) OVER () AS QCount, COUNT(*) OVER () AS QpCount FROM Pair
    ORDER BY RaceDateTime DESC LIMIT ?4 OFFSET ?5`,
    params,
  );
}

const isCounted = (sql: ResultsSql) =>
  `Race.RaceDateTime < Today.RaceDateTime AND Race.Season >= Today.Season - 2 AND ${isKnown(sql)}`;

const recordsOf = async (db: Db, runs: readonly number[]): Promise<ReadonlyMap<number, HorseFormRecord>> =>
  new Map((await getFormRecords(db, runs)).map((record) => [record.RaceHorseID, record]));

const marked = ({ HorseName }: HorseFormRecord, side: string) =>
  `<span class="${side}">${escapeMarkup(HorseName)}</span>`;

const oddsOf = (paid: number | null) => (paid ? Util.convertOddsTruncate(paid / 10) : '--');
