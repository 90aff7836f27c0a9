import { isPlaced } from '#protocol/placing';
import { daysBetween } from './clock';
import { DISTANCES } from './courses';
import type { RacePlan } from './field';
import { styleOf } from './horses';
import type { Random } from './random';
import type { PastRun, RunnerFacts } from './runner-facts';
import type { PublishedRace, PublishedRunner } from './today';
import { ALERTS, type AlertKind } from './words/alerts';
import { JOCKEYS, TRAINERS } from './words/people';

export type Option = number | string | readonly [string, string];
export interface Alert {
  kind: AlertKind;
  score: number;
  /** What it tells of can be looked up there. */
  pastRaceId?: number;
  options: readonly Option[];
}

/** What these say happened in the horse's last race. */
const OF_LAST_RACE = [33, 34, 51];

/** What an alert says, and when it is true. */
type Said = [id: number, isTrue: boolean | undefined, ...options: Option[]];

/** All that is worth a word, each only where the records bear it out. */
export function alertsOf(
  random: Random,
  runner: PublishedRunner,
  race: PublishedRace,
  facts: RunnerFacts,
  isForTests: boolean,
): Alert[] {
  const starts = facts.startsOf(runner.horse.id);
  const last = facts.runsOf(runner.horse.id).at(0);
  const alerts = [
    ...ofRecord(runner, race.plan, facts),
    ...ofPeople(runner, facts),
    ...ofOdds(runner, race.plan, facts),
    ...ofPace(runner, race, facts),
    ...ofWork(runner, facts),
    // Its template names one option twice, of which screens fill in the first alone: nothing to show to people.
    [33, isForTests && isPlaced(last?.FinishPlace), last?.FinishPlace ?? 0] satisfies Said,
  ]
    .filter(([, isTrue]) => isTrue)
    .sort(([one], [other]) => one - other)
    .map(([id, , ...options]) => ({
      kind: kindOf(id),
      score: random.int(1, 3),
      pastRaceId: OF_LAST_RACE.includes(id) ? last?.RaceID : undefined,
      options,
    }));
  return [...alerts, ...runsOverTheDistance(random, starts, race.plan)];
}

/** An absence from the races that is worth a word, in days. */
const LONG_REST = 40;

function ofRecord(
  { horse, number, rating, bodyWeight }: PublishedRunner,
  plan: RacePlan,
  facts: RunnerFacts,
): Said[] {
  const { start, raceClass, distance } = plan;
  const starts = facts.startsOf(horse.id).length;
  const won = facts.startsOf(horse.id).filter(({ FinishPlace }) => FinishPlace === 1);
  const best = Math.max(...won.map(({ HorseRating }) => HorseRating));
  const runs = facts.runsOf(horse.id);
  const tried = [
    ...runs.map(({ RaceDistance }) => DISTANCES[RaceDistance].metres),
    ...facts.distancesAbroad(horse.id),
  ];
  const isNewTrip = tried.every((metres) => Math.abs(metres - distance.metres) >= 100);
  const [last] = runs;
  const rest = last ? daysBetween(last.Day, start) : 0;
  const lastClass = last?.RaceClass ?? raceClass;
  const isOtherClass = lastClass !== raceClass && Math.max(lastClass, raceClass) <= 5;
  return [
    [1, won.length > 0, starts, won.length, percent(won.length, starts)],
    [2, rest > LONG_REST, rest],
    [3, !won.length && starts > 2, starts],
    [4, runs.length > 0 && isNewTrip, distance.metres],
    [5, number % 3 === 1, bodyWeight],
    [34, isOtherClass, classText(lastClass), classText(raceClass)],
    [41, best > rating + 4, rating, best],
    [42, horse.highest === rating && starts > 5, rating],
  ];
}

function ofPeople({ id, horse, jockey }: PublishedRunner, facts: RunnerFacts): Said[] {
  const rider = [JOCKEYS[jockey].chinese, JOCKEYS[jockey].english] as const;
  // Where another one is to ride in the end, the card does not say so yet. On one that is still to come, nobody has changed.
  const isBooked = (facts.riderOf(id) ?? jockey + 1) === jockey + 1;
  const { wins, runs } = facts.jockeys.get(jockey + 1) ?? { wins: 0, runs: 0 };
  const isTheirs = ({ JockeyID }: PastRun) => JockeyID === jockey + 1;
  const rides = facts.startsOf(horse.id).filter(isTheirs).length;

  const trainer = [TRAINERS[horse.trainer].chinese, TRAINERS[horse.trainer].english] as const;
  const stable = facts.trainers.get(horse.trainer + 1) ?? { wins: 0, sinceWin: 0 };
  return [
    [11, isBooked && percent(wins, runs) >= 10, rider, percent(wins, runs)],
    [12, isBooked && rides > 1, rider, rides],
    [13, isBooked && !facts.runsOf(horse.id).some(isTheirs), rider],
    [71, stable.wins > 2 && stable.wins > 1.2 * facts.winsOfAStable, trainer, stable.wins],
    [72, stable.sinceWin >= 15, trainer, stable.sinceWin],
  ];
}

/** Minutes before the start. */
const NIGHT_IS_OVER = 720;

/** Nobody could bet on a reserve. */
function ofOdds({ number, reserve }: PublishedRunner, { id }: RacePlan, facts: RunnerFacts): Said[] {
  const captures = facts.oddsOf(id, number);
  if (reserve || !captures.length) return [];
  const evening = captures[0].OddValue;
  const latest = captures.at(-1)!.OddValue;
  const morning = captures.find(({ MinutesBefore }) => MinutesBefore === NIGHT_IS_OVER)?.OddValue ?? evening;
  return [
    [21, morning < evening * 0.85, oddsText(evening), oddsText(morning)],
    [22, latest > evening * 1.15, oddsText(evening), oddsText(latest)],
  ];
}

/** By their number. */
const FEW_LEADERS = [
  ['沒有', 'nobody'],
  ['只有1匹', 'only one'],
  ['只有2匹', 'only two'],
] as const;

function otherLeaders(count: number) {
  if (!count) return ['沒有其他', 'nobody else'] as const;
  return [`另有${count}匹`, count > 1 ? `${count} others` : 'one other'] as const;
}

function ofPace(runner: PublishedRunner, { runners }: PublishedRace, facts: RunnerFacts): Said[] {
  const { horse, draw, reserve } = runner;
  const style = styleOf(horse);
  const rivals = runners.filter((one) => one !== runner && wasDeclared(one));
  const leaders = rivals.filter((one) => styleOf(one.horse) === 'pace').length;
  const early = facts.runsOf(horse.id).at(0)?.RunOrder1 ?? 0;
  return [
    [31, !reserve && draw <= 3, drawText(draw)],
    [32, !reserve && draw >= 11, drawText(draw)],
    [51, style === 'pace' && early > 0 && early <= 3, otherLeaders(leaders), placeText(early)],
    [52, style === 'closer' && leaders <= 2, FEW_LEADERS[leaders]],
    [53, style === 'offPace'],
  ];
}

/** So far back, gallops are counted. */
const GALLOP_DAYS = 14;
const FEW_GALLOPS = [
  ['一次也沒有', 'no gallop'],
  ['只有1次', 'only one gallop'],
  ['只有2次', 'only two gallops'],
] as const;

function ofWork({ horse }: PublishedRunner, facts: RunnerFacts): Said[] {
  const { day: today } = facts;
  const since = (day: string) => daysBetween(day, today);
  const works = facts.worksOf(horse.id);
  const gallops = works.filter(
    ({ WorkoutDisplayType: kind, Day }) => kind === 'Gallop' && since(Day) < GALLOP_DAYS,
  );
  const fastest = Math.min(...gallops.map(({ LastSection }) => LastSection!));
  const trial = facts.lastTrialOf(horse.id);
  const sinceTrial = trial ? since(trial.Day) : Infinity;
  const lastRun = facts.runsOf(horse.id).at(0)?.Day ?? today;
  const isWellTrained =
    since(lastRun) > 20 && since(lastRun) <= LONG_REST && !hasBreak(works, lastRun, today);
  return [
    [61, gallops.length >= 4, GALLOP_DAYS, gallops.length, sectionText(fastest)],
    [
      62,
      sinceTrial <= 30 && isPlaced(trial?.FinishPlace),
      placeText(trial?.FinishPlace ?? 0),
      agoText(sinceTrial),
    ],
    [63, gallops.length <= 2, GALLOP_DAYS, FEW_GALLOPS[gallops.length]],
    [64, isWellTrained],
  ];
}

/** One alert in several rows, of which the first alone scores: the latest runs over the same course and distance. */
function runsOverTheDistance(random: Random, starts: readonly PastRun[], { distance }: RacePlan): Alert[] {
  const runs = starts.filter(({ RaceDistance }) => RaceDistance === distance.code);
  if (runs.length < 2) return [];
  const score = random.int(1, 3);
  return runs.slice(0, 5).map(({ RaceID, Day, JockeyID }, i) => {
    const { chinese, english } = JOCKEYS[JockeyID - 1];
    const date = Day.split('-').reverse().join('/');
    return {
      kind: kindOf(35),
      score: i ? 0 : score,
      pastRaceId: RaceID,
      options: [runs.length, date, [chinese, english]],
    };
  });
}

/** It had a number when the card came out. Who is in the field later, no line could say that is written before. */
const wasDeclared = ({ number, comesIn }: PublishedRunner): boolean => number > 0 && !comesIn;

/** Whether a horse did nothing for some days after it had begun to work again. */
function hasBreak(works: readonly { Day: string }[], lastRun: string, today: string): boolean {
  const days = [today, ...works.map(({ Day }) => Day).filter((day) => day > lastRun)];
  return days.length < 2 || days.some((day, i) => i > 0 && daysBetween(day, days[i - 1]) > 3);
}

const kindOf = (id: number) => ALERTS.find((kind) => kind.id === id) as AlertKind;

const percent = (part: number, whole: number) => (whole ? Math.round((part / whole) * 100) : 0);

/** As screens write them: odds in tenths below 10, times cut to tenths of a second. */
const oddsText = (odds: number) => (odds / 10).toFixed(odds < 100 ? 1 : 0);
const sectionText = (time: number) => (Math.floor(time / 10) / 10).toFixed(1);
/** Ringed in Chinese, as on the race card. */
const drawText = (draw: number) => [String.fromCodePoint(0x2460 + draw - 1), String(draw)] as const;
const placeText = (place: number) =>
  [String(place), place + (['th', 'st', 'nd', 'rd'][place] ?? 'th')] as const;
const agoText = (days: number) =>
  days === 1 ? (['昨日', 'yesterday'] as const) : ([`${days}日前`, `${days} days ago`] as const);
const classText = (raceClass: number) => ['一二三四五'[raceClass - 1], String(raceClass)] as const;
