/*
 * Runs the odds player against an invented meeting on a fake clock and checks what it sends.
 * `play` sets the clock, starts a player, lets some minutes pass and stops it; what was broadcast
 * lands in the shared `frames` and `finals`, which each `play` replaces. Other tests leave the
 * player out and build frames straight from a plan for a chosen moment, which works because a plan
 * settles beforehand what its odds will do.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { decodeOddsFrame, frameFromBase64, type LiveOddsFrame, type OddsFrame } from '#protocol/odds-frames';
import { type SharpMoveRecord } from '#protocol/odds-records';
import { type OddsFramesReply } from '#protocol/odds-replies';
import { type Payload, type Session } from '../commands/handler';
import { type Season } from '../racing/season';
import { liveFrame, movesFrame, overseasFrame } from './frames';
import { startOdds } from './player';
import { loadPlans } from './race-plan';

const MINUTE = 60_000;
const start = Date.parse('2026-03-01T13:00:00+08:00');
/**
 * The chances run from 14/105 down to 1/105 and add up to 1. The first runner's win odds fall from
 * 60 to 50, the second's stay at 90 and the third's rise from 120 to 130, so the odds move both
 * ways. The last runner is withdrawn an hour before the start.
 */
const runners = Array.from({ length: 14 }, (_, i) => ({
  RaceID: 900,
  HorseNum: i + 1,
  WinChance: (14 - i) / 105,
  OpenWin: 60 + 30 * i,
  FinalWin: 50 + 40 * i,
  OpenPlace: 20 + 9 * i,
  FinalPlace: 18 + 10 * i,
  WinRanking: i % 4,
  PlaceRanking: 3 - (i % 4),
  ScratchedTime: i === 13 ? start - 60 * MINUTE : null,
  ComesInTime: null,
}));
const race = { RaceID: 900, RaceNum: 1, StartTime: start };
const pools = { WinPool: 3e7, PlacePool: 2e7, QuinellaPool: 2e7, QuinellaPlacePool: 3e7, ForecastPool: 5e6 };
/**
 * Spread over the first race below, it keeps that one's start, so both races start together and a
 * run past the start yields two finals.
 */
const secondRace = { RaceID: 901, RaceNum: 6 };
const db = {
  // The table name alone tells the two queries apart. Each call copies the runner rows, because
  // `changeRunners` and the test of the reserve write into them; shared rows would carry a change
  // into the next test.
  all: (sql: string) =>
    sql.includes('OddsRunner')
      ? [race, secondRace].flatMap(({ RaceID }) => runners.map((runner) => ({ ...runner, RaceID })))
      : [
          { ...race, ...pools },
          { ...race, ...pools, ...secondRace },
        ],
};

let frames: OddsFrame[];
let finals: unknown[];

// Fake timers replace `Date` as well, so the player's clock and its interval of a second move
// together.
beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

function play(from: number, minutes: number) {
  // The clock is set and the arrays are emptied before `startOdds`, which reads the time and does
  // its first round at once.
  vi.setSystemTime(from);
  frames = [];
  finals = [];
  const player = startOdds({
    season: { db } as unknown as Season,
    now: () => Date.now(),
    broadcastFrame: (bytes) => frames.push(decodeOddsFrame(bytes)),
    broadcast: (code, payload) => code === 'WS_CODE_BROADCAST_FINAL' && finals.push(payload),
  });
  vi.advanceTimersByTime(minutes * MINUTE);
  player.stop();
  // A stopped player still takes `changeRunners` and commands, at the time where the clock was
  // left.
  return player;
}

const live = () => frames.filter((frame): frame is LiveOddsFrame => frame.type === 1 && frame.raceNum === 1);
const wins = (frame: LiveOddsFrame) => frame.pools[0].odds.map(({ odd }) => odd);

it('moves the odds faster towards the start and ends on the planned ones', () => {
  play(start - 100 * MINUTE, 1);
  // A hundred minutes ahead a board is due every 15 seconds, 4 in this minute. In the last two
  // minutes it is every 2 seconds, 60 boards and the final one at the start: 4 < 61 / 3.
  const early = live().length;
  play(start - 2 * MINUTE, 3);
  expect(early).toBeLessThan(live().length / 3);
  expect(live().filter((frame) => frame.isFinal)).toEqual([live().at(-1)]);
  // Runner 14 left an hour earlier, so its odds are 0 and not its planned 570.
  expect(wins(live().at(-1)!)).toEqual([...runners.slice(0, 13).map(({ FinalWin }) => FinalWin), 0]);
  expect(new Set(live().map((frame) => wins(frame).join())).size).toBeGreaterThan(10);
  expect(finals).toHaveLength(2);
});

it('sends the odds at once when a runner is withdrawn, unless the race has started', () => {
  const player = play(start - 100 * MINUTE, 1);
  frames = [];
  // The planned withdrawal is still 39 minutes ahead; this pulls it forward to now, and index 13
  // becomes the first zero on the one board sent.
  player.changeRunners(1);
  expect(live().map((frame) => wins(frame).indexOf(0))).toEqual([13]);
  vi.setSystemTime(start);
  player.changeRunners(1);
  expect(live()).toHaveLength(1);
});

it('plays the same odds again from the same moment', () => {
  // These forty minutes cross the mark of thirty, below which history frames join the others, and
  // end right on the start.
  play(start - 40 * MINUTE, 40);
  const first = frames;
  play(start - 40 * MINUTE, 40);
  expect(frames).toEqual(first);
  expect(new Set(first.map(({ type }) => type))).toEqual(new Set([1, 2, 3, 4]));
});

it('colours the same odds as hot in a sharp move and in the live odds', () => {
  const [plan] = loadPlans(db as unknown as Season['db']);
  const { moves } = movesFrame(plan, start);
  const hot = moves.filter(({ viraColour }) => viraColour === 5);
  // Each move is looked up on the board of its own moment. Where a move has no second horse, the
  // board repeats the first one.
  const isHotLive = ({ poolId, horse1, horse2, time }: SharpMoveRecord) =>
    liveFrame(plan, time)
      .pools.find(({ pool }) => pool === poolId)!
      .odds.find((odd) => odd.horse1 === horse1 && odd.horse2 === (horse2 || horse1))!.viraColour === 5;
  // Without these bounds the last check could pass with no hot move at all, or with nothing but
  // hot ones.
  expect(hot.length).toBeGreaterThan(0);
  expect(hot.length).toBeLessThan(moves.length);
  expect(hot.filter((move) => !isHotLive(move))).toEqual([]);
});

it('never says that ten minutes brought less money than the last two of them', () => {
  const [plan] = loadPlans(db as unknown as Season['db']);
  const minutes = Array.from({ length: 60 }, (_, i) => start - i * MINUTE);
  const odds = minutes.flatMap((time) => liveFrame(plan, time).pools.flatMap((pool) => pool.odds));
  expect(odds.filter(({ betMoney, betMoney10Min }) => betMoney10Min < betMoney)).toEqual([]);
});

it('says of a reserve nothing that was of the horse before it, which had moves and rankings until then', () => {
  const [plan] = loadPlans(db as unknown as Season['db']);
  const comesIn = start - 20 * MINUTE;
  // A surge between 60 and 22 minutes before the start gives the former horse moves of its own
  // before the reserve comes in at 20.
  const { horse } = plan.surges.find(
    ({ time }) => time > start - 60 * MINUTE && time < comesIn - 2 * MINUTE,
  )!;
  plan.runners[horse - 1].ComesInTime = comesIn;
  const knownAt = (now: number) => {
    const { prev10MinOdd: before, betMoney10Min: money } = liveFrame(plan, now).pools[0].odds[horse - 1];
    return {
      moves: movesFrame(plan, now).moves.filter(({ horse1, horse2 }) => [horse1, horse2].includes(horse)),
      rankings: overseasFrame(plan, now).items.filter(({ num }) => num === horse),
      before,
      money,
    };
  };
  const none = { moves: [], rankings: [], before: 0, money: 0 };
  // One millisecond before the change there must be something to forget, or the empty result after
  // it would prove nothing.
  const former = knownAt(comesIn - 1);
  for (const key of ['moves', 'rankings'] as const) expect(former[key].length).toBeGreaterThan(0);
  expect(former.before).toBeGreaterThan(0);
  // Rankings come twenty minutes before the start, too.
  expect(knownAt(comesIn + MINUTE)).toMatchObject({ ...none, rankings: [{ secondsBefore: 1200 }] });
});

it('tells a late app all that was sent before', async () => {
  const player = play(start - 30 * MINUTE, 10);
  // Being async, it turns even a command that throws outright into a rejection, which the last
  // check relies on.
  const ask = async (command: keyof typeof player.commands, payload: Payload) => {
    const reply = (await player.commands[command]!(payload, {} as Session)) as OddsFramesReply;
    return reply.frames.map((text) => decodeOddsFrame(frameFromBase64(text)));
  };
  const [odds, moves] = await ask('WS_CODE_GET_LAST_ODDS_BINARY_REQUEST', { raceId: 900 });
  expect(odds).toMatchObject({ type: 1, raceNum: 1, isFinal: false });
  expect(moves).toMatchObject({ type: 2, raceNum: 1 });
  const day = await ask('WS_CODE_GET_OVERSEAS_SCORE', { raceTime: '2026-03-01' });
  // A frame of another type would give false, which matches neither expected value; the first
  // count may be any number.
  expect(day.map((frame) => frame.type === 4 && frame.items.length)).toEqual([expect.any(Number), 0]);
  expect(await ask('WS_CODE_GET_LAST_ODDS_BINARY_REQUEST', { raceId: 5 })).toEqual([]);
  await expect(ask('WS_CODE_BROADCAST_FINAL', { raceNum: 5 })).rejects.toThrow();
});
