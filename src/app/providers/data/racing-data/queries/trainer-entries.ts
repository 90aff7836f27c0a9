import { type Sql } from '#app/platform/sqlite/sqlite.types';
import { Constants } from '#app/util/constants';
import { horseNameOf, trainerAbbrOf, trainerNameOf } from '#app/util/constants/sql/names';
import { HORSES_WITH_RACING_ALERT } from '#app/util/constants/sql/racing-alerts';
import { PoolType } from '#app/util/enums/odds';
import { HORSE_FAV_TYPE } from '#app/util/enums/preferences';
import { raceNow } from '#app/util/helpers/clock';
import { convertDate2DDMMYY } from '#app/util/helpers/dates';
import { convertOdds, convertOddsTruncate } from '#app/util/helpers/odds';
import { bind, type Db, getRows, groupRows } from '#app/providers/data/connection/query';
import { orZero, STARTED } from './statistics-row';
import { type EntryTab, type RaceTab } from './races';

/** What the trainers send to a meeting, race by race. */
export const trainerEntries = (db: Db) => bind(db, { getTrainerEntry });

/** This season, the last 30 days, this season at the course of the day, and last season. */
const PERIODS = {
  Total: 'Season = ?2',
  TotalRecent: "RaceDateTime >= date(?1, '-30 days')",
  TotalVenue: 'Season = ?2 AND RaceCourse = ?3',
  Prev: 'Season = ?2 - 1',
};
const COUNTS = {
  FirstPosCount: 'FinishPlace = 1',
  SecondPosCount: 'FinishPlace = 2',
  ThirdPosCount: 'FinishPlace = 3',
  RaceCount: '1',
};

export interface TrainerEntries extends Record<`${keyof typeof PERIODS}${keyof typeof COUNTS}`, number> {
  TrainerID: number;
  TrainerName: string;
  /** The one character that stands for the trainer. */
  TrainerNameAbbr: string;
  /** Empty when the trainer has had no winner yet. */
  LastestWinHorseName: string;
  LastestWinRaceDateTimeDisplayed: string;
  /** In the challenge among trainers, in tenths; null for those who take no part. */
  TncOddValue: number | null;
  TncPrevOddValue: number | null;
  formattedTncOddValue: string;
  formattedTncPrevOddValue: string;
  /** A place for each race of the meeting; nothing where the trainer has no runner. */
  TrainerEntry4Races: (EntryOfTrainer[] | undefined)[];
}

type Reading = `Odd${1 | 2 | 3 | 4 | 5}`;

export interface EntryOfTrainer extends Partial<Record<Reading, number | null>> {
  RaceID: number;
  RaceNum: number;
  HorseID: number;
  /** Below 0 on a reserve. */
  HorseNum: number;
  HorseName: string;
  ShortHorseName: string;
  Scratched: number;
  HORSE_FAV_TYPE: HORSE_FAV_TYPE;
  favColor: number;
  HasRacingAlert?: number;
  /** From the first of the five odds to the last, in percent. */
  OddChange?: number | null;
}

/**
 * Of a race day, or of the entries for the coming one. `isSuper` adds how the win odds moved before the day: five
 * readings, the latest last. `hasAlert` adds which horses have a racing alert of the user's.
 */
export async function getTrainerEntry(
  sql: Sql,
  raceDate: string,
  raceCount: number,
  races: readonly (EntryTab & Partial<Pick<RaceTab, 'RaceDateTime'>>)[],
  isEntryCard = false,
  isSuper = false,
  hasAlert = false,
): Promise<{ trainerEntries: TrainerEntries[]; currentRaceNum: number }> {
  const shown = races.slice(0, raceCount);
  const entries = await getEntries(sql, shown, isEntryCard, hasAlert);
  if (isSuper) await addOddsBefore(sql, entries);
  const people = await getTrainers(sql, raceDate, shown[0]?.RaceCourse ?? -1, [
    ...new Set(entries.map(({ TrainerID }) => TrainerID)),
  ]);
  const entriesOf = groupRows(entries, 'TrainerID');
  for (const trainer of people) {
    const ofRace = groupRows(entriesOf.get(trainer.TrainerID)!, 'RaceID');
    trainer.TrainerEntry4Races = shown.map(({ RaceID }) => ofRace.get(RaceID)?.sort(byNumber));
  }
  const now = raceNow();
  const next = shown.find(({ RaceDateTime }) => !RaceDateTime || RaceDateTime > now) ?? shown.at(-1);
  return { trainerEntries: people, currentRaceNum: next?.RaceNum ?? 1 };
}

type Entered = EntryOfTrainer & { TrainerID: number };

/** Runners by number, then reserves, the one with the longest wait first. */
function byNumber(a: EntryOfTrainer, b: EntryOfTrainer): number {
  const [first, second] = [Number(a.HorseNum), Number(b.HorseNum)];
  if (first * second > 0) return first - second;
  return first * second < 0 ? second - first : 0;
}

async function getEntries(
  sql: Sql,
  races: readonly EntryTab[],
  isEntryCard: boolean,
  hasAlert: boolean,
): Promise<Entered[]> {
  const [runners, card] = isEntryCard ? ['EntryHorse', 'EntryID'] : ['RaceHorse', 'RaceID'];
  const rows = await getRows<Entered & { Type: HORSE_FAV_TYPE | null; Color: number | null }>(
    sql,
    `SELECT Runner.TrainerID, Runner.${card} AS RaceID, Runner.HorseID, Runner.HorseNum,
      ${horseNameOf('Runner.HorseID')} AS HorseName, ${isEntryCard ? 0 : 'Runner.Scratched'} AS Scratched,
      ${hasAlert ? `Runner.HorseID IN (${HORSES_WITH_RACING_ALERT}) AS HasRacingAlert,` : ''}
      Mark.Type, Mark.Color
    FROM ${runners} Runner
    LEFT JOIN HorsePreferences Mark ON Mark.RaceID = Runner.${card} AND Mark.HorseID = Runner.HorseID
    WHERE Runner.${card} IN (${races.map(() => '?').join(', ')}) AND Runner.TrainerID IS NOT NULL`,
    races.map(({ RaceID }) => RaceID),
  );
  const numberOf = new Map(races.map(({ RaceID, RaceNum }) => [RaceID, RaceNum]));
  return rows.map(({ Type, Color, ...entry }) => ({
    ...entry,
    RaceNum: numberOf.get(entry.RaceID)!,
    // Two characters tell the horses of a race apart. English names are cut where they are drawn.
    ShortHorseName: Constants.isEnglish() ? entry.HorseName : entry.HorseName.slice(0, 2),
    HORSE_FAV_TYPE: Type ?? HORSE_FAV_TYPE.NORMAL,
    favColor: Type === HORSE_FAV_TYPE.FAV ? (Color ?? -1) : -1,
  }));
}

/** The last five of the readings that the captures mark as those to compare. */
async function addOddsBefore(sql: Sql, entries: readonly Entered[]): Promise<void> {
  const races = [...new Set(entries.map(({ RaceID }) => RaceID))];
  const rows = await getRows<{ RaceID: number; Horse: string; OddValue: number }>(
    sql,
    `SELECT RaceID, Horse, OddValue FROM OvernightOdds
    WHERE RaceID IN (${races.map(() => '?').join(', ')}) AND PoolType = ${PoolType.Dividend_Win} AND IsKeyCapture = 1
    ORDER BY CaptureTime`,
    races,
  );
  const ofRace = groupRows(rows, 'RaceID');
  for (const entry of entries) {
    const odds = (ofRace.get(entry.RaceID) ?? [])
      .filter(({ Horse, OddValue }) => Number(Horse) === entry.HorseNum && OddValue > 0)
      .slice(-5)
      .map(({ OddValue }) => OddValue);
    for (const place of [0, 1, 2, 3, 4])
      entry[`Odd${place + 1}` as Reading] = place < odds.length ? convertOdds(odds[place]!) : null;
    entry.OddChange = odds.length > 1 ? Math.round((odds.at(-1)! / odds[0]! - 1) * 100) : null;
  }
}

/** In the order of their wins of the season. */
async function getTrainers(
  sql: Sql,
  raceDate: string,
  course: number,
  trainers: readonly number[],
): Promise<TrainerEntries[]> {
  const counts = Object.entries(PERIODS).flatMap(([period, races]) =>
    Object.entries(COUNTS).map(([name, runs]) => ({
      name: `${period}${name}`,
      condition: `${races} AND ${runs}`,
    })),
  );
  const ids = trainers.map(Number).join(', ');
  const [season] = await getRows<{ Season: number }>(
    sql,
    'SELECT Season FROM Race WHERE RaceDateTime <= ? ORDER BY RaceDateTime DESC LIMIT 1',
    [`${raceDate} 23:59:59`],
  );
  const rows = await getRows<TrainerEntries & { WinTime: string | null }>(
    sql,
    `WITH Record AS MATERIALIZED (
      SELECT Past.TrainerID, ${counts.map(({ name, condition }) => `SUM(${condition}) AS ${name}`).join(', ')}
      FROM Race CROSS JOIN RaceHorse Past ON Past.RaceID = Race.ID
      WHERE Season BETWEEN ?2 - 1 AND ?2 AND RaceDateTime < ?1 AND ${STARTED} AND Past.TrainerID IN (${ids})
      GROUP BY Past.TrainerID
    ), Winner AS MATERIALIZED (
      SELECT TrainerID, HorseID, MAX(RaceDateTime) AS WinTime
      FROM RaceHorse JOIN Race ON Race.ID = RaceID
      WHERE TrainerID IN (${ids}) AND FinishPlace = 1 AND RaceDateTime < ?1 GROUP BY TrainerID)
    SELECT ${counts.map(({ name }) => orZero(name)).join(', ')}, Trainer.ID AS TrainerID, ${trainerNameOf('Trainer.ID')} AS TrainerName,
      ${trainerAbbrOf('Trainer.ID')} AS TrainerNameAbbr, TncOddValue, TncPrevOddValue, WinTime,
      coalesce(${horseNameOf('Winner.HorseID')}, '') AS LastestWinHorseName
    FROM Trainer
    LEFT JOIN Record ON Record.TrainerID = Trainer.ID
    LEFT JOIN Winner ON Winner.TrainerID = Trainer.ID
    LEFT JOIN ChallengePoint ON RaceDate = ?1 AND ChallengePoint.TrainerID = Trainer.ID
    WHERE Trainer.ID IN (${ids}) ORDER BY TotalFirstPosCount DESC, TotalSecondPosCount DESC, Trainer.ID`,
    [raceDate, season?.Season ?? -1, course],
  );
  return rows.map(({ WinTime, ...row }) => ({
    ...row,
    LastestWinRaceDateTimeDisplayed: WinTime ? convertDate2DDMMYY(WinTime) : '',
    formattedTncOddValue: oddsTextOf(row.TncOddValue),
    formattedTncPrevOddValue: oddsTextOf(row.TncPrevOddValue),
  }));
}

const oddsTextOf = (odds: number | null) => (odds && odds > 0 ? convertOddsTruncate(odds) : '');
