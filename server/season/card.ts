/*
 * Inserts the rows of the day's races and runners as the card showed them, and queues with their
 * due times the entries that follow: changes, results, dividends and challenge points. Races are
 * taken in the given order, because the winners of one go into the dividends of the next and the
 * challenge totals grow from race to race. Within a race the card rows come first, then the
 * changes, then the outcome. These steps share the runner objects, so a jockey swapped among the
 * changes is the one who appears in the result.
 */
import { RACING_TABLES } from '#protocol/schema/index';
import { dayOf, MINUTE } from './clock';
import { dryTrack } from './drying-track';
import type { Runner } from './field';
import type { History } from './history';
import { photos } from './history';
import type { DayLog } from './log';
import { dividends, type Quote, type Winner, winnersOf } from './prices-and-dividends';
import type { Random } from './random';
import { outcomeOf, raceRow, runnerRow, UNTIMED } from './rows';
import type { CardRace, CardRunner } from './today';
import type { FileWriter, Messages, RowValues } from './writer';
import { JOCKEYS, SUSPENDED, TRAINERS } from './words/people';
import { RACE_COMMENTS } from './words/races';

/** Which programmes of the racing authority are there, race by race: those on the later races are still to come. */
const PROGRAMMES = [15, 15, 11, 11, 9, 9];

/** Writes today's races as they stood when the card came out, and all that happens since into the log. */
export function writeCard(
  random: Random,
  writer: FileWriter,
  messages: Messages,
  history: History,
  log: DayLog,
  races: readonly CardRace[],
): void {
  // The opening standings go in before a race can score. The list of races must not be empty, as
  // the first one gives the day.
  const points = new ChallengePoints(races[0].plan.start, writer);
  let previous: Winner[] = [];
  for (const race of races) {
    const { plan } = race;
    writer.insert(RACING_TABLES.Race, {
      ...raceRow(plan, messages),
      SeasonRaceNum: history.nextSeasonRace(dayOf(plan.start)),
      RaceCommentMsgID: messages.id(RACE_COMMENTS[plan.number % RACE_COMMENTS.length]),
      ProgrammeVideos: PROGRAMMES[plan.number - 1] ?? 0,
    });
    // Quirks are spread last, so they replace what cardRow drew. Its draws have been made by then,
    // and the random sequence is the same with or without a quirk.
    race.runners.forEach((runner, i) => {
      writer.insert(RACING_TABLES.RaceHorse, {
        ...cardRow(random, messages, race, runner),
        ...quirks(plan.number, i),
      });
      // Runners had one more fact once: all others stay as they were drawn.
      if (random.chance(0.6)) random.next();
    });
    // Has to stand between the card rows and the outcome: it may put another jockey on a runner,
    // which the card must not show yet and the result must.
    logChanges(log, messages, race);
    if (race.isVoid) {
      logVoid(log, race);
      // The next race then has no earlier winners to build a dividend on.
      previous = [];
    } else {
      previous = logResult(random, log, messages, race, previous);
      points.score(log, race);
    }
  }
  dryTrack(log, messages, races);
  // Their ids go on where JOCKEYS ends: after 20 jockeys, the first suspended one would be 21.
  SUSPENDED.forEach((_, i) => {
    // Those of the whole day stand with its first race. Two kinds, not in the order of their names.
    writer.insert(RACING_TABLES.JockeySuspension, {
      RaceID: races[0].plan.id,
      SuspensionType: ['B', 'A', 'B'][i],
      JockeyID: JOCKEYS.length + i + 1,
    });
  });
}

function cardRow(random: Random, messages: Messages, race: CardRace, runner: CardRunner): RowValues {
  return {
    ...runnerRow(race.plan, runner, runner.quote),
    // Nobody could bet on a reserve.
    PrevNightWinningOdds: runner.reserve ? null : runner.quote.night,
    Priority: random.chance(0.2) ? 1 : 0,
    Preference: random.weighted([[0, 8], [2, 1], [3, 1], [4, 1]]), // prettier-ignore
    Trump: random.chance(0.08) ? 1 : 0,
    Extension: random.chance(0.08) ? 1 : 0,
  };
}

/** What a screen must bear besides the usual: each of these happens on some race day. */
function quirks(race: number, index: number): RowValues {
  // The index counts from 0 in the order of the race's runners, so 1 is the second of them.
  if (race === 5 && index === 1) return { HorseWeight: 0 };
  if (race === 5 && index === 2) return { HorseGear: 'B/TT/XB1/H-/SR' };
  if (race === 5 && index === 3) return { TrackworkRating: null };
  if (race === 5 && index === 5) return { Bonus: 30_000, BonusImportType: 2 };
  if (race === 5 && index === 6) return { Bonus: 2_000_000, BonusImportType: 1 };
  if (race === 8 && index === 3) {
    return {
      Priority: 1,
      Preference: 4,
      Trump: 1,
      Extension: 1,
      ClassChange: -1,
      IsChangeJockey: 1,
      IsReplaced: 1,
    };
  }
  if (race === 8 && index === 4) return { Allowance: 5, HorseGear: null };
  return {};
}

function logChanges(log: DayLog, messages: Messages, { plan, start, runners }: CardRace): void {
  // Each race has ten ids for its changes: race 57 has 570 to 579. Those told here count up from
  // 570, and dryTrack takes 579, so there is room for nine.
  let change = plan.id * 10;
  const tell = (due: number, kind: 'scratched' | 'replaced' | 'jockey', text: [string, string]) =>
    log.add(due, plan.number, kind, 'RaceChange', {
      ID: change++,
      RaceID: plan.id,
      ChangeMsgID: messages.id(text),
    });

  for (const runner of runners) {
    const { horse, scratched, comesIn } = runner;
    // A runner that is gone is reported further down, as replaced by the reserve, and not here as
    // well.
    if (scratched && !runner.gone) {
      log.add(scratched, plan.number, 'scratched', 'RunnerScratched', { FinishPlace: 24, ID: runner.id });
      tell(scratched, 'scratched', [
        `${runner.number}號「${horse.name[0]}」退出`,
        `No. ${runner.number} ${horse.name[1]} scratched`,
      ]);
    }
    if (comesIn) {
      const out = runners.find(({ gone }) => gone);
      if (out) {
        // The facts of the runner that leaves are logged ahead of the statement that deletes its
        // row.
        log.add(comesIn, plan.number, 'replaced', 'RunnerReplaced', runnerRowFor(plan.id, out));
        log.addText(comesIn, plan.number, 'replaced', `DELETE FROM RaceHorse WHERE ID = ${out.id}`);
      }
      log.add(comesIn, plan.number, 'replaced', 'RunnerFromReserve', {
        HorseNum: runner.number,
        Draw: runner.draw,
        ID: runner.id,
      });
      tell(comesIn, 'replaced', [
        `${runner.number}號由後備馬「${horse.name[0]}」補上`,
        `No. ${runner.number} replaced by reserve ${horse.name[1]}`,
      ]);
    }
  }
  if (plan.number === 6) {
    const runner = runners[2];
    // The first jockey without a mount in this race; those booked for reserves count as taken. One
    // must be free, as -1 would leave no name for the message.
    const jockey = JOCKEYS.findIndex((_, i) => !runners.some((one) => one.jockey === i));
    const due = start - 45 * MINUTE;
    log.add(due, plan.number, 'jockey', 'RunnerJockey', {
      JockeyID: jockey + 1,
      Weight: runner.weight,
      Allowance: 0,
      ID: runner.id,
    });
    tell(due, 'jockey', [
      `${runner.number}號改由${JOCKEYS[jockey].chinese}策騎`,
      `No. ${runner.number} now ridden by ${JOCKEYS[jockey].english}`,
    ]);
    // Set last, once the search for a free jockey is over. It is an index from 0, while the rows
    // carry it plus 1. Result rows and challenge points read it from here afterwards.
    runner.jockey = jockey;
  }
}

/**
 * Jockeys and trainers are held as indexes from 0 but stored as ids from 1, hence the additions.
 */
const runnerRowFor = (raceId: number, runner: CardRunner): RowValues => ({
  ID: runner.id,
  RaceID: raceId,
  HorseID: runner.horse.id,
  HorseNum: runner.number,
  JockeyID: runner.jockey + 1,
  TrainerID: runner.horse.trainer + 1,
  Draw: runner.draw,
  Weight: runner.weight,
  HorseRating: runner.rating,
  HorseWeight: runner.bodyWeight,
});

/** The judge places the horses after three minutes; the pools are paid after five. */
export const placedAt = ({ start }: CardRace): number => start + 3 * MINUTE;

/** Declared void after its start: nobody is placed, and nothing is paid. */
function logVoid(log: DayLog, race: CardRace): void {
  const { plan, runners } = race;
  const due = placedAt(race);
  // Scratched runners took no part and keep what logChanges told of them.
  for (const runner of runners.filter(({ scratched }) => !scratched)) {
    const row = runnerRow(plan, runner, undefined, { place: 21, margin: 9999, sections: UNTIMED });
    log.add(due, plan.number, 'result', 'RunnerResult', row);
    log.add(due, plan.number, 'result', 'RunnerTimes', row);
  }
  log.add(due, plan.number, 'result', 'RaceVoided', { Censored: 1, ID: plan.id });
}

function logResult(
  random: Random,
  log: DayLog,
  messages: Messages,
  race: CardRace,
  previous: readonly Winner[],
): Winner[] {
  const { plan, start, result } = race;
  // A race that starts at 14:00 is placed at 14:03 and paid at 14:05.
  const [placed, paid] = [placedAt(race), start + 5 * MINUTE];
  // Keyed by the runner object and not by its id, so a lookup needs the very objects of the
  // result.
  const quotes = new Map(result.performances.map((one) => [one.runner, quoteOf(one.runner)]));
  const raceResult = raceRow(plan, messages, result);
  for (const performance of result.performances) {
    const { runner } = performance;
    // Built once for each runner, as outcomeOf is handed the random source: the five entries below
    // share one row and cannot disagree.
    const row = runnerRow(plan, runner, quoteOf(runner), outcomeOf(random, messages, result, performance));
    log.add(placed, plan.number, 'result', 'RunnerResult', row);
    log.add(placed, plan.number, 'result', 'RunnerTimes', row);
    // They are final since the start.
    log.add(placed, plan.number, 'result', 'RunnerOdds', row);
    log.add(paid, plan.number, 'dividend', 'RunnerComments', row);
    log.add(paid, plan.number, 'dividend', 'RunnerShortComment', row);
  }
  log.add(placed, plan.number, 'result', 'RaceTimes', raceResult);
  log.add(placed, plan.number, 'result', 'RacePlaced', raceResult);
  dividends(result.performances, quotes, previous).forEach(({ pool, combination, amount }, Seq) =>
    log.add(paid, plan.number, 'dividend', 'Dividend', {
      RaceID: plan.id,
      Pool: pool,
      Seq,
      Combination: combination,
      Amount: amount,
    }),
  );
  log.add(paid, plan.number, 'dividend', 'RacePhotos', {
    FinishPhoto: photos(plan, result),
    RunningPosPhoto: null,
    ID: plan.id,
  });
  return winnersOf(result.performances, (runner) => quoteOf(runner).win);
}

/** The runners of a card race carry their odds with them. */
const quoteOf = (runner: Runner): Quote => (runner as CardRunner).quote;

/** Of the challenge, as shares of those when the card comes out: some got shorter, some longer, and some stayed. */
const FORMER_ODDS = [null, 1.2, 0.7, 1, 0.8];

/** Jockeys and trainers collect 12, 6 and 4 points for the first three places of the day's races. */
class ChallengePoints {
  private readonly day: string;
  /**
   * Running totals under column name and id, such as "JockeyID3", which keeps jockey 3 apart from
   * trainer 3.
   */
  private readonly points = new Map<string, { point: number; odds: number }>();

  constructor(start: string, writer: FileWriter) {
    this.day = dayOf(start);
    const list = (column: 'JockeyID' | 'TrainerID', people: readonly { skill: number }[]) =>
      people.slice(0, 14).forEach(({ skill }, i) => {
        // Lowest at a skill of 3.6, with 28, and growing with the square of the distance from it:
        // 2.6 gives 56, and 1.6 gives 140.
        const odds = Math.round(28 + (3.6 - skill) ** 2 * 28);
        // The five shares go round by position. Odds of 56 would have stood at 67, 39, 56 or 45
        // before; the first of every five has no former odds.
        const former = FORMER_ODDS[i % FORMER_ODDS.length];
        this.points.set(`${column}${i + 1}`, { point: 0, odds });
        writer.insert(RACING_TABLES.ChallengePoint, {
          RaceDate: this.day,
          [column]: i + 1,
          Point: 0,
          TncOddValue: odds,
          TncPrevOddValue: former ? Math.round(odds * former) : null,
        });
      });
    list('JockeyID', JOCKEYS);
    list('TrainerID', TRAINERS);
  }

  score(log: DayLog, { plan, start, result }: CardRace): void {
    // Horses that share a place each bring its full points.
    for (const { place, runner } of result.performances.filter(({ place }) => place <= 3)) {
      for (const [column, id] of [
        ['JockeyID', runner.jockey + 1],
        ['TrainerID', runner.horse.trainer + 1],
      ] as const) {
        // prettier-ignore
        const record = this.points.get(column + id);
        // Only the first 14 of each list are in the challenge; for the others there is nothing to
        // count.
        if (!record) continue;
        record.point += [12, 6, 4][place - 1];
        // A win shortens odds of 140 to 77, a second place to 105, a third to 119. They never fall
        // below 11: a win at 12 would give 7 and is held at 11.
        record.odds = Math.max(11, Math.round(record.odds * [0.55, 0.75, 0.85][place - 1]));
        // Carries the new totals, not what was added. A trainer with two placed horses gets two
        // entries, the later one including the earlier, so their order matters.
        log.add(start + 5 * MINUTE, plan.number, 'dividend', 'ChallengePoint', {
          Point: record.point,
          TncOddValue: record.odds,
          RaceDate: this.day,
          [column]: id,
        });
      }
    }
  }
}
