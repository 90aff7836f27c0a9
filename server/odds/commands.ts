import { SERVER_ERRORS } from '#protocol/commands';
import { encodeOddsFrame, frameToBase64, type OddsFrame } from '#protocol/odds-frames';
import { type FinalOddsReply, type OddsFramesReply } from '#protocol/odds-replies';
import { Refusal, type CommandHandlers, type Payload } from '../commands/handler';
import { integer, optionalText } from '../commands/payload';
import { wallTime } from '../season/clock';
import { finalOdds, historyFrames, liveFrame, movesFrame, overseasFrame } from './frames';
import { type RacePlan } from './race-plan';

/** Answers to the odds commands: what the socket has been told so far, for an app that comes late. */
export function oddsCommands(races: readonly RacePlan[], now: () => number): CommandHandlers {
  const raceOf = (payload: Payload, field: 'raceId' | 'raceNum' = 'raceId') => {
    const wanted = integer(payload, field);
    return races.find((race) => race[field] === wanted);
  };
  // A race without a market, such as one of the next meeting, has no frames: that is no error.
  const forRace = (framesOf: (race: RacePlan, time: number) => OddsFrame[]) => (payload: Payload) => {
    const race = raceOf(payload);
    return framesReply(race ? framesOf(race, now()) : []);
  };

  return {
    WS_CODE_GET_LAST_ODDS_BINARY_REQUEST: forRace((race, time) => [
      liveFrame(race, time),
      movesFrame(race, time),
    ]),
    WS_CODE_GET_LAST_ODDS_REQUEST: (payload) => {
      const race = raceOf(payload);
      return { result: true, odds: race ? liveFrame(race, now()) : null };
    },
    WS_CODE_GET_CURRENT_ODDS_REQUEST: () => framesReply(races.map((race) => liveFrame(race, now()))),
    WS_CODE_GET_BEFORE_TEN_MIN_ODDS_CHANGE_REQUEST: forRace(historyFrames),
    WS_CODE_GET_BINARY_ODDS_CHANGE_RECORD_REQUEST: forRace((race, time) => [movesFrame(race, time)]),
    WS_CODE_GET_ODDS_CHANGE_RECORD_REQUEST: (payload) => {
      const race = raceOf(payload);
      return { result: true, moves: race ? movesFrame(race, now()).moves : [] };
    },
    WS_CODE_GET_OVERSEAS_SCORE: (payload) => {
      // A day asks for the whole meeting, a day and time for one race.
      const raceTime = optionalText(payload, 'raceTime') ?? '';
      const asked = races.filter((race) => wallTime(race.start).startsWith(raceTime));
      return framesReply(asked.map((race) => overseasFrame(race, now())));
    },
    WS_CODE_BROADCAST_FINAL: (payload) => {
      const race = raceOf(payload, 'raceNum');
      if (!race) throw new Refusal(SERVER_ERRORS.notFound);
      return finalReply(race);
    },
  };
}

export function finalReply(race: RacePlan): FinalOddsReply {
  return { result: true, raceId: race.raceId, raceNum: race.raceNum, finalOdds: finalOdds(race) };
}

function framesReply(frames: OddsFrame[]): OddsFramesReply {
  return { result: true, frames: frames.map((frame) => frameToBase64(encodeOddsFrame(frame))) };
}
