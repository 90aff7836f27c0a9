import { type OddsFrame, OddsFrameType } from '#protocol/odds-frames';
import { type OverseasSnapshot } from '#app/providers/data/racing-data/queries/odds-storage';
import { applyHistory, applyLiveOdds } from './live-odds';
import { type OddsState } from './odds-in-memory';
import { applyOverseasOdds } from './overseas-odds';
import { applySharpMoves, settingsFor } from './sharp-moves';

/** What others must hear of a frame. */
export interface FrameChange {
  raceNum: number;
  hasNewMoves: boolean;
  /** New overseas rankings, to be stored. */
  overseas: OverseasSnapshot[];
}

/** Takes a frame into the engine's state; null when it is late or of a race that the engine doesn't hold. */
export function applyFrame(state: OddsState, received: OddsFrame): FrameChange | null {
  const { raceId, time } = received;
  // When races change numbers, the server goes by the new ones before the device knows of it.
  const raceNum = state.raceIds.indexOf(raceId) + 1;
  if (!raceNum) return null;
  const frame = { ...received, raceNum };
  const change: FrameChange = { raceNum, hasNewMoves: false, overseas: [] };
  state.settingsMore2Hr = settingsFor(state, raceId, time);
  switch (frame.type) {
    case OddsFrameType.Live:
      if (time < (state.oddsTimes[raceNum - 1] ?? 0)) return null;
      state.oddsTimes[raceNum - 1] = time;
      applyLiveOdds(state, frame);
      break;
    case OddsFrameType.SharpMoves:
      change.hasNewMoves = applySharpMoves(state, frame);
      break;
    case OddsFrameType.History:
      applyHistory(state, frame);
      break;
    case OddsFrameType.Overseas:
      change.overseas = applyOverseasOdds(state, frame);
  }
  state.updatedTime = new Date(time);
  return change;
}
