import {
  ByteWriter,
  HISTORY_SIZE,
  ODD_CHANGE_SIZE,
  SHARP_MOVE_SIZE,
  readHistory,
  readInt,
  readOddChange,
  readSharpMove,
  readUnsigned,
  writeHistory,
  writeOddChange,
  writeSharpMove,
  type OddChangeRecord,
  type OddsHistoryRecord,
  type SharpMoveRecord,
} from './odds-records';

/**
 * The binary odds frames. Each begins with version, type and race number (one byte each), the server's time
 * (eight bytes) and the race's id (four); what follows depends on the type. Lists carry their length in 16 bits, and
 * every number is stored most significant byte first. The "last odds" replies carry the same frames as Base64 texts.
 */
export const ODDS_FRAME_VERSION = 2;

export const OddsFrameType = { Live: 1, SharpMoves: 2, History: 3, Overseas: 4 } as const;

interface FrameHead {
  /** Race of the meeting, from 1. */
  raceNum: number;
  time: number;
  /** Every meeting has a race of that number. */
  raceId: number;
}

/** The odds of whole pools; a pool that is not in the frame has not changed. */
export interface LiveOddsFrame extends FrameHead {
  type: typeof OddsFrameType.Live;
  /** The odds at the start of the race: none follow. */
  isFinal: boolean;
  pools: { pool: number; /** ten-thousands of dollars */ total: number; odds: OddChangeRecord[] }[];
}

export interface SharpMovesFrame extends FrameHead {
  type: typeof OddsFrameType.SharpMoves;
  moves: SharpMoveRecord[];
}

/** One column of the ten-minute table. */
export interface OddsHistoryFrame extends FrameHead {
  type: typeof OddsFrameType.History;
  /** 0 now, 1 two minutes before, and so on to 5, ten minutes before. */
  column: number;
  /** Divisor that turns the pool totals into bet money. */
  dividend: number;
  runners: number;
  /** Entries in the order of runners, pairs, or, in the forecast pool, ordered pairs. */
  pools: { pool: number; entries: OddsHistoryRecord[] }[];
}

export interface OverseasOddsFrame extends FrameHead {
  type: typeof OddsFrameType.Overseas;
  items: OverseasOddsItem[];
}

export interface OverseasOddsItem {
  num: number;
  secondsBefore: number;
  /** Rankings of the win and the place pool, 0 to 3. */
  w: number;
  p: number;
  /** Regular or frequent item. */
  version: number;
}

export type OddsFrame = LiveOddsFrame | SharpMovesFrame | OddsHistoryFrame | OverseasOddsFrame;

/** A frame that is cut, damaged or of a kind that this version does not know. */
export class OddsFrameError extends Error {
  override readonly name = 'OddsFrameError';
}

/** A frame by another version of this file: server and app don't fit together. */
export class OddsVersionError extends OddsFrameError {}

const HEADER_SIZE = 15;
const OVERSEAS_SIZE = 8;

/** Reads one whole frame, or throws an OddsFrameError: a frame counts whole or not at all. */
export function decodeOddsFrame(bytes: Uint8Array): OddsFrame {
  const walk = new FrameWalk(bytes);
  const version = walk.number(1);
  const type = walk.number(1);
  const raceNum = walk.number(1);
  if (version !== ODDS_FRAME_VERSION) throw new OddsVersionError(`unknown version ${version}`);
  if (raceNum === 0) throw new OddsFrameError('race number 0');
  const frame = readBody(walk, type, { raceNum, time: walk.number(8), raceId: walk.number(4) });
  walk.end();
  return frame;
}

export function encodeOddsFrame(frame: OddsFrame): Uint8Array {
  const out = new ByteWriter();
  out.unsigned(ODDS_FRAME_VERSION, 1).unsigned(frame.type, 1).unsigned(frame.raceNum, 1);
  out.unsigned(frame.time, 8).unsigned(frame.raceId, 4);
  switch (frame.type) {
    case OddsFrameType.Live:
      out.unsigned(frame.isFinal ? 1 : 0, 1).unsigned(frame.pools.length, 1);
      for (const { pool, total, odds } of frame.pools) {
        out.unsigned(pool, 1).unsigned(total, 4).unsigned(odds.length, 2);
        for (const odd of odds) writeOddChange(out, odd);
      }
      break;
    case OddsFrameType.SharpMoves:
      out.unsigned(frame.moves.length, 2);
      for (const move of frame.moves) writeSharpMove(out, move);
      break;
    case OddsFrameType.History:
      out.unsigned(frame.column, 1).unsigned(frame.dividend, 4);
      out.unsigned(frame.runners, 1).unsigned(frame.pools.length, 1);
      for (const { pool, entries } of frame.pools) {
        out.unsigned(pool, 1).unsigned(entries.length, 2);
        for (const entry of entries) writeHistory(out, entry);
      }
      break;
    case OddsFrameType.Overseas:
      out.unsigned(frame.items.length, 2);
      for (const { num, secondsBefore, w, p, version } of frame.items)
        out.unsigned(num, 1).signed(secondsBefore, 4).unsigned(w, 1).unsigned(p, 1).unsigned(version, 1);
  }
  return out.finish();
}

/** Race number of a frame, without reading the rest of it. */
export function raceNumOfFrame(bytes: Uint8Array): number | undefined {
  return bytes[2];
}

/** The same for its `OddsFrameType`. */
export function typeOfFrame(bytes: Uint8Array): number | undefined {
  return bytes[1];
}

export function frameToBase64(bytes: Uint8Array): string {
  let text = '';
  // In pieces, because a call takes only so many arguments.
  for (let at = 0; at < bytes.length; at += 0x2000)
    text += String.fromCharCode(...bytes.subarray(at, at + 0x2000));
  return btoa(text);
}

export function frameFromBase64(text: string): Uint8Array {
  let binary: string;
  try {
    binary = atob(text);
  } catch {
    throw new OddsFrameError('the frame is no Base64 text');
  }
  return Uint8Array.from(binary, (char) => char.charCodeAt(0));
}

function readBody(walk: FrameWalk, type: number, head: FrameHead): OddsFrame {
  switch (type) {
    case OddsFrameType.Live: {
      const isFinal = walk.number(1) === 1;
      const pools = walk.repeat(walk.number(1), () => ({
        pool: walk.number(1),
        total: walk.number(4),
        odds: walk.records(ODD_CHANGE_SIZE, readOddChange),
      }));
      return { type, ...head, isFinal, pools };
    }
    case OddsFrameType.SharpMoves:
      return { type, ...head, moves: walk.records(SHARP_MOVE_SIZE, readSharpMove) };
    case OddsFrameType.History: {
      const column = walk.number(1);
      const dividend = walk.number(4);
      const runners = walk.number(1);
      const pools = walk.repeat(walk.number(1), () => ({
        pool: walk.number(1),
        entries: walk.records(HISTORY_SIZE, readHistory),
      }));
      return { type, ...head, column, dividend, runners, pools };
    }
    case OddsFrameType.Overseas:
      return { type, ...head, items: walk.records(OVERSEAS_SIZE, readOverseasItem) };
    default:
      throw new OddsFrameError(`unknown type ${type}`);
  }
}

function readOverseasItem(bytes: Uint8Array, at: number): OverseasOddsItem {
  return {
    num: bytes[at],
    secondsBefore: readInt(bytes, at + 1),
    w: bytes[at + 5],
    p: bytes[at + 6],
    version: bytes[at + 7],
  };
}

/** Goes through a frame from front to back and stops before it would leave it. */
class FrameWalk {
  private at = 0;

  constructor(private readonly bytes: Uint8Array) {
    if (bytes.length < HEADER_SIZE) throw new OddsFrameError(`only ${bytes.length} bytes`);
  }

  number(width: number): number {
    const start = this.take(width);
    return readUnsigned(this.bytes, start, width);
  }

  records<T>(size: number, read: (bytes: Uint8Array, at: number) => T): T[] {
    const count = this.number(2);
    const start = this.take(count * size);
    const records = new Array<T>(count);
    for (let i = 0; i < count; i++) records[i] = read(this.bytes, start + i * size);
    return records;
  }

  repeat<T>(count: number, read: () => T): T[] {
    return Array.from({ length: count }, read);
  }

  end(): void {
    if (this.at !== this.bytes.length)
      throw new OddsFrameError(`${this.bytes.length - this.at} bytes too many`);
  }

  private take(size: number): number {
    const start = this.at;
    if (start + size > this.bytes.length)
      throw new OddsFrameError(`cut at byte ${this.bytes.length}: ${size} more expected at ${start}`);
    this.at += size;
    return start;
  }
}
