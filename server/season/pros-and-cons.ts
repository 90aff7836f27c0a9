import { RACING_TABLES, type Table } from '#protocol/schema/index';
import { type Alert, alertsOf, type Option } from './alerts-of-runner';
import type { Random } from './random';
import { RunnerFacts } from './runner-facts';
import { SERVER_TABLES } from './server-tables';
import type { PublishedRace } from './today';
import { fieldOf, valueOf, type FileWriter, type Messages, type RowValues } from './writer';
import { ALERTS } from './words/alerts';

/**
 * The finesse feed of today's races and of the coming ones: statements that fill the alerts and grades of a race.
 * Applied twice they give the same rows, because a device may ask for a page again.
 */
export function writeFinesse(
  random: Random,
  writer: FileWriter,
  server: FileWriter,
  messages: Messages,
  races: readonly PublishedRace[],
  /** Their card comes out after today's last race. */
  coming: readonly PublishedRace[],
  /** Files for tests hold today's alerts already. */
  { now, isForTests }: { now: number; isForTests: boolean },
): void {
  for (const { id, group, type, message, detail } of ALERTS) {
    writer.insert(RACING_TABLES.AlertDefinition, {
      AlertID: id,
      AlertGroup: group,
      AlertType: type,
      AlertMsgID: messages.id(message),
      DetailMsgID: detail ? messages.id(detail) : null,
    });
  }
  const all = [...races, ...coming];
  const facts = new RunnerFacts(writer, all);
  for (const [place, race] of all.entries()) {
    const { plan, runners } = race;
    const isForFile = isForTests && place < races.length;
    let entry = 1;
    const send = (query: string) => {
      server.insert(SERVER_TABLES.FinesseEntry, { RaceID: plan.id, ID: entry++, Query: query });
      if (isForFile) writer.run(query);
    };
    for (const runner of runners) {
      const { gone, scratched = Infinity } = runner;
      if (gone && scratched <= now) continue;
      // What is said of a horse that a reserve will replace changes nothing of the others.
      const own = gone ? random.fork(runner.id) : random;
      const alerts = alertsOf(own, runner, race, facts, isForFile);
      alerts.forEach(({ kind, score, pastRaceId, options }, i) =>
        send(
          statement(RACING_TABLES.RaceHorseAlert, {
            ID: runner.id * 100 + i,
            RaceID: plan.id,
            RaceHorseID: runner.id,
            HorseID: runner.horse.id,
            AlertID: kind.id,
            Score: score,
            Action: pastRaceId ? 1 : 0,
            PastRaceID: pastRaceId ?? null,
            ...optionColumns(messages, options),
          }),
        ),
      );
      send(
        statement(RACING_TABLES.RaceHorseAlertGrade, {
          RaceID: plan.id,
          HorseID: runner.horse.id,
          ...grades(alerts),
        }),
      );
    }
    // A device that has come this far need not ask. Whoever adds to the feed says so in the change log.
    const Name = `RaceHorseAlert.LastID.${plan.id}`;
    writer.insert(RACING_TABLES.Param, { ID: 101 + place, Name, Value: String(entry - 1) });
  }
}

/** Numbers travel as they are, names as messages in three languages. */
function optionColumns(messages: Messages, options: readonly Option[]): RowValues {
  const row: RowValues = {};
  options.forEach((option, i) => {
    if (typeof option === 'object') row[`Option${i + 1}MsgID`] = messages.id(option);
    else row[`Option${i + 1}RawMsg`] = String(option);
  });
  return row;
}

/** The comparison counts the same groups to each category: ratings and odds to the horse. */
const CATEGORIES: [column: string, groups: number[]][] = [
  ['AlertHorseGrade', [0, 2, 4]],
  ['AlertJockeyTrainerGrade', [1, 7]],
  ['AlertTrackworkGrade', [6]],
  ['AlertRaceGrade', [3]],
  ['AlertRunGrade', [5]],
];

const SIGNS = { Pro: 1, Con: -1, Neutral: 0 };

/** 1 is an A, 4 a D, 0 none: without an alert there is nothing to grade. */
function grades(alerts: readonly Alert[]): RowValues {
  const sum = (some: readonly Alert[]) =>
    some.reduce((total, { kind, score }) => total + SIGNS[kind.type] * score, 0);
  const grade = (score: number) => (score >= 3 ? 1 : score >= 1 ? 2 : score >= -1 ? 3 : 4);
  const row: RowValues = {};
  for (const [column, groups] of CATEGORIES) {
    const some = alerts.filter(({ kind }) => groups.includes(kind.group));
    row[column] = some.length ? grade(sum(some)) : 0;
  }
  const total = sum(alerts);
  return {
    ...row,
    AlertTotalGrade: alerts.length ? (total >= 7 ? 1 : total >= 3 ? 2 : total >= -1 ? 3 : 4) : 0,
    AlertTotalScore: total,
  };
}

/** The feed carries whole statements, so the values stand in the text. */
function statement(table: Table, row: RowValues): string {
  const named = table.columns.filter(({ name }) => row[name] !== undefined);
  const values = named.map(({ name }) => {
    const value = valueOf(row, fieldOf(name));
    return typeof value === 'string' ? `'${value.replace(/'/g, "''")}'` : String(value ?? 'NULL');
  });
  return `INSERT OR REPLACE INTO ${table.name} (${named.map(({ name }) => name).join(', ')}) VALUES (${values.join(', ')})`;
}
