import { type CommandReply } from './commands';

/** Answers every odds command that asks for frames: the same frames as on the socket, as Base64 texts. */
export interface OddsFramesReply extends CommandReply {
  frames: string[];
}

/** Answers a request for the final odds of a race. It is pushed when the race has started, and with its result. */
export interface FinalOddsReply extends CommandReply {
  raceId: number;
  raceNum: number;
  /** Pushed with the result or the dividends: the start is no news any more. */
  isOver?: boolean;
  finalOdds: FinalOdds[];
}

/** How one runner or pair came to its final odds: tenths, and money in thousands of dollars. */
export interface FinalOdds {
  pool: number;
  horseNum1: number;
  /** -1 for a single runner. */
  horseNum2: number;
  odd: number;
  prevOdd: number;
  /** Class of the move of the last two minutes, or hot. */
  colour: number;
  betMoneyPrev: number;
  prevOdd10Min: number;
  colour10Mins: number;
  betMoney10Min: number;
}
