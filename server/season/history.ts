import { inSql } from '#protocol/placing';
import { RACING_TABLES } from '#protocol/schema/index';
import { addDays, seasonOf } from './clock';
import { declareAll, type RacePlan } from './field';
import type { Horse, LastRun } from './horses';
import { raceIdOf } from './ids';
import { dividends, quote, type Winner, winnersOf } from './prices-and-dividends';
import { Paddock } from './paddock';
import { daysIntoSeason, planMeeting, planRace } from './programme';
import type { Random } from './random';
import { outcomeOf, raceRow, runnerRow, UNTIMED, type Outcome } from './rows';
import { runRace, type Mishaps, type RaceResult } from './run';
import type { DeclaredRace } from './state';
import type { FileWriter, Messages } from './writer';

export interface DrawnRace extends DeclaredRace {
  random: Random;
}

/** Of so many horses a meeting can be made up. Where they race every day, they get less rest than they like. */
const ENOUGH = 200;

/** Runs all past meetings in order; ratings, records and jockeys of a horse come from its own runs. */
export class History {
  private races = 0;
  private seasonRace = { day: '2000-01-01', number: 0 };

  constructor(
    private readonly random: Random,
    private readonly writer: FileWriter,
    private readonly messages: Messages,
    private readonly horses: readonly Horse[],
    private readonly today: string,
    /** Of the meeting that was the coming one on the last sample day. */
    private readonly declared: readonly DeclaredRace[] = [],
  ) {}

  runAll(days: readonly string[]): void {
    for (const day of days) {
      let previous: Winner[] = [];
      for (const race of this.drawUp(day)) previous = this.runPastRace(race, previous);
    }
  }

  /** Takes note of the last sample day, whose races stand in the file already. */
  goOnFrom(day: string): void {
    const [{ Races, Last }] = this.writer.all(
      'SELECT COUNT(*) AS Races, (SELECT SeasonRaceNum FROM Race ORDER BY ID DESC LIMIT 1) AS Last FROM Race',
    ) as unknown as { Races: number; Last: number }[];
    this.races = Races;
    this.seasonRace = { day, number: Last };

    const known = new Map(this.horses.map((horse) => [horse.id, horse]));
    const runs = this.writer.all(
      `SELECT RaceID, HorseID, FinishPlace, JockeyID, RaceClass, Third2HorseID
      FROM RaceHorse CROSS JOIN Race ON Race.ID = RaceID
      WHERE RaceDateTime > ? AND Censored = 0 AND ${inSql.hasStarted('FinishPlace')}`,
      [day],
    ) as unknown as Record<
      'RaceID' | 'HorseID' | 'FinishPlace' | 'JockeyID' | 'RaceClass' | 'Third2HorseID',
      number
    >[];
    for (const { RaceID, HorseID, FinishPlace, JockeyID, RaceClass, Third2HorseID } of runs)
      learn(this.random.fork(`${RaceID}-${HorseID}`), known.get(HorseID)!, {
        raceId: RaceID,
        day,
        place: FinishPlace,
        jockey: JockeyID - 1,
        raceClass: RaceClass,
        deadHeatForThird: Boolean(Third2HorseID),
      });
  }

  /**
   * Horses in training that had their rest, in days, and are not needed elsewhere. Newcomers are ready early only where
   * they are asked for.
   */
  readyOn(day: string, busy: ReadonlySet<Horse>, rest: number, fitSince = day): Horse[] {
    const since = addDays(day, -rest);
    const ready = this.horses.filter(
      (horse) =>
        horse.fit <= fitSince &&
        horse.leaves > day &&
        (!horse.last || horse.last.day <= since) &&
        !busy.has(horse),
    );
    return ready.length > ENOUGH || rest <= 1 ? ready : this.readyOn(day, busy, rest - 1, fitSince);
  }

  /**
   * The card of a race day: who runs where, with which number and jockey. It follows from the day and from
   * what was run before, so the coming meeting is later held as its entries say.
   */
  drawUp(day: string, busy: ReadonlySet<Horse> = new Set()): DrawnRace[] {
    const known = this.declaredFor(day);
    if (known) return known.map((race) => ({ ...race, random: this.random.fork(race.race.id) }));
    const meeting = planMeeting(this.random.fork(day), day);
    const paddock = new Paddock(this.readyOn(day, busy, 8));
    const races: DrawnRace[] = [];
    meeting.starts.forEach((_, index) => {
      const random = this.random.fork(`${day}-${index}`);
      const plan = planRace(random, meeting, index, paddock);
      const wish = random.weighted([[14, 5], [12, 6], [11, 1], [10, 1], [9, 0.7], [8, 0.5], [5, 0.1]]); // prettier-ignore
      const size = plan.distance.course ? Math.min(12, wish) : wish;
      const chosen = paddock.enter(random, plan, size < 12 ? size : size + 2);
      // Too few horses of the kind: the race is not held.
      if (chosen.length < 5) return;
      const number = races.length + 1;
      const race = { ...plan, number, id: raceIdOf(day, number) };
      races.push({ race, runners: declareAll(random, race, chosen, size), random });
    });
    return races;
  }

  /** The card of that day, where it was drawn up on an earlier sample day. */
  declaredFor(day: string): readonly DeclaredRace[] | undefined {
    return this.declared[0]?.race.start.startsWith(day) ? this.declared : undefined;
  }

  /** The number that the next race of that day has in its season. */
  nextSeasonRace(day: string): number {
    if (day !== this.seasonRace.day) {
      const sameSeason = seasonOf(day) === seasonOf(this.seasonRace.day);
      // A season of which only some days are kept still counts all its races.
      this.seasonRace = {
        day,
        number: Math.max(sameSeason ? this.seasonRace.number : 0, daysIntoSeason(day) * 9),
      };
    }
    return ++this.seasonRace.number;
  }

  private runPastRace({ race, random, runners: declared }: DrawnRace, previous: readonly Winner[]): Winner[] {
    const count = this.races++;
    const isVoid = count % 151 === 60;
    const runners = declared.filter(({ reserve }) => !reserve);
    const withdrawn = count % 9 === 2 && runners.length > 8;
    const untimed = count % 41 === 20;
    const starters = runners.filter(({ number }) => !withdrawn || number !== 5);
    const quotes = quote(random, starters);
    const quoted = new Map(starters.map((runner, i) => [runner, quotes[i]]));
    const result = runRace(random, race, starters, mishaps(count));
    const earned = new Map(result.performances.map(({ runner, place }) => [runner, place]));
    if (count % 265 === 113) levelThree(result);

    const raceValues = raceRow(race, this.messages, isVoid ? undefined : result);
    raceValues['SeasonRaceNum'] = this.nextSeasonRace(race.start.slice(0, 10));
    raceValues['Censored'] = isVoid ? 1 : 0;
    raceValues['FinishPhoto'] = isVoid ? null : photos(race, result);
    this.writer.insert(RACING_TABLES.Race, raceValues);
    for (const runner of runners) {
      const performance = result.performances.find((one) => one.runner === runner);
      const outcome: Outcome =
        performance && !isVoid
          ? outcomeOf(random, this.messages, result, performance)
          : {
              place: performance ? 21 : 22 + (count % 5),
              margin: 9999,
              sections: UNTIMED,
              isWithdrawn: !performance,
            };
      if (untimed) Object.assign(outcome, { sections: UNTIMED, cumulative: [], isFastest: false });
      this.writer.insert(RACING_TABLES.RaceHorse, runnerRow(race, runner, quoted.get(runner), outcome));
      runner.horse.outings.push({
        day: race.start.slice(0, 10),
        course: race.distance.course,
        metres: race.distance.metres,
        distance: isVoid ? undefined : race.distance.code,
        jockey: runner.jockey,
        number: race.number,
        raceId: race.id,
        withdrawn: !performance,
      });
      if (performance && !isVoid)
        learn(random, runner.horse, {
          raceId: race.id,
          day: race.start.slice(0, 10),
          place: earned.get(runner)!,
          jockey: runner.jockey,
          raceClass: race.raceClass,
          deadHeatForThird: result.performances.filter((one) => one.place === 3).length > 1,
        });
    }
    if (isVoid) return [];
    dividends(result.performances, quoted, previous).forEach(({ pool, combination, amount }, Seq) =>
      this.writer.insert(RACING_TABLES.Dividend, {
        RaceID: race.id,
        Pool: pool,
        Seq,
        Combination: combination,
        Amount: amount,
      }),
    );
    return winnersOf(result.performances, (runner) => quoted.get(runner)?.win);
  }
}

/** What the handicapper and the trainer make of a run. */
function learn(random: Random, horse: Horse, run: LastRun): void {
  const { place } = run;
  const change = place === 1 ? random.int(5, 8) : place === 2 ? random.int(1, 3) : place === 3 ? random.int(0, 1) : -random.int(0, place > 8 ? 3 : 2); // prettier-ignore
  const rating = Math.max(12, Math.min(138, (horse.rating < 0 ? 52 : horse.rating) + change));
  horse.lowest = horse.lowest < 0 ? rating : Math.min(horse.lowest, rating);
  horse.highest = Math.max(horse.highest, rating);
  horse.rating = rating;
  horse.runs++;
  if (place === 1) horse.wins++;
  horse.last = run;
}

/** Now and then two horses share a place, or one does not get home. */
function mishaps(count: number): Mishaps {
  return {
    ...(count % 53 === 7 ? { deadHeat: 1 as const } : {}),
    ...(count % 37 === 12 ? { deadHeat: 2 as const } : {}),
    ...(count % 19 === 5 ? { deadHeat: 3 as const } : {}),
    ...(count % 23 === 4 ? { outcome: [16, 17, 18, 20, 15][Math.floor(count / 23) % 5] } : {}),
  };
}

/** Makes the third a winner, too, where two are. What is thought of the horses, and so all later races, stays the same. */
function levelThree(result: RaceResult): void {
  const [first, , third] = result.performances;
  const gain = third.cumulative.at(-1)! - first.cumulative.at(-1)!;
  const last = third.sections.length - 1;
  third.cumulative[last] -= gain;
  third.sections[last] -= gain;
  result.fastest = Math.min(result.fastest, third.sections[last]);
  third.calls[last] = 1;
  Object.assign(third, { place: 1, margin: 0 });
}

/** The end of each name is the place that the photo shows. */
export function photos(race: RacePlan, result: RaceResult): string | null {
  const name = (place: number) => `${race.start.slice(0, 10).replace(/-/g, '')}-${race.number}-${place}.jpg`;
  const shared = result.performances.findIndex((one, i, all) => i > 0 && one.place === all[i - 1].place);
  if (shared > 0 && shared < 4)
    return [1, result.performances[shared].place + (shared === 1 ? 1 : 0)].map(name).join(',');
  return race.id % 5 ? name(1) : null;
}
