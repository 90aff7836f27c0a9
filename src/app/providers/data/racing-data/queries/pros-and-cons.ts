import { rowIdOf } from '#protocol/row-ids';
import { insertRow, USER_SCHEMA, USER_TABLES } from '#protocol/schema/index';
import { type FinesseAlert, type FinesseOptions } from '#app/model/pros-and-cons';
import { type Sql } from '#app/platform/sqlite/sqlite.types';
import { textOf } from '#app/util/constants/sql/names';
import { FinesseFavType } from '#app/util/enums/pros-and-cons';
import { escapeMarkup } from '#app/util/markup';
import { bind, type Db, getRows, groupRows } from '#app/providers/data/connection/query';
import { WEIGHED_ALERTS } from '#app/providers/data/user-data/queries/pros-and-cons-weights';

/** What speaks for and against one runner, in words, and what the user thinks of it. */
export const finesseAlerts = (db: Db) => ({
  ...bind(db, { getFinesseAlerts, getFinesseReactions, updateClientFinesse }),
  replaceFinesseAlertMsg,
  replaceFinesseDetailMsg,
});

const times = (count: number, column: (n: number) => string) =>
  Array.from({ length: count }, (_, i) => column(i + 1)).join(', ');

/** In the order of the server. Several of one kind are one alert: the first, with the others below it. */
export async function getFinesseAlerts(sql: Sql, raceID: number, horseID: number): Promise<FinesseAlert[]> {
  const statement = `
    SELECT Alert.RaceHorseID, Alert.AlertID, AlertGroup, AlertType, ${textOf('AlertMsgID')} AS AlertMsg,
      ${textOf('DetailMsgID')} AS DetailMsg, coalesce(Score, 0) AS Score, FSWeight, FSWeight AS AlertWeight,
      coalesce(FavType, 0) AS FavType, coalesce(Action, 0) AS Action, PastRaceID, Option1MsgID, Option2MsgID,
      ${times(5, (n) => `${textOf(`Option${n}MsgID`)} AS Option${n}Msg`)},
      ${times(9, (n) => `Option${n}RawMsg`)}
    FROM RaceHorseAlert Alert JOIN (${WEIGHED_ALERTS}) Kind ON Kind.AlertID = Alert.AlertID
    LEFT JOIN FinesseReaction Reaction
      ON Reaction.RaceHorseID = Alert.RaceHorseID AND Reaction.AlertID = Alert.AlertID
    WHERE Alert.RaceID = ? AND Alert.HorseID = ? ORDER BY Alert.ID`;
  const alerts = await getRows<FinesseAlert>(sql, statement, [raceID, horseID]);
  for (const alert of alerts) {
    replaceFinesseAlertMsg(alert);
    replaceFinesseDetailMsg(alert);
    alert.isShowAlertMsgBtn = !alert.DetailMsg && !!alert.PastRaceID;
    alert.subHorseFinesse = [];
  }
  return [...groupRows(alerts, 'AlertID').values()].map(([first, ...others]) => {
    first!.subHorseFinesse = others;
    return first!;
  });
}

/** An alert of a horse: templates, and the options that go into them. */
export interface FinesseMessage extends Partial<FinesseOptions> {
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
    const values = message as Record<string, string | number | null>;
    const text = values[`Option${option}Msg`] ?? values[`Option${option}RawMsg`];
    return text == null ? '' : wrap(escapeMarkup(String(text)));
  });
}

/** What the user thinks of a runner's alerts: the stronger reaction on each side, the one in favour first. */
export interface RunnerReaction {
  HorseID: number;
  FavType: FinesseFavType;
}

export function getFinesseReactions(sql: Sql, raceID: number): Promise<RunnerReaction[]> {
  const { NORMAL, FAV } = FinesseFavType;
  const statement = `
    SELECT HorseID, max(FavType) AS FavType FROM FinesseReaction JOIN RaceHorse ON RaceHorse.ID = RaceHorseID
    WHERE RaceID = ? AND FavType > ${NORMAL} GROUP BY HorseID, FavType > ${FAV} ORDER BY FavType`;
  return getRows(sql, statement, [raceID]);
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
