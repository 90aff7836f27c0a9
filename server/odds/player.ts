import { encodeOddsFrame, OddsFrameType, type OddsFrame } from '#protocol/odds-frames';
import { type OddsPlayer, type OddsStage } from '../odds-stage';
import { repeat } from '../repeat';
import { finalReply, oddsCommands } from './commands';
import { historyFrames, liveFrame, movesFrame, overseasFrame } from './frames';
import { loadPlans, type RacePlan } from './race-plan';

const SECOND = 1000;
const MINUTE = 60 * SECOND;

/** Plays the odds of today's meeting to everyone who listens: each race at its own pace, livelier towards its start. */
export function startOdds(stage: OddsStage): OddsPlayer {
  const races = loadPlans(stage.season.db);
  let last = stage.now();
  const stop = repeat('The odds', SECOND, () => {
    const [before, now] = [last, stage.now()];
    last = now;
    for (const race of races) playRace(stage, race, before, now);
  });
  return {
    commands: oddsCommands(races, () => stage.now()),
    announceResult: (raceNum) =>
      races.filter((race) => race.raceNum === raceNum).forEach((race) => announceFinal(stage, race, true)),
    changeRunners: (raceNum) => {
      const now = stage.now();
      const known = (time: number | null) => time && Math.min(time, now);
      for (const race of races.filter((race) => race.raceNum === raceNum)) {
        for (const runner of race.runners) {
          runner.ScratchedTime = known(runner.ScratchedTime);
          runner.ComesInTime = known(runner.ComesInTime);
        }
        // It may have been the favourite: the next board, which names another one, can be a minute away.
        if (now >= race.opens && now < race.start) send(stage, race, [liveFrame(race, now)]);
      }
    },
    stop,
  };
}

const announceFinal = (stage: OddsStage, race: RacePlan, isOver: boolean) =>
  stage.broadcast('WS_CODE_BROADCAST_FINAL', { ...finalReply(race), isOver });

function playRace(stage: OddsStage, race: RacePlan, last: number, now: number): void {
  send(stage, race, framesSince(race, last, now));
  if (last < race.start && now >= race.start) announceFinal(stage, race, false);
}

function send(stage: OddsStage, race: RacePlan, frames: readonly OddsFrame[]): void {
  for (const frame of frames) stage.broadcastFrame(encodeOddsFrame(frame));
  if (frames.some(({ type }) => type === OddsFrameType.Live))
    stage.broadcast('WS_CODE_BROADCAST_ODDS_CHANGE_POPOVER_UPDATE', { raceNum: race.raceNum });
}

/** What has become known about a race between two moments. */
export function framesSince(race: RacePlan, last: number, now: number): OddsFrame[] {
  if (last >= race.start || now < race.opens) return [];
  const untilStart = race.start - now;
  const frames: OddsFrame[] = [];
  const moves = movesFrame(race, now, last);
  if (moves.moves.length > 0) frames.push(moves);
  const overseas = overseasFrame(race, now, last);
  if (overseas.items.length > 0) frames.push(overseas);
  if (isDue(race, pace(untilStart), last, now)) frames.push(liveFrame(race, now));
  if (untilStart < 30 * MINUTE && isDue(race, 2 * MINUTE, last, now))
    frames.push(...historyFrames(race, now));
  return frames;
}

/** Milliseconds between two boards of a race. */
function pace(untilStart: number): number {
  if (untilStart < 5 * MINUTE) return 2 * SECOND;
  if (untilStart < 30 * MINUTE) return 5 * SECOND;
  return untilStart < 120 * MINUTE ? 15 * SECOND : 60 * SECOND;
}

/** Counted back from the start, so that the final odds go out on time and the races don't all speak at once. */
function isDue(race: RacePlan, every: number, last: number, now: number): boolean {
  const beats = (time: number) => Math.floor(Math.max(0, race.start - time) / every);
  return now >= race.start || beats(last) !== beats(now);
}
