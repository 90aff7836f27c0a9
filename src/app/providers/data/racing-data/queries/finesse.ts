/*
 * Reads the finesse alerts of a race, turns them into grade letters and weighted scores, fills in
 * alert texts and stores the user's reactions. For the scores, runners, weighted kinds of alert
 * and scored alerts are read separately and joined in memory by `HorseID` and `AlertID`.
 * `CATEGORIES` and `SIDES` drive both the scores and their maxima, so the property names built
 * from them must agree. The two template functions change the message that they are given and need
 * no database.
 */
import { rowIdOf } from '#protocol/row-ids';
import { insertRow, USER_SCHEMA, USER_TABLES } from '#protocol/schema/index';
import { HorseFinesseScores } from '#app/model/horse-finesse-scores';
import { type Row, type Sql } from '#app/platform/sqlite/sqlite.types';
import { Constants } from '#app/util/constants';
import { AlertGroup, type FinesseFavType } from '#app/util/enums/finesse';
import { escapeMarkup } from '#app/util/markup';
import { Util } from '#app/util/util';
import { bind, type Db, getRows } from '#app/providers/data/connection/query';

/** What the finesse alerts say of the horses of a race. */
export const finesse = (db: Db) => ({
  ...bind(db, { getAlertGrade, getFinesseNumOfItems, getRaceCardFinesseScores, updateClientFinesse }),
  replaceFinesseAlertMsg,
  replaceFinesseDetailMsg,
});

/**
 * Pairs the field to write with the grade that it is derived from.
 */
const ICONS = [
  ['AlertHorseIco', 'AlertHorseGrade'],
  ['AlertJockeyIco', 'AlertJockeyTrainerGrade'],
  ['AlertTrackworkIco', 'AlertTrackworkGrade'],
  ['AlertRaceIco', 'AlertRaceGrade'],
  ['AlertRunIco', 'AlertRunGrade'],
  ['AlertTotalIco', 'AlertTotalGrade'],
] as const;

export async function getAlertGrade(sql: Sql, raceID: number): Promise<Row[]> {
  const grades = await getRows(sql, Constants.SQL_ALERT_GRADE(), [raceID]);
  // Adds the letters to the rows themselves; the numeric grades stay beside them.
  for (const row of grades) for (const [icon, grade] of ICONS) row[icon] = Util.getGradeIcon(row[grade]);
  return grades;
}

export function getFinesseNumOfItems(sql: Sql, raceId: number, raceHorseId: number): Promise<Row[]> {
  return getRows(sql, Constants.SQL_GET_FINESSE_NUM_OF_ITEMS(), [raceId, raceHorseId]);
}

/** Fills in the first three options, each in a span that screens colour. */
export function replaceFinesseAlertMsg(message: Row): void {
  // An empty template is left as it is, like a missing one.
  if (!message['AlertMsg']) return;
  message['AlertMsg'] = fillIn(
    message['AlertMsg'],
    message,
    3,
    (text) => `<span class="param">${text}</span>`,
  );
}

export function replaceFinesseDetailMsg(message: Row): void {
  if (message['DetailMsg'] == null) return;
  message['DetailMsg'] = fillIn(message['DetailMsg'], message, 9, (text) => text);
}

/** The templates are markup, the options are not. */
function fillIn(template: string, message: Row, options: number, wrap: (text: string) => string): string {
  // The replacement is a function, so `$&` in an option is plain text, and inserted text is not
  // searched again. One digit is matched, which covers options 1 to 10.
  return template.replace(/\{\{param(\d)\}\}/g, (place, index: string) => {
    const option = Number(index) + 1;
    // A placeholder beyond the limit stays visible: with 3 options, `{{param3}}` asks for option 4
    // and is kept.
    if (option > options) return place;
    // The raw text steps in just for null or undefined; an empty string or 0 counts as a value.
    const text = message[`Option${option}Msg`] ?? message[`Option${option}RawMsg`];
    return text == null ? '' : wrap(escapeMarkup(String(text)));
  });
}

/** Stores the user's reaction to an alert of a runner. */
export async function updateClientFinesse(sql: Sql, message: Row, reaction: FinesseFavType): Promise<void> {
  const { RaceHorseID, AlertID } = message;
  // The ID comes from runner and alert, so a second reaction to the same pair hits the same row
  // and replaces it.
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

export interface FinesseScoreTable {
  horseFinesseScoresList: (HorseFinesseScores & Row)[];
  /** `horseHighestPro` to `raceHighestCon`. */
  highestScoreList: Record<string, number>;
}

/**
 * Each runner's scores for and against in five categories: the sum of its alerts, each counted as often as the user
 * weighs it. `FinesseSettingWeight…` tells the highest weight that went into a score.
 */
export async function getRaceCardFinesseScores(sql: Sql, raceId: number): Promise<FinesseScoreTable> {
  // None of the three reads depends on another. The results are taken by position, so keep both
  // lists in the same order.
  const [runners, kinds, alerts] = await Promise.all([
    getRows(sql, Constants.SQL_RUNNERS_TO_PREFER, [raceId]),
    getRows(sql, Constants.SQL_FINESSE_WEIGHTS),
    getRows(sql, Constants.SQL_FINESSE_SCORES, [raceId]),
  ]);
  const kindOf = new Map(kinds.map((kind) => [kind['AlertID'], kind]));
  // The highest weight among all defined kinds of a category, whether or not a runner has such an
  // alert. It is 0 when the user left out every kind, and that turns the `isInclude…` flags below
  // off.
  const weights = CATEGORIES.map(({ groups }) => highestWeight(kinds.filter((kind) => isIn(groups, kind))));
  // Follows the order of `CATEGORIES`; reordering that list without this line would swap the
  // weights silently.
  const [horse, jockeyTrainer, trackwork, run, race] = weights as [number, number, number, number, number];

  const horseFinesseScoresList = runners.map(({ HorseID, HorseNum }) => {
    // A runner without alerts gets an empty list here and still appears in the result, with scores
    // of 0.
    const own = alerts.filter((alert) => alert['HorseID'] === HorseID);
    const scores: Row = {};
    for (const { groups, score, weight } of CATEGORIES) {
      for (const side of SIDES) {
        const counted = own.flatMap(({ AlertID, Score }) => {
          const kind = kindOf.get(AlertID);
          // Drops alerts without a known kind, of another category or of the other side. The
          // spread makes a copy, so the score of one runner does not end up in the kind that all
          // runners share.
          return kind && isIn(groups, kind) && kind['AlertType'] === side ? [{ ...kind, Score }] : [];
        });
        // Scores 3 and 2 with weights 1 and 2 give 3 × 1 + 2 × 2 = 7. A weight of 0 removes an
        // alert from the sum.
        scores[`${score}${side}`] = counted.reduce((sum, one: Row) => sum + one['Score'] * one['Weight'], 0);
        // Without a counted alert the weight is 1, while 0 means that there are alerts but each
        // weighs nothing.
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
    } as HorseFinesseScores & Row;
  });
  return { horseFinesseScoresList, highestScoreList: highestScores(horseFinesseScoresList) };
}

/**
 * Takes the maximum per category and side over the runners it is given, under names such as
 * `jtHighestPro`. The 0 in `Math.max` is the floor and keeps an empty list from giving -Infinity.
 */
function highestScores(runners: readonly Row[]): Record<string, number> {
  const scores = CATEGORIES.flatMap(({ score, highest }) =>
    SIDES.map((side) => [
      `${highest}Highest${side}`,
      Math.max(0, ...runners.map((runner) => runner[`${score}${side}`])),
    ]),
  );
  return Object.fromEntries(scores);
}

const isIn = (groups: readonly number[], kind: Row) => groups.includes(kind['AlertGroup']);
/**
 * Gives 0 for an empty list, so a category without kinds counts as left out.
 */
const highestWeight = (kinds: readonly Row[]) => Math.max(0, ...kinds.map((kind) => kind['Weight']));
