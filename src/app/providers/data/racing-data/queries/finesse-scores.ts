import { rowIdOf } from '#protocol/row-ids';
import { insertRow, USER_SCHEMA, USER_TABLES } from '#protocol/schema/index';
import { HorseFinesseScores } from '#app/model/horse-finesse-scores';
import { type Sql } from '#app/platform/sqlite/sqlite.types';
import { Constants } from '#app/util/constants';
import { AlertGroup, type FinesseFavType, type HorseFinesseGrade } from '#app/util/enums/finesse';
import { escapeMarkup } from '#app/util/markup';
import { Util } from '#app/util/util';
import { bind, type Db, getRows } from '#app/providers/data/connection/query';

/** What the finesse alerts say of the horses of a race. */
export const finesse = (db: Db) => ({
  ...bind(db, { getAlertGrade, getFinesseNumOfItems, getRaceCardFinesseScores, updateClientFinesse }),
  replaceFinesseAlertMsg,
  replaceFinesseDetailMsg,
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

/** An alert of a horse: templates, and the options that go into them. */
export interface FinesseMessage extends Partial<
  Record<`Option${number}${'' | 'Raw'}Msg`, string | number | null>
> {
  AlertMsg?: string | null;
  DetailMsg?: string | null;
}

/** Fills in the first three options, each in a span that screens colour. */
export function replaceFinesseAlertMsg(message: FinesseMessage): void {
  const { AlertMsg } = message;
  if (AlertMsg)
    message.AlertMsg = fillIn(AlertMsg, message, 3, (text) => `<span class="param">${text}</span>`);
}

export function replaceFinesseDetailMsg(message: FinesseMessage): void {
  const { DetailMsg } = message;
  if (DetailMsg != null) message.DetailMsg = fillIn(DetailMsg, message, 9, (text) => text);
}

/** The templates are markup, the options are not. */
function fillIn(
  template: string,
  message: FinesseMessage,
  options: number,
  wrap: (text: string) => string,
): string {
  return template.replace(/\{\{param(\d)\}\}/g, (place, index: string) => {
    const option = Number(index) + 1;
    if (option > options) return place;
    const text = message[`Option${option}Msg`] ?? message[`Option${option}RawMsg`];
    return text == null ? '' : wrap(escapeMarkup(String(text)));
  });
}

/** Stores the user's reaction to an alert of a runner. */
export async function updateClientFinesse(
  sql: Sql,
  message: { RaceHorseID: number; AlertID: number },
  reaction: FinesseFavType,
): Promise<void> {
  const { RaceHorseID, AlertID } = message;
  const id = rowIdOf('FinesseReaction', RaceHorseID, AlertID);
  const statement = insertRow(USER_TABLES.FinesseReaction, USER_SCHEMA, 'INSERT OR REPLACE');
  await sql.executeSql(statement, [id, RaceHorseID, AlertID, reaction]);
}

/** Each category: its groups of alerts, its scores, the name of its weights, and its highest scores. */
const CATEGORIES = [
  { groups: [AlertGroup.Horse, AlertGroup.Odd, AlertGroup.Rating], score: 'HorseOddRating', weight: 'Horse', highest: 'horse' },
  { groups: [AlertGroup.Jockey, AlertGroup.Trainer], score: 'JockeyTrainer', weight: 'JockeyTrainer', highest: 'jt' },
  { groups: [AlertGroup.Trackwork], score: 'Trackwork', weight: 'Trackwork', highest: 'trackwork' },
  { groups: [AlertGroup.Run], score: 'Run', weight: 'Run', highest: 'run' },
  { groups: [AlertGroup.Race], score: 'Race', weight: 'Race', highest: 'race' },
] as const; // prettier-ignore

const SIDES = ['Pro', 'Con'] as const;
type Side = (typeof SIDES)[number];

type WeightName = `FinesseSettingWeight${(typeof CATEGORIES)[number]['weight']}${Side}`;

export interface FinesseScoreTable {
  /** `FinesseSettingWeight…` tells the highest weight that went into a score. */
  horseFinesseScoresList: (HorseFinesseScores & Record<WeightName, number>)[];
  /** `horseHighestPro` to `raceHighestCon`. */
  highestScoreList: Record<string, number>;
}

/** A kind of alert, with the user's weight for it: 0 when it is left out. */
interface AlertKind {
  AlertID: number;
  AlertGroup: AlertGroup;
  AlertType: Side;
  Weight: number;
}

const KINDS = `
  SELECT AlertDefinition.AlertID, AlertGroup, AlertType,
    CASE WHEN coalesce(Include, 1) = 0 THEN 0 ELSE coalesce(Weight, 1) END AS Weight
  FROM AlertDefinition LEFT JOIN FinesseSetting USING (AlertID)`;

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
    getRows<AlertKind>(sql, KINDS),
    getRows<Alert>(sql, scored, [raceId]),
  ]);
  const kindOf = new Map(kinds.map((kind) => [kind.AlertID, kind]));
  const weights = CATEGORIES.map(({ groups }) => highestWeight(kinds.filter((kind) => isIn(groups, kind))));
  const [horse, jockeyTrainer, trackwork, run, race] = weights as [number, number, number, number, number];

  const horseFinesseScoresList = runners.map(({ HorseID, HorseNum }) => {
    const own = alerts.filter((alert) => alert.HorseID === HorseID);
    const scores: Record<string, number> = {};
    for (const { groups, score, weight } of CATEGORIES) {
      for (const side of SIDES) {
        const counted = own.flatMap(({ AlertID, Score }) => {
          const kind = kindOf.get(AlertID);
          return kind && isIn(groups, kind) && kind.AlertType === side ? [{ ...kind, Score }] : [];
        });
        scores[`${score}${side}`] = counted.reduce((sum, { Score, Weight }) => sum + Score * Weight, 0);
        scores[`FinesseSettingWeight${weight}${side}`] = counted.length ? highestWeight(counted) : 1;
      }
    }
    return {
      RaceID: raceId,
      HorseID,
      HorseNum,
      HorseWeight: horse,
      TrackworkWeight: trackwork,
      JockeyTrainerWeight: jockeyTrainer,
      RunWeight: run,
      RaceWeight: race,
      isIncludeHorse: horse > 0,
      isIncludeJT: jockeyTrainer > 0,
      isIncludeTrackwork: trackwork > 0,
      isIncludeRace: race > 0,
      isIncludeRun: run > 0,
      ...scores,
    } as FinesseScoreTable['horseFinesseScoresList'][number];
  });
  const starters = new Set(runners.filter(isStarter).map(({ HorseID }) => HorseID));
  const highestScoreList = highestScores(
    horseFinesseScoresList.filter(({ HorseID }) => starters.has(HorseID)),
  );
  return { horseFinesseScoresList, highestScoreList };
}

function highestScores(runners: readonly HorseFinesseScores[]): Record<string, number> {
  const scores = CATEGORIES.flatMap(({ score, highest }) =>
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
const highestWeight = (kinds: readonly AlertKind[]) => Math.max(0, ...kinds.map(({ Weight }) => Weight));
