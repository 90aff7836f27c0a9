/*
 * Draws an owner's jacket and cap and keeps the Base64 text for the next call. Inks and patterns
 * follow from the owner's number alone, so the same number gives the same picture. `REGIONS` is
 * computed once on loading and tells which part each fine dot belongs to; `draw` colours the dots
 * and `add` averages them into pixels. The finished canvas is encoded as PNG or, for one owner, as
 * GIF.
 */
import { Canvas, colour, type Colour } from './canvas';

const INKS =
  '#c8102e #1d4ea3 #14284b #f7c600 #00843d #f6f4ec #1c1c1c #f2761b #6a3d9a #f49ac1 #7cc4e8 #7a1f2b #9aa3ab #8fce00'
    .split(' ')
    .map(colour);
const OUTLINE = colour('#3a3a3a');
const SIZE = 48;
/**
 * Fine dots per pixel in each direction, so four dots make up a pixel.
 */
const FINE = 2;

/** Which of two inks a place has; x and y run from 0 to 1 over the jacket. */
type Pattern = (x: number, y: number) => boolean;

/**
 * True picks the second ink. `draw` chooses with fixed remainders of 12, 5 and 5, which must match
 * the lengths of these three lists.
 */
const BODIES: Pattern[] = [
  () => false,
  (_, y) => (y * 5) % 2 > 1,
  (x) => ((x - 0.35) * 20) % 2 > 1,
  (x) => x > 0.5,
  (x, y) => x > 0.5 !== y > 0.62,
  (x, y) => Math.abs(x - 0.5) * 1.3 + Math.abs(y - 0.62) < 0.17,
  (x, y) => Math.hypot(((x * 8) % 1) - 0.5, ((y * 8) % 1) - 0.5) < 0.32,
  (x, y) => Math.abs(y - 0.5 - Math.abs(x - 0.5) * 0.9) < 0.06,
  (x, y) => Math.abs(x - 0.33 - (y - 0.32) * 0.52) < 0.06,
  (x, y) => Math.abs(Math.abs(x - 0.5) - Math.abs(y - 0.62) * 0.5) < 0.04,
  (x, y) => (Math.floor(x * 10) + Math.floor(y * 10)) % 2 === 0,
  (x, y) => Math.hypot(x - 0.5, y - 0.58) < 0.1,
];
const SLEEVES: Pattern[] = [
  () => false,
  () => true,
  (_, y) => (y * 9) % 2 > 1,
  (_, y) => y > 0.52 && y < 0.62,
  BODIES[6],
];
const CAPS: Pattern[] = [
  () => false,
  () => true,
  (x) => x > 0.5,
  (x) => ((x - 0.35) * 14) % 2 > 1,
  (_, y) => y > 0.13,
];

const made = new Map<number, string>();

/** The colours of an owner: a jacket under a cap, as Base64. */
export function silks(owner: number): string {
  let picture = made.get(owner);
  // Owner 9 gets a GIF and the others PNG. The text carries no media type, so a reader has to tell
  // the format from the bytes.
  if (!picture)
    made.set(owner, (picture = (owner === 9 ? gif(draw(owner)) : draw(owner).png()).toString('base64')));
  return picture;
}

function draw(owner: number): Canvas {
  const first = INKS[owner % INKS.length];
  // The offset runs from 1 to 13 with 14 inks, so the second ink is a different entry from the
  // first. Owner 16 has entry 2 first and (16 + 1 + 1) % 14 = 4 second.
  const second = INKS[(owner + 1 + (Math.floor(owner / INKS.length) % (INKS.length - 1))) % INKS.length];
  // The factors share no divisor with the list lengths, so successive owners go through every
  // pattern. Owner 16 gets body 4, sleeves 3 and cap 1.
  const patterns = [BODIES[(owner * 7) % 12], SLEEVES[(owner * 3) % 5], CAPS[(owner * 11) % 5]];
  const canvas = new Canvas(SIZE, SIZE);
  const fine = SIZE * FINE;
  for (let y = 0; y < fine; y++) {
    for (let x = 0; x < fine; x++) {
      const part = REGIONS[y * fine + x];
      if (!part) continue;
      const ink = part === 4 ? OUTLINE : patterns[part - 1](x / fine, y / fine) ? second : first;
      add(canvas, Math.floor(x / FINE), Math.floor(y / FINE), ink);
    }
  }
  return canvas;
}

/** One of the fine dots that make up a pixel. */
function add({ pixels, width }: Canvas, x: number, y: number, ink: Colour): void {
  const at = (y * width + x) * 4;
  // The opacity doubles as a counter: two dots are stored as 128, and 128 / 255 * 4 rounds back to
  // 2. The colour is the mean of the dots so far, so empty dots at an edge do not darken it.
  const before = Math.round((pixels[at + 3] / 255) * FINE * FINE);
  for (let i = 0; i < 3; i++) pixels[at + i] = (pixels[at + i] * before + ink[i]) / (before + 1);
  pixels[at + 3] = ((before + 1) / (FINE * FINE)) * 255;
}

/** 1 body, 2 sleeves, 3 cap, 4 the line around them; the same for every owner. */
const REGIONS = regions();

function regions(): Uint8Array {
  const fine = SIZE * FINE;
  // The order of the tests decides overlaps: cap, then body, then sleeves. The last condition for
  // the body cuts out the neck, which at y = 0.33 is 0.05 wide on each side.
  const inside = (x: number, y: number): number => {
    const side = Math.abs(x - 0.5);
    if (Math.hypot(side / 0.17, (y - 0.24) / 0.2) < 1 && y < 0.24) return 3;
    if (y >= 0.22 && y < 0.27 && x > 0.34 && x < 0.78) return 3;
    if (y > 0.32 && y < 0.95 && side < 0.17 + (y - 0.32) * 0.03 && !(y < 0.38 && side < 0.38 - y)) return 1;
    // The arms hang at a slant from the shoulders.
    const slant = side - 0.17 - (y - 0.34) * 0.5;
    if (y > 0.32 + (side - 0.17) * 0.5 && y < 0.78 - (side - 0.3) * 0.25 && side >= 0.17 && slant > -0.09 && slant < 0.08) return 2; // prettier-ignore
    return 0;
  };
  const parts = Uint8Array.from({ length: fine * fine }, (_, i) =>
    inside((i % fine) / fine, Math.floor(i / fine) / fine),
  );
  // A dot becomes outline when a dot one or two steps away belongs to another part, so the line
  // lies inside the shape. The comparison reads the untouched `parts`; changing them in place
  // would let the line spread.
  return parts.map((part, i) =>
    part && [1, -1, fine, -fine, 2, -2, 2 * fine, -2 * fine].some((step) => parts[i + step] !== part)
      ? 4
      : part,
  );
}

/** The old form of the pictures. Without compression: it fills its codes with plain pixels. */
function gif({ pixels, width, height }: Canvas): Buffer {
  // Six levels for each channel, 51 apart, make the 216 colours of the palette. Entry 255 lies
  // outside them and serves as the transparent one.
  const level = (value: number) => Math.round(value / 51);
  const palette = Buffer.alloc(768);
  for (let i = 0; i < 216; i++) {
    palette.set([Math.floor(i / 36) * 51, (Math.floor(i / 6) % 6) * 51, (i % 6) * 51], i * 3);
  }
  const bytes: number[] = [];
  let [bits, count] = [0, 0];
  const put = (code: number) => {
    // Codes are nine bits wide and packed lowest bit first. Up to seven bits wait in `bits` for
    // the next code.
    bits |= code << count;
    for (count += 9; count >= 8; count -= 8, bits >>>= 8) bytes.push(bits & 255);
  };
  for (let i = 0; i < width * height; i++) {
    // A fresh start before the codes would grow to ten bits.
    if (i % 250 === 0) put(256);
    const [red, green, blue, alpha] = pixels.subarray(i * 4, i * 4 + 4);
    put(alpha < 128 ? 255 : level(red) * 36 + level(green) * 6 + level(blue));
  }
  put(257);
  // Code 257 ends the data; this extra code only pushes out the bits still waiting.
  put(0);
  const blocks = [];
  // GIF data comes in blocks of at most 255 bytes, each led by its length, and a zero length ends
  // them.
  for (let i = 0; i < bytes.length; i += 255) {
    const part = bytes.slice(i, i + 255);
    blocks.push(Buffer.from([part.length, ...part]));
  }
  // Width and height are written as one byte and a zero, so both must stay below 256.
  return Buffer.concat([
    Buffer.from('GIF89a', 'latin1'),
    Buffer.from([width, 0, height, 0, 0xf7, 0, 0]),
    palette,
    Buffer.from([0x21, 0xf9, 4, 1, 0, 0, 255, 0, 0x2c, 0, 0, 0, 0, width, 0, height, 0, 0, 8]),
    ...blocks,
    Buffer.from([0, 0x3b]),
  ]);
}
