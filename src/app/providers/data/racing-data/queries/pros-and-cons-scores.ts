import { HorseFinesseScores } from '#app/model/pros-and-cons-scores';
import { type Sql } from '#app/platform/sqlite/sqlite.types';
import { Constants } from '#app/util/constants';
import { FINESSE_CATEGORIES } from '#app/util/constants/pros-and-cons-categories';
import { type AlertGroup, type HorseFinesseGrade } from '#app/util/enums/pros-and-cons';
import { Util } from '#app/util/util';
import { bind, type Db, getRows } from '#app/providers/data/connection/query';
import { WEIGHED_ALERTS } from '#app/providers/data/user-data/queries/pros-and-cons-weights';

/** What the finesse alerts say of the horses of a race. */
export const finesse = (db: Db) => ({
  ...bind(db, { getAlertGrade, getFinesseNumOfItems, getRaceCardFinesseScores }),
});

/** The grade of each category, and the letter that shows it. */
const ICONS = {
  AlertHorseIco: 'AlertHorseGrade',
  AlertJockeyIco: 'AlertJockeyTrainerGrade',
  AlertTrackworkIco: 'AlertTrackworkGrade',
  AlertRaceIco: 'AlertRaceGrade',
  AlertRunIco: 'AlertRunGrade',
  AlertTotalIco: 'AlertTotalGrade',
} as const;

type Icon = keyof typeof ICONS;

/** How the alerts grade a horse of a race. */
export interface AlertGrades extends Record<Icon, string>, Record<(typeof ICONS)[Icon], HorseFinesseGrade> {
  HorseID: number;
  AlertTotalScore: number;
}

export async function getAlertGrade(sql: Sql, raceID: number): Promise<AlertGrades[]> {
  const grades = await getRows<AlertGrades>(sql, Constants.SQL_ALERT_GRADE(), [raceID]);
  for (const row of grades)
    for (const icon of Object.keys(ICONS) as Icon[]) row[icon] = Util.getGradeIcon(row[ICONS[icon]]);
  return grades;
}

/** How many alerts a runner has in a group, for or against. */
export interface AlertCount {
  AlertGroup: number;
  AlertType: Side;
  NumOfItems: number;
}

export function getFinesseNumOfItems(sql: Sql, raceId: number, raceHorseId: number): Promise<AlertCount[]> {
  return getRows(sql, Constants.SQL_GET_FINESSE_NUM_OF_ITEMS(), [raceId, raceHorseId]);
}

const SIDES = ['Pro', 'Con'] as const;
type Side = (typeof SIDES)[number];

type WeightName = `FinesseSettingWeight${(typeof FINESSE_CATEGORIES)[number]['weight']}${Side}`;
type PlainName = `Plain${(typeof FINESSE_CATEGORIES)[number]['score']}${Side}`;

export interface FinesseScoreTable {
  /**
   * `FinesseSettingWeight…` tells the highest weight that went into a score, `Plain…` what the score is without any.
   */
  horseFinesseScoresList: (HorseFinesseScores & Record<WeightName | PlainName, number>)[];
  /** `horseHighestPro` to `raceHighestCon`. */
  highestScoreList: Record<string, number>;
}

/** A kind of alert, with the user's weight for it. */
interface AlertKind {
  AlertID: number;
  AlertGroup: AlertGroup;
  AlertType: Side;
  FSWeight: number;
}

interface Runner {
  HorseID: number;
  HorseNum: number;
  Scratched: number;
}

interface Alert {
  HorseID: number;
  AlertID: number;
  Score: number;
}

/**
 * Each runner's scores for and against in five categories: the sum of its alerts, each counted as often as the user
 * weighs it.
 */
export async function getRaceCardFinesseScores(sql: Sql, raceId: number): Promise<FinesseScoreTable> {
  const scored = 'SELECT HorseID, AlertID, Score FROM RaceHorseAlert WHERE RaceID = ?';
  const [runners, kinds, alerts] = await Promise.all([
    getRows<Runner>(sql, Constants.SQL_GET_HORSE_LIST_BY_RACE_ID(true), [raceId]),
    getRows<AlertKind>(sql, `${WEIGHED_ALERTS} WHERE AlertType IN ('Pro', 'Con')`),
    getRows<Alert>(sql, scored, [raceId]),
  ]);
  const kindOf = new Map(kinds.map((kind) => [kind.AlertID, kind]));
  const weights = FINESSE_CATEGORIES.flatMap(({ groups, weight, include }) => {
    const highest = highestWeight(kinds.filter((kind) => isIn(groups, kind)));
    return [
      [`${weight}Weight`, highest],
      [include, highest > 0],
    ];
  });
  const ofCategories = Object.fromEntries(weights) as Record<string, number | boolean>;

  const horseFinesseScoresList = runners.map(({ HorseID, HorseNum }) => {
    const own = alerts.filter((alert) => alert.HorseID === HorseID);
    const scores: Record<string, number> = {};
    for (const { groups, score, weight } of FINESSE_CATEGORIES) {
      for (const side of SIDES) {
        const counted = own.flatMap(({ AlertID, Score }) => {
          const kind = kindOf.get(AlertID);
          return kind && isIn(groups, kind) && kind.AlertType === side ? [{ ...kind, Score }] : [];
        });
        scores[`${score}${side}`] = counted.reduce((sum, { Score, FSWeight }) => sum + Score * FSWeight, 0);
        scores[`Plain${score}${side}`] = counted.reduce((sum, { Score }) => sum + Score, 0);
        scores[`FinesseSettingWeight${weight}${side}`] = counted.length ? highestWeight(counted) : 1;
      }
    }
    const scoresOfRunner = { RaceID: raceId, HorseID, HorseNum, ...ofCategories, ...scores };
    return scoresOfRunner as unknown as FinesseScoreTable['horseFinesseScoresList'][number];
  });
  const starters = new Set(runners.filter(isStarter).map(({ HorseID }) => HorseID));
  const highestScoreList = highestScores(
    horseFinesseScoresList.filter(({ HorseID }) => starters.has(HorseID)),
  );
  return { horseFinesseScoresList, highestScoreList };
}

function highestScores(runners: readonly HorseFinesseScores[]): Record<string, number> {
  const scores = FINESSE_CATEGORIES.flatMap(({ score, highest }) =>
    SIDES.map((side) => [
      `${highest}Highest${side}`,
      Math.max(0, ...runners.map((runner) => runner[`${score}${side}`])),
    ]),
  );
  return Object.fromEntries(scores);
}

/** A reserve or scratched horse must not hold the highest score: then no runner would. */
const isStarter = ({ HorseNum, Scratched }: Runner) => HorseNum > 0 && !Scratched;
const isIn = (groups: readonly number[], { AlertGroup }: AlertKind) => groups.includes(AlertGroup);
const highestWeight = (kinds: readonly AlertKind[]) => Math.max(0, ...kinds.map(({ FSWeight }) => FSWeight));
