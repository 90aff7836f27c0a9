/**
 * The fixed-size records inside the odds frames. Every number is stored most significant byte first; odds are
 * whole tenths, changes whole percent, times milliseconds since 1970.
 */

/** One runner or pair of a pool with its odds now, two minutes ago and ten minutes ago. */
export interface OddChangeRecord {
  type: number;
  horse1: number;
  /** The same as `horse1` in a pool of single runners. */
  horse2: number;
  prevOdd: number;
  prev10MinOdd: number;
  odd: number;
  oddChange: number;
  oddChange10Min: number;
  /** Money in thousands of dollars, here and in the two fields below. */
  betMoney: number;
  betMoneyCurrent: number;
  betMoney10Min: number;
  /** The racing authority's own colour, -1 to 5. */
  viraColour: number;
}

/** One notable move at one instant. */
export interface SharpMoveRecord {
  poolId: number;
  id: number;
  horse1: number;
  /** 0 in a pool of single runners. */
  horse2: number;
  odd: number;
  prevOdd: number;
  oddChange: number;
  oddChangeType: number;
  time: number;
  betMoney: number;
  betMoneyChange: number;
  viraColour: number;
}

/** Odds and pool total of one runner or pair, now and before. Its place in the list says whose it is. */
export interface OddsHistoryRecord {
  odd: number;
  /** -1 when there were none. */
  prevOdd: number;
  poolSize: number;
  prevPoolSize: number;
}

export const ODD_CHANGE_SIZE = 23;
export const SHARP_MOVE_SIZE = 29;
export const HISTORY_SIZE = 20;

/** Reads an unsigned number of up to eight bytes; beyond 2^53 it loses its last digits. */
export function readUnsigned(bytes: Uint8Array, start: number, width: number): number {
  let value = 0;
  for (let i = start; i < start + width; i++) value = value * 256 + bytes[i];
  return value;
}

/** Two bytes with a sign. */
export function readShort(bytes: Uint8Array, start: number): number {
  return (((bytes[start] << 8) | bytes[start + 1]) << 16) >> 16;
}

/** Four bytes with a sign. */
export function readInt(bytes: Uint8Array, start: number): number {
  return (bytes[start] << 24) | (bytes[start + 1] << 16) | (bytes[start + 2] << 8) | bytes[start + 3];
}

/** Eight bytes with a sign. */
export function readLong(bytes: Uint8Array, start: number): number {
  return readInt(bytes, start) * 0x1_0000_0000 + readUnsigned(bytes, start + 4, 4);
}

/** One byte as -128 to 127. */
export function toSigned(byte: number): number {
  return (byte << 24) >> 24;
}

function readThree(bytes: Uint8Array, start: number): number {
  return (bytes[start] << 16) | (bytes[start + 1] << 8) | bytes[start + 2];
}

export function readOddChange(bytes: Uint8Array, at: number): OddChangeRecord {
  return {
    type: bytes[at],
    horse1: bytes[at + 1],
    horse2: bytes[at + 2],
    prevOdd: readShort(bytes, at + 3),
    prev10MinOdd: readShort(bytes, at + 5),
    odd: readShort(bytes, at + 7),
    oddChange: readShort(bytes, at + 9),
    oddChange10Min: readShort(bytes, at + 11),
    betMoney: readThree(bytes, at + 13),
    betMoneyCurrent: readThree(bytes, at + 16),
    betMoney10Min: readThree(bytes, at + 19),
    viraColour: toSigned(bytes[at + 22]),
  };
}

export function readSharpMove(bytes: Uint8Array, at: number): SharpMoveRecord {
  return {
    poolId: bytes[at],
    id: readInt(bytes, at + 1),
    horse1: bytes[at + 5],
    horse2: bytes[at + 6],
    odd: readShort(bytes, at + 7),
    prevOdd: readShort(bytes, at + 9),
    oddChange: readShort(bytes, at + 11),
    oddChangeType: bytes[at + 13],
    time: readLong(bytes, at + 14),
    betMoney: readThree(bytes, at + 22),
    betMoneyChange: readThree(bytes, at + 25),
    viraColour: toSigned(bytes[at + 28]),
  };
}

export function readHistory(bytes: Uint8Array, at: number): OddsHistoryRecord {
  return {
    // The top bit of the first byte is a mark of the server and no part of the odds.
    odd: ((bytes[at] & 0x7f) << 8) | bytes[at + 1],
    prevOdd: bytes[at + 2] & 0x80 ? -1 : (bytes[at + 2] << 8) | bytes[at + 3],
    poolSize: readUnsigned(bytes, at + 4, 8),
    prevPoolSize: readUnsigned(bytes, at + 12, 8),
  };
}

/** Puts numbers one behind the other, and refuses one that its place cannot hold. */
export class ByteWriter {
  private bytes = new Uint8Array(1024);
  private length = 0;

  unsigned(value: number, width: number): this {
    if (!Number.isSafeInteger(value) || value < 0 || value >= 256 ** width)
      throw new RangeError(`${value} does not fit into ${width} bytes`);
    this.makeRoom(width);
    for (let i = this.length + width - 1, rest = value; i >= this.length; i--, rest = Math.floor(rest / 256))
      this.bytes[i] = rest % 256;
    this.length += width;
    return this;
  }

  /** A number with a sign, in one, two or four bytes. */
  signed(value: number, width: 1 | 2 | 4): this {
    const range = 256 ** width;
    if (value < -range / 2 || value >= range / 2)
      throw new RangeError(`${value} does not fit into ${width} bytes`);
    return this.unsigned(value < 0 ? value + range : value, width);
  }

  finish(): Uint8Array {
    return this.bytes.slice(0, this.length);
  }

  private makeRoom(width: number): void {
    if (this.length + width <= this.bytes.length) return;
    const larger = new Uint8Array(this.bytes.length * 2);
    larger.set(this.bytes);
    this.bytes = larger;
  }
}

export function writeOddChange(out: ByteWriter, record: OddChangeRecord): void {
  out.unsigned(record.type, 1).unsigned(record.horse1, 1).unsigned(record.horse2, 1);
  out.signed(record.prevOdd, 2).signed(record.prev10MinOdd, 2).signed(record.odd, 2);
  out.signed(record.oddChange, 2).signed(record.oddChange10Min, 2);
  out.unsigned(record.betMoney, 3).unsigned(record.betMoneyCurrent, 3).unsigned(record.betMoney10Min, 3);
  out.signed(record.viraColour, 1);
}

export function writeSharpMove(out: ByteWriter, record: SharpMoveRecord): void {
  out.unsigned(record.poolId, 1).signed(record.id, 4);
  out.unsigned(record.horse1, 1).unsigned(record.horse2, 1);
  out.signed(record.odd, 2).signed(record.prevOdd, 2).signed(record.oddChange, 2);
  out.unsigned(record.oddChangeType, 1).unsigned(record.time, 8);
  out.unsigned(record.betMoney, 3).unsigned(record.betMoneyChange, 3).signed(record.viraColour, 1);
}

export function writeHistory(out: ByteWriter, record: OddsHistoryRecord): void {
  if (record.odd > 0x7fff || record.prevOdd > 0x7fff)
    throw new RangeError('odds of the history fit into 15 bits');
  out.unsigned(record.odd, 2).unsigned(record.prevOdd < 0 ? 0x8000 : record.prevOdd, 2);
  out.unsigned(record.poolSize, 8).unsigned(record.prevPoolSize, 8);
}
