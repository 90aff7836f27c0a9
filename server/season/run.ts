import { CLASS_LAG, GOING_LAG } from './courses';
import type { RacePlan, Runner } from './field';
import type { Random } from './random';

export interface Performance {
  runner: Runner;
  /** 1 to 14, or 15 to 26 for a horse that did not finish or did not start. */
  place: number;
  /** Hundredths of a length behind the winner; 9999 none. */
  margin: number;
  /** Position at each call. */
  calls: number[];
  /** Hundredths of a second, from the start to the end of each section; empty without a time. */
  cumulative: number[];
  sections: number[];
}

export interface RaceResult {
  /** In finishing order, then those without a place. */
  performances: Performance[];
  /** Of whoever led at each call. */
  cumulative: number[];
  sections: number[];
  pace: number;
  /** Time of the fastest last section, which several may have run. */
  fastest: number;
}

/** Odd things that happen in a race. */
export interface Mishaps {
  /** This place is shared by two horses. */
  deadHeat?: 1 | 2 | 3;
  /** The last runner has this outcome in place of a finish. */
  outcome?: number;
}

/** A length is worth so many hundredths of a second. */
const LENGTH = 16;

export function runRace(
  random: Random,
  race: RacePlan,
  runners: readonly Runner[],
  mishaps: Mishaps = {},
): RaceResult {
  const { distance } = race;
  const lag = GOING_LAG[race.going] / 1000;
  const classLag = (CLASS_LAG[race.raceClass] ?? -60) * (distance.metres / 1600);
  const standard = distance.time * (1 + lag) + classLag;
  const pace = random.weighted([[0, 6], [1, 2], [2, 2]]); // prettier-ignore
  const pound = 4.6 * (distance.metres / 1600);

  const finishers = runners
    .map((runner) => {
      // A slow pace leaves the closers too much to do, a fast one sets it up for them.
      const helped = (runner.horse.style - 0.5) * (pace === 1 ? 5 : pace === 2 ? -5 : 0);
      const effort = runner.merit + helped + random.around(7.5);
      return { runner, time: Math.round(standard + [0, -25, 30][pace] - effort * pound) };
    })
    .sort((a, b) => a.time - b.time || a.runner.number - b.runner.number);
  const outcome = mishaps.outcome && finishers.length > 5 ? finishers.pop() : undefined;
  spread(finishers, mishaps.deadHeat);

  const winner = finishers[0].time;
  const share = splits(distance.sections, pace);
  const gaps = finishers.map(({ runner, time }) => early(random, runner, time - winner, share.length));
  const cumulative = share.map((part, call) => {
    const leader = Math.round(winner * part);
    const nearest = Math.min(...gaps.map((gap) => gap[call]));
    return gaps.map((gap) => leader + (call === share.length - 1 ? gap[call] : gap[call] - nearest));
  });

  const performances = finishers.map(({ runner, time }, i): Performance => {
    const own = cumulative.map((call) => call[i]);
    return {
      runner,
      place: 1 + finishers.filter((other) => other.time < time).length,
      margin: marginOf(time - winner),
      calls: cumulative.map((call) => rank(call, i)),
      cumulative: own,
      sections: differences(own),
    };
  });
  if (outcome) {
    performances.push({
      runner: outcome.runner,
      place: mishaps.outcome ?? 16,
      margin: 9999,
      calls: [],
      cumulative: [],
      sections: [],
    });
  }
  const leaders = cumulative.map((call) => Math.min(...call));
  const fastest = Math.min(...performances.map(({ sections }) => sections.at(-1) ?? Infinity));
  return { performances, cumulative: leaders, sections: differences(leaders), pace, fastest };
}

/** Nobody but those in a dead heat may share a time, and nobody passes the post a furlong late. */
function spread(finishers: { time: number }[], deadHeat?: number): void {
  for (let i = 1; i < finishers.length; i++) {
    const ahead = finishers[i - 1].time;
    const latest = finishers[0].time + 520 + i * 3;
    finishers[i].time = Math.max(ahead + 1, Math.min(finishers[i].time, latest));
  }
  if (deadHeat && finishers.length > deadHeat) finishers[deadHeat].time = finishers[deadHeat - 1].time;
}

/** How much of the leader's time has passed at the end of each section. */
function splits(sections: readonly number[], pace: number): number[] {
  const effort = sections.map((metres, i) => {
    const fromStart = i === 0 ? 1 + 22 / metres : 1;
    const drift =
      (i / Math.max(1, sections.length - 1) - 0.5) * (pace === 1 ? 0.05 : pace === 2 ? -0.05 : 0.01);
    return metres * fromStart * (1 + drift);
  });
  const total = effort.reduce((sum, one) => sum + one, 0);
  let passed = 0;
  return effort.map((one, i) => (i === effort.length - 1 ? 1 : (passed += one) / total));
}

/** Distance in time behind the front at each call: where the horse likes to be, drawn into where it ends. */
function early(random: Random, runner: Runner, finalGap: number, calls: number): number[] {
  const settled = runner.horse.style * 150 + random.next() * 40;
  return Array.from({ length: calls }, (_, call) => {
    const done = call / Math.max(1, calls - 1);
    if (call === calls - 1) return finalGap;
    return Math.round(
      settled * (1 - done * done * 0.6) * (0.55 + 0.45 * Math.min(1, done * 2)) + finalGap * done * 0.45,
    );
  });
}

function rank(call: readonly number[], index: number): number {
  let ahead = 0;
  for (const time of call) if (time < call[index]) ahead++;
  return ahead + 1;
}

function marginOf(behind: number): number {
  if (behind === 0) return 0;
  const lengths = behind / LENGTH;
  if (lengths < 0.25) return lengths < 0.08 ? 5 : lengths < 0.15 ? 10 : 20;
  return Math.round(lengths * 4) * 25;
}

const differences = (totals: readonly number[]): number[] =>
  totals.map((total, i) => (i === 0 ? total : total - totals[i - 1]));
