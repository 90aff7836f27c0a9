/**
 * A small TrueType font of plain signs, for the web page that the app shows in a frame: such pages name their signs by
 * the codes of a well-known icon font, which would have to come from another host.
 */
type Point = readonly [x: number, y: number];

const EM = 1024;
/** How far the signs reach below the line of the text. */
const DESCENT = 128;
/**
 * 896 units lie above the line of the text and 128 below, together one EM.
 */
const ASCENT = EM - DESCENT;
/** The signs are drawn like the app's own: 24 by 24, with a pen of 2. */
const SCALE = EM / 24;
/**
 * Half the width of a stroke: contoursOf goes this far to both sides of a line and past both its
 * ends.
 */
const PEN = 1.15;

/** By code: lines from point to point, or one filled outline. */
const SIGNS: Record<number, { lines?: string[]; area?: string }> = {
  0xf00c: { lines: ['5,12.5 9.5,17 19,7.5'] },
  0xf00d: { lines: ['6,6 18,18', '18,6 6,18'] },
  0xf04b: { area: '7,4 20,12 7,20' },
  0xf053: { lines: ['15,5 8,12 15,19'] },
  0xf054: { lines: ['9,5 16,12 9,19'] },
  0xf067: { lines: ['12,5 12,19', '5,12 19,12'] },
  0xf068: { lines: ['5,12 19,12'] },
  0xf077: { lines: ['5,15 12,8 19,15'] },
  0xf078: { lines: ['5,9 12,16 19,9'] },
  0xf08e: { lines: ['13,4 20,4 20,11', '20,4 11,13', '18,14 18,20 4,20 4,6 10,6'] },
  0xf0c9: { lines: ['4,7 20,7', '4,12 20,12', '4,17 20,17'] },
};
/** Other codes for the same signs. */
const ALIASES: Record<number, number> = {
  0xf104: 0xf053,
  0xf105: 0xf054,
  0xf106: 0xf077,
  0xf107: 0xf078,
  0xf35d: 0xf08e,
};

/**
 * Glyph 0 is the empty one that stands for unknown codes, so the sign at position i of `codes` is
 * glyph i + 1. An alias takes the glyph of its target: 0xf104 leads to 0xf053, at position 3, and
 * so to glyph 4.
 */
export function iconFont(): Buffer {
  const codes = Object.keys(SIGNS).map(Number);
  const glyphs = [Buffer.alloc(0), ...codes.map((code) => glyph(contoursOf(SIGNS[code]!)))];
  const glyphOf = (code: number) => codes.indexOf(ALIASES[code] ?? code) + 1;
  // Ascending order is a must: cmap is searched by halves, and os2 takes the first and last entry
  // as the range.
  const all = [...codes, ...Object.keys(ALIASES).map(Number)].sort((a, b) => a - b);
  // One offset more than there are glyphs, since the length of a glyph is the distance to the next
  // offset.
  const offsets = glyphs.reduce((starts, { length }) => [...starts, starts.at(-1)! + length], [0]);
  // Tags stand in ascending order, capitals first, as the directory of a font requires; font()
  // keeps the order given here. The 64 and 16 in `maxp` are the most points and contours a glyph
  // may have. The largest sign, 0xf08e, has 7 strokes and so 28 points.
  const tables: Record<string, Buffer> = {
    'OS/2': os2(all),
    cmap: cmap(all.map((code) => [code, glyphOf(code)])),
    glyf: Buffer.concat(glyphs),
    head: u16(1, 0, 1, 0, 0, 0, 0x5f0f, 0x3cf5, 0, EM, ...zeros(8), 0, -DESCENT, EM, ASCENT, 0, 8, 2, 1, 0),
    hhea: u16(1, 0, ASCENT, -DESCENT, 0, EM, 0, 0, EM, 1, ...zeros(7), glyphs.length),
    hmtx: u16(...glyphs.flatMap((data) => [EM, data.length ? data.readInt16BE(2) : 0])),
    loca: u32(...offsets),
    maxp: u16(1, 0, glyphs.length, 64, 16, 0, 0, 2, ...zeros(8)),
    name: names('Signs'),
    post: u16(3, ...zeros(15)),
  };
  return font(tables);
}

/** Each stretch of a line is an area of its own; where they overlap, they are filled all the same. */
function contoursOf({ lines = [], area }: (typeof SIGNS)[number]): Point[][] {
  const pointsOf = (text: string) =>
    text.split(' ').map((pair) => pair.split(',').map(Number) as never as Point);
  const stretches = lines
    .map(pointsOf)
    .flatMap((points) => points.slice(1).map((to, i) => [points[i]!, to] as const));
  // Each stretch becomes a rectangle: 5,12 to 19,12 gives corners from 3.85,10.85 to 20.15,13.15.
  // All of them turn the same way, whatever the direction of the line, so overlaps add up instead
  // of cutting holes.
  const strokes = stretches.map(([[x1, y1], [x2, y2]]) => {
    // Neighbouring points must differ, as a length of 0 would make the corners NaN.
    const length = Math.hypot(x2 - x1, y2 - y1);
    const [dx, dy] = [((x2 - x1) / length) * PEN, ((y2 - y1) / length) * PEN];
    return [
      [x1 - dx + dy, y1 - dy - dx],
      [x2 + dx + dy, y2 + dy - dx],
      [x2 + dx - dy, y2 + dy + dx],
      [x1 - dx - dy, y1 - dy + dx],
    ] as Point[];
  });
  return [...strokes, ...(area ? [pointsOf(area)] : [])];
}

function glyph(contours: Point[][]): Buffer {
  // Fonts count upwards.
  const points = contours
    .flat()
    .map(([x, y]) => [Math.round(x * SCALE), Math.round(ASCENT - y * SCALE)] as const);
  const [xs, ys] = [points.map(([x]) => x), points.map(([, y]) => y)];
  // Ends are indices of last points, hence the start at -1: two contours of four points end at 3
  // and 7.
  let last = -1;
  const ends = contours.map(({ length }) => (last += length));
  // Coordinates are stored as differences, the first one from 0: 164, 860, 860, 164 becomes 164,
  // 696, 0, -696.
  const steps = (values: number[]) => values.map((value, i) => value - (values[i - 1] ?? 0));
  const box = [Math.min(...xs), Math.min(...ys), Math.max(...xs), Math.max(...ys)];
  // A flag of 1 marks a point on the outline whose differences take two bytes each, which is why
  // both lists can be written with u16.
  const data = Buffer.concat([
    u16(contours.length, ...box, ...ends, 0),
    Buffer.from(points.map(() => 1)),
    u16(...steps(xs), ...steps(ys)),
  ]);
  return padded(data);
}

function cmap(glyphs: [code: number, glyph: number][]): Buffer {
  // One segment a sign, and the last that ends them all.
  const count = glyphs.length + 1;
  const codes = [...glyphs.map(([code]) => code), 0xffff];
  // The shift is added to the code modulo 65536: for 0xf00c and glyph 1 it is stored as 4085, and
  // 61452 + 4085 wraps to 1. The closing 0xffff with shift 1 wraps to glyph 0.
  const shifts = [...glyphs.map(([code, index]) => index - code), 1];
  const power = 2 ** Math.floor(Math.log2(count));
  // Helpers for the binary search: 17 segments give 34, 32, 4 and 2.
  const search = [count * 2, power * 2, Math.log2(power), (count - power) * 2];
  const table = u16(4, 16 + count * 8, 0, ...search, ...codes, 0, ...codes, ...shifts, ...zeros(count));
  return Buffer.concat([u16(0, 1, 3, 1), u32(12), table]);
}

function names(family: string): Buffer {
  const texts = [family, 'Regular', family, family, '1', family];
  const ids = [1, 2, 3, 4, 5, 6];
  // Node writes UTF-16 with the low byte first, while the font wants the high byte first.
  const encoded = texts.map((text) => Buffer.from(text, 'utf16le').swap16());
  let offset = 0;
  const records = encoded.flatMap(({ length }, i) => {
    // The offset has already moved past this text, so its start is `offset - length`: 0 for the
    // first, 10 for the second.
    offset += length;
    return [3, 1, 0x409, ids[i]!, length, offset - length];
  });
  return Buffer.concat([u16(0, ids.length, 6 + records.length * 2, ...records), ...encoded]);
}

function os2(codes: number[]): Buffer {
  const [first, last] = [codes[0]!, codes.at(-1)!];
  const size = [EM / 2, EM / 2, 0, 0, EM / 2, EM / 2, 0, EM / 2, 50, EM / 4, 0];
  const panoseAndRanges = zeros(5 + 8);
  return u16(
    4,
    EM,
    400,
    5,
    0,
    ...size,
    ...panoseAndRanges,
    0,
    0,
    64,
    first,
    last,
    ASCENT,
    -DESCENT,
    0,
    ASCENT,
    DESCENT,
    ...zeros(4),
    0,
    0,
    0,
    0,
    1,
  );
}

function font(tables: Record<string, Buffer>): Buffer {
  const entries = Object.entries(tables);
  const power = 2 ** Math.floor(Math.log2(entries.length));
  const head = u16(1, 0, entries.length, power * 16, Math.log2(power), (entries.length - power) * 16);
  let offset = 12 + entries.length * 16;
  // The record holds the true length, but the next table starts after the padding, on a multiple
  // of four.
  const directory = entries.map(([tag, { length }], i) => {
    const record = Buffer.concat([Buffer.from(tag), u32(sumOf(entries[i]![1]), offset, length)]);
    offset += padded(entries[i]![1]).length;
    return record;
  });
  return Buffer.concat([head, ...directory, ...entries.map(([, table]) => padded(table))]);
}

const zeros = (count: number) => Array<number>(count).fill(0);

function u16(...values: number[]): Buffer {
  const bytes = Buffer.alloc(values.length * 2);
  // The mask turns negative values into two's complement, -128 into 0xff80; without it the write
  // would throw.
  values.forEach((value, i) => bytes.writeUInt16BE(value & 0xffff, i * 2));
  return bytes;
}

function u32(...values: number[]): Buffer {
  const bytes = Buffer.alloc(values.length * 4);
  values.forEach((value, i) => bytes.writeUInt32BE(value >>> 0, i * 4));
  return bytes;
}

/**
 * Fills up to a multiple of four: 5 bytes get 3 more, 8 get none.
 */
const padded = (data: Buffer) => Buffer.concat([data, Buffer.alloc(-data.length & 3)]);

function sumOf(table: Buffer): number {
  const data = padded(table);
  let sum = 0;
  for (let i = 0; i < data.length; i += 4) sum = (sum + data.readUInt32BE(i)) >>> 0;
  return sum;
}
