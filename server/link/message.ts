import { constants, deflateRawSync } from 'node:zlib';
import { type WebSocket } from 'ws';

/** Bytes. Odds go out at half their size, pages of the change log at a tenth; short messages gain nothing. */
const PACKED_FROM = 1024;
const [TEXT, BINARY, PACKED, WHOLE] = [1, 2, 0x40, 0x80];

/**
 * A message as it goes over the line, made once however many get it. The library behind the sockets would pack it anew
 * for each of them, in the threads that also check passwords, and keep a quarter of a megabyte for each to do so.
 */
export class Message {
  private readonly plain: Buffer;
  private readonly packed: Buffer;

  constructor(data: string | Uint8Array) {
    const kind = WHOLE | (typeof data === 'string' ? TEXT : BINARY);
    const bytes = Buffer.from(data);
    this.plain = framed(kind, bytes);
    this.packed = bytes.length < PACKED_FROM ? this.plain : framed(kind | PACKED, pack(bytes));
  }

  bytesFor(socket: WebSocket): Buffer {
    return socket.extensions ? this.packed : this.plain;
  }
}

function pack(bytes: Buffer): Buffer {
  // The last four bytes are always the same, and are left out.
  return deflateRawSync(bytes, { finishFlush: constants.Z_SYNC_FLUSH }).subarray(0, -4);
}

/** In front stand its kind and its length, which takes two bytes or eight when it does not fit into seven bits. */
function framed(kind: number, bytes: Buffer): Buffer {
  const { length } = bytes;
  const head = Buffer.alloc(length < 126 ? 2 : length < 0x10000 ? 4 : 10);
  head[0] = kind;
  head[1] = length < 126 ? length : length < 0x10000 ? 126 : 127;
  if (head.length === 4) head.writeUInt16BE(length, 2);
  if (head.length === 10) head.writeBigUInt64BE(BigInt(length), 2);
  return Buffer.concat([head, bytes]);
}
