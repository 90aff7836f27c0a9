/*
 * Checks that the binary odds frames survive the trip through encoder and decoder, and that
 * damaged input or unfit numbers are refused. The sample frames feed a shared suite that encodes
 * each one, decodes it and compares. Such a round trip would miss a mistake made alike in writer
 * and reader, so handwritten bytes pin the record layouts separately. Decoding must fail with
 * OddsFrameError, encoding with RangeError.
 */
import { describe, expect, it } from 'vitest';
import {
  OddsFrameError,
  decodeOddsFrame,
  encodeOddsFrame,
  frameFromBase64,
  frameToBase64,
  type OddsFrame,
} from './odds-frames';
import { readHistory, readOddChange, readSharpMove } from './odds-records';

const time = 1_800_000_000_123;
const raceId = 70_001;
/**
 * Several values sit at the edge of their fields: 32767 is the highest signed 16-bit number,
 * 16,777,215 fills three bytes, and -1 is stored as 0xff.
 */
const odd = {
  type: 3,
  horse1: 3,
  horse2: 11,
  prevOdd: 300,
  prev10MinOdd: 0,
  odd: 32767,
  oddChange: -20,
  oddChange10Min: 150,
  betMoney: 70_000,
  betMoneyCurrent: 16_777_215,
  betMoney10Min: 0,
  viraColour: -1,
};
const move = {
  poolId: 1,
  id: 70_000,
  horse1: 7,
  horse2: 0,
  odd: 45,
  prevOdd: 60,
  oddChange: -25,
  oddChangeType: 3,
  time,
  betMoney: 51,
  betMoneyChange: 20,
  viraColour: 5,
};
const many = <T>(count: number, item: T) => Array.from({ length: count }, () => item);

const frames: Record<string, OddsFrame> = {
  // 182 ordered pairs and more: the count does not fit into one byte
  live: {
    type: 1,
    raceNum: 9,
    time,
    raceId,
    isFinal: true,
    pools: [
      { pool: 1, total: 4_000_000, odds: [] },
      { pool: 18, total: 0, odds: many(300, odd) },
    ],
  },
  'sharp moves': { type: 2, raceNum: 1, time, raceId, moves: [move, { ...move, horse2: 9 }] },
  history: {
    type: 3,
    raceNum: 2,
    time,
    raceId,
    column: 5,
    dividend: 10,
    runners: 14,
    pools: [
      {
        pool: 1,
        entries: [
          { odd: 40, prevOdd: 50, poolSize: 2 ** 45, prevPoolSize: 1_800_000 },
          { odd: 300, prevOdd: -1, poolSize: 0, prevPoolSize: 0 },
        ],
      },
    ],
  },
  overseas: {
    type: 4,
    raceNum: 3,
    time,
    raceId,
    items: [{ num: 14, secondsBefore: 120, w: 3, p: 0, version: 2 }],
  },
};

describe.each(Object.entries(frames))('a frame of %s', (_, frame) => {
  const bytes = encodeOddsFrame(frame);

  it('comes back as it was sent, as bytes and as Base64', () => {
    expect(decodeOddsFrame(bytes)).toEqual(frame);
    expect(frameFromBase64(frameToBase64(bytes))).toEqual(bytes);
  });

  it('is refused whole when it is cut or too long', () => {
    // Below 15 bytes the header check refuses the frame, beyond that the walk does when a read
    // would pass the end. The cap of 200 keeps the live frame, nearly 7,000 bytes long, from being
    // tried at every length.
    for (let length = 0; length < Math.min(bytes.length, 200); length++)
      expect(() => decodeOddsFrame(bytes.subarray(0, length))).toThrow(OddsFrameError);
    expect(() => decodeOddsFrame(Uint8Array.of(...bytes, 0))).toThrow(OddsFrameError);
  });
});

// Three head bytes and 14 zeros make 17 bytes, enough for the header and an empty body of type 1
// or 2. So the named fault is the only reason for refusal, not a short frame.
it.each([
  ['an unknown version', [1, 1, 1]],
  ['an unknown type', [2, 5, 1]],
  ['race number 0', [2, 2, 0]],
])('refuses %s', (_, head) => {
  expect(() => decodeOddsFrame(Uint8Array.of(...head, ...many(14, 0)))).toThrow(OddsFrameError);
});

it('reads a record where the layout puts its fields', () => {
  // 0xff, 0xe7 is -25 in two signed bytes, and 0, 1, 2 is 258. The extra byte in front proves that
  // the reader honours its offset.
  const oddBytes = [1, 7, 7, 0, 60, 0, 90, 0, 45, 0xff, 0xe7, 0xff, 0xce, 0, 1, 2, 0, 0, 9, 1, 0, 0, 3];
  expect(readOddChange(Uint8Array.from([0, ...oddBytes]), 1)).toEqual({
    type: 1,
    horse1: 7,
    horse2: 7,
    prevOdd: 60,
    prev10MinOdd: 90,
    odd: 45,
    oddChange: -25,
    oddChange10Min: -50,
    betMoney: 258,
    betMoneyCurrent: 9,
    betMoney10Min: 65_536,
    viraColour: 3,
  });
  const moveBytes = [
    2, 0, 0, 1, 0, 4, 9, 0, 44, 0, 49, 0xff, 0xf6, 4, 0, 0, 1, 0, 0, 0, 0, 5, 0, 0, 51, 0, 0, 1, 0xff,
  ];
  expect(readSharpMove(Uint8Array.from(moveBytes), 0)).toEqual({
    poolId: 2,
    id: 256,
    horse1: 4,
    horse2: 9,
    odd: 44,
    prevOdd: 49,
    oddChange: -10,
    oddChangeType: 4,
    time: 2 ** 40 + 5,
    betMoney: 51,
    betMoneyChange: 1,
    viraColour: -1,
  });
  // 0x81 loses its top bit, which leaves 1 * 256 + 44 = 300. The top bit of 0x80 makes the
  // previous odds -1, whatever follows.
  const history = [0x81, 0x2c, 0x80, 1, 0, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 0, 0, 0, 9];
  expect(readHistory(Uint8Array.from(history), 0)).toEqual({
    odd: 300,
    prevOdd: -1,
    poolSize: 256,
    prevPoolSize: 9,
  });
});

it('refuses to write a number that its field cannot hold', () => {
  const tooLong = { ...odd, odd: 40_000 };
  const frame = { ...frames['live'], pools: [{ pool: 1, total: 0, odds: [tooLong] }] } as OddsFrame;
  expect(() => encodeOddsFrame(frame)).toThrow(RangeError);
});
