import { type CommandHandlers } from './commands/handler';
import { type Season } from './racing/season';

/** What the odds player gets of the server it plays on. */
export interface OddsStage {
  readonly season: Season;
  now(): number;
  /** Sends one binary frame to every signed-in socket. */
  broadcastFrame(frame: Uint8Array): void;
  /** Sends one JSON broadcast, by the name of its code, to every signed-in socket. */
  broadcast(
    code: 'WS_CODE_BROADCAST_FINAL' | 'WS_CODE_BROADCAST_ODDS_CHANGE_POPOVER_UPDATE',
    payload: object,
  ): void;
}

export interface OddsPlayer {
  /** Answers to the odds commands; they join the command table. */
  readonly commands: CommandHandlers;
  /** Tells everyone who listens that there is news of a race that was run. */
  announceResult(raceNum: number): void;
  /** What was planned for the runners of a race has become known, perhaps before its hour. */
  changeRunners(raceNum: number): void;
  stop(): void;
}
