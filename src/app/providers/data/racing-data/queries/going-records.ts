import { bind, type Db, getRows } from '#app/providers/data/connection/query';
import { FIRM_TURF, type TrackCondition, YIELDING_TURF } from '#app/util/enums/going';
import { isKnown, type ResultsSql } from './known-results';
import {
  type PlaceCounts,
  RUNNER,
  RUNNERS,
  STARTED,
  type StatisticsRow,
  withNumbers,
  withRates,
} from './statistics-row';

/** How the runners of a race have done on firm and on yielding turf, here and abroad. */
export const goingRecords = (db: Db) => bind(db, { getRaceHorseTrackConditionResult });

/** What a horse did on one going, here or abroad. A horse that has never run on it has no row. */
export interface RaceHorseTrackConditionResult extends StatisticsRow, PlaceCounts {
  RaceNum: number;
  TrackCondition: TrackCondition;
  Location: 'local' | 'overseas';
}

/** On turf from firm to good, or (1) from good to yielding to heavy. Of all runners, or of one horse. */
export async function getRaceHorseTrackConditionResult(
  sql: ResultsSql,
  raceId: number,
  isYielding: 0 | 1,
  horseId: number | null = null,
): Promise<RaceHorseTrackConditionResult[]> {
  const rows = await getRows<RaceHorseTrackConditionResult>(
    sql,
    `WITH Abroad (Going, TrackCondition) AS (VALUES ${GOINGS_ABROAD}), PastRun AS MATERIALIZED (
      SELECT Past.HorseID, 'local' AS Location, Race.TrackCondition, Past.FinishPlace
      ${RUNS_OF}
      CROSS JOIN RaceHorse Past ON Past.HorseID = Runner.HorseID
      CROSS JOIN Race ON Race.ID = Past.RaceID
      WHERE Today.ID = ?1 AND Race.RaceDateTime < Today.RaceDateTime AND ${STARTED} AND ${isKnown(sql)}
      UNION ALL
      SELECT Past.HorseID, 'overseas', Abroad.TrackCondition, Past.FinishPlace
      ${RUNS_OF}
      CROSS JOIN HorseOverseasDetail Past ON Past.HorseID = Runner.HorseID
      JOIN Message ON Message.ID = Past.TrackConditionMsgID
      JOIN Abroad ON Abroad.Going = Message.EN
      WHERE Today.ID = ?1 AND Past.RaceDateTime < Today.RaceDateTime AND ${STARTED}
    ), Record AS MATERIALIZED (
      SELECT HorseID, Location, TrackCondition, SUM(FinishPlace = 1) AS FirstPosCount,
        SUM(FinishPlace = 2) AS SecondPosCount, SUM(FinishPlace = 3) AS ThirdPosCount, COUNT(*) AS RaceCount
      FROM PastRun WHERE TrackCondition BETWEEN ?2 AND ?3 GROUP BY HorseID, Location, TrackCondition)
    SELECT ${RUNNER}, (SELECT RaceNum FROM Race WHERE ID = ?1) AS RaceNum, Location, TrackCondition,
      FirstPosCount, SecondPosCount, ThirdPosCount, RaceCount
    ${RUNNERS} JOIN Record ON Record.HorseID = Runner.HorseID
    WHERE Runner.RaceID = ?1 AND (?4 IS NULL OR Runner.HorseID = ?4)`,
    [raceId, ...(isYielding ? YIELDING_TURF : FIRM_TURF), horseId],
  );
  return withNumbers(rows).map(withRates);
}

/** By the letters that races abroad have for them. What is soft there is yielding here. */
const GOINGS_ABROAD =
  "('F', 0), ('GF', 1), ('G', 2), ('GS', 3), ('GY', 3), ('Y', 4), ('YS', 5), ('S', 6), ('H', 7), ('HY', 7)";

const RUNS_OF = 'FROM Race Today CROSS JOIN RaceHorse Runner ON Runner.RaceID = Today.ID';
