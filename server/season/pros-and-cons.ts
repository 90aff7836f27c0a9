import { RACING_TABLES, type Table } from '#protocol/schema/index';
import { daysBetween } from './clock';
import type { RacePlan } from './field';
import { type Horse } from './horses';
import type { Random } from './random';
import { SERVER_TABLES } from './server-tables';
import type { CardRace, CardRunner } from './today';
import { fieldOf, valueOf, type FileWriter, type Messages, type RowValues } from './writer';
import { ALERTS, type AlertKind } from './words/alerts';
import { JOCKEYS, TRAINERS } from './words/people';

/**
 * The finesse feed of today's races: statements that fill the alerts and grades of a race. Applied twice they
 * give the same rows, because a device may ask for a page again.
 */
export function writeFinesse(
  random: Random,
  writer: FileWriter,
  server: FileWriter,
  messages: Messages,
  races: readonly CardRace[],
  applyToo: boolean,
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
  for (const { plan, runners } of races) {
    let entry = 1;
    const send = (query: string) => {
      server.insert(SERVER_TABLES.FinesseEntry, { RaceID: plan.id, ID: entry++, Query: query });
      if (applyToo) writer.run(query);
    };
    for (const runner of runners.filter(({ gone }) => !gone)) {
      const alerts = alertsOf(random, runner, plan, applyToo);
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
    writer.insert(RACING_TABLES.Param, { ID: 100 + plan.number, Name, Value: String(entry - 1) });
  }
}

type Option = number | string | readonly [string, string];
interface Alert {
  kind: AlertKind;
  score: number;
  /** What it tells of can be looked up there. */
  pastRaceId?: number;
  options: readonly Option[];
}

/** What these say happened in the horse's last race. */
const OF_LAST_RACE = [33, 34, 51];

function alertsOf(random: Random, runner: CardRunner, plan: RacePlan, isForTests: boolean): Alert[] {
  const { start, number: race, raceClass } = plan;
  const { horse, draw, jockey, quote, rating, reserve } = runner;
  const rest = horse.last ? daysBetween(horse.last.day, start) : 0;
  const rate = horse.runs ? Math.round((horse.wins / horse.runs) * 100) : 0;
  const { chinese, english } = JOCKEYS[jockey];
  const rider = [chinese, english] as const;
  const trainer = [TRAINERS[horse.trainer].chinese, TRAINERS[horse.trainer].english] as const;
  const odds = (tenths: number) => (tenths / 10).toFixed(1);
  const wins = Math.max(1, horse.wins);
  const lastClass = horse.last?.raceClass ?? raceClass;
  const raced = horse.outings.filter(({ raceId, withdrawn }) => raceId && !withdrawn);
  const rides = raced.filter((outing) => outing.jockey === jockey).length;
  const isNewTrip = raced.every(({ metres }) => Math.abs(metres - plan.distance.metres) >= 400);
  const isOtherClass = lastClass !== raceClass && Math.max(lastClass, raceClass) <= 5;

  /** What each alert says, and when it is true. */
  const facts: [id: number, isTrue: boolean, ...options: Option[]][] = [
    [1, horse.wins > 0, horse.runs, wins, rate],
    [2, rest > 40, rest],
    [3, horse.wins === 0 && horse.runs > 2, horse.runs],
    [4, raced.length > 0 && isNewTrip, plan.distance.metres],
    [5, runner.number % 3 === 1, runner.bodyWeight],
    [11, JOCKEYS[jockey].skill > 1, rider, 12 + jockey],
    [12, rides > 1, rider, rides],
    [13, !rides, rider],
    [21, !reserve && quote.win < quote.night * 0.85, odds(quote.night), odds(quote.win)],
    [22, !reserve && quote.win > quote.night * 1.15],
    [31, draw > 0 && draw <= 3, drawText(draw)],
    [32, draw >= 11, drawText(draw)],
    // Its template names one option twice, of which screens fill in the first alone: nothing to show to people.
    [33, isForTests && (horse.last?.place ?? 9) <= 3, horse.last?.place ?? 3],
    [34, isOtherClass, classText(lastClass), classText(raceClass)],
    [41, horse.wins > 0 && horse.highest > rating + 4, rating, horse.highest],
    [42, horse.highest === rating && horse.runs > 5, rating],
    [51, horse.style < 0.2, 1 + (race % 3), random.int(1, 3)],
    [52, horse.style > 0.85],
    [53, horse.style > 0.35 && horse.style < 0.7],
    [61, horse.id % 3 === 0, 14, random.int(3, 5), 22 + random.int(2, 9) / 10],
    [62, horse.id % 7 === 1, random.int(1, 4)],
    [63, horse.id % 6 === 2, 10],
    [64, horse.id % 3 === 1 && !!horse.last && rest < 40],
    [71, TRAINERS[horse.trainer].skill > 0.7, trainer, 14 + horse.trainer],
    [72, TRAINERS[horse.trainer].skill < -0.7, trainer],
  ];
  const alerts = facts
    .filter(([, isTrue]) => isTrue)
    .map(([id, , ...options]) => ({
      kind: kindOf(id),
      score: random.int(1, 3),
      pastRaceId: OF_LAST_RACE.includes(id) ? horse.last?.raceId : undefined,
      options,
    }));
  return [...alerts, ...runsOverTheDistance(random, horse, plan)];
}

/** Ringed in Chinese, as on the race card. */
const drawText = (draw: number) => [String.fromCodePoint(0x2460 + draw - 1), String(draw)] as const;
const classText = (raceClass: number) => ['一二三四五'[raceClass - 1], String(raceClass)] as const;

const kindOf = (id: number) => ALERTS.find((kind) => kind.id === id) as AlertKind;

/** One alert in several rows, of which the first alone scores: the latest runs over the same course and distance. */
function runsOverTheDistance(random: Random, { outings }: Horse, { distance }: RacePlan): Alert[] {
  const runs = outings.filter(({ withdrawn, distance: code }) => !withdrawn && code === distance.code);
  if (runs.length < 2) return [];
  const score = random.int(1, 3);
  return runs
    .sort((a, b) => b.day.localeCompare(a.day))
    .slice(0, 5)
    .map(({ raceId, day, jockey }, i) => {
      const { chinese, english } = JOCKEYS[jockey];
      const date = day.split('-').reverse().join('/');
      return {
        kind: kindOf(35),
        score: i ? 0 : score,
        pastRaceId: raceId,
        options: [runs.length, date, [chinese, english]],
      };
    });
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
