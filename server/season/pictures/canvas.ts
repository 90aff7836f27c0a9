/*
 * Draws shapes into an RGBA pixel array in memory and encodes the result as PNG. Curved and
 * slanted shapes are given as a signed distance to their edge, which `fill` turns into coverage
 * per pixel and `blend` mixes over what is already there. Text is made of strokes, and strokes
 * measure their distance with `toSegment`. Shapes drawn later cover earlier ones, and `png` can be
 * called between them, since it only reads the pixels.
 */
import { crc32, deflateSync } from 'node:zlib';

export type Colour = readonly [red: number, green: number, blue: number];

/**
 * Takes six hex digits after one leading character: "#1d4ea3" gives 29, 78 and 163.
 */
export const colour = (hex: string): Colour =>
  [1, 3, 5].map((i) => parseInt(hex.slice(i, i + 2), 16)) as never;

/** A small picture drawn with soft edges. Nothing is downloaded: all pictures of the season are made here. */
export class Canvas {
  /**
   * Four bytes a pixel, row after row from the top. The clamped array rounds and limits what is
   * stored, so the drawing code can assign fractions.
   */
  readonly pixels: Uint8ClampedArray;

  constructor(
    readonly width: number,
    readonly height: number,
    background?: Colour,
  ) {
    this.pixels = new Uint8ClampedArray(width * height * 4);
    if (background) this.area(0, 0, width, height, background);
  }

  blend(x: number, y: number, [red, green, blue]: Colour, alpha: number): void {
    if (alpha <= 0 || x < 0 || y < 0 || x >= this.width || y >= this.height) return;
    const { pixels } = this;
    const at = (y * this.width + x) * 4;
    // What still shows of the old pixel. Half-covering ink on an opaque pixel gives 0.5 + 0.5 = 1,
    // an even mix; on an empty pixel it gives 0.5 + 0, so the ink keeps its pure colour at half
    // opacity. `total` cannot be zero because an alpha of zero or less has already returned.
    const under = (pixels[at + 3] / 255) * (1 - alpha);
    const total = alpha + under;
    pixels[at] = (red * alpha + pixels[at] * under) / total;
    pixels[at + 1] = (green * alpha + pixels[at + 1] * under) / total;
    pixels[at + 2] = (blue * alpha + pixels[at + 2] * under) / total;
    pixels[at + 3] = total * 255;
  }

  /** Fills where `distance` to the edge is negative. */
  fill(
    box: readonly [number, number, number, number],
    ink: Colour,
    distance: (x: number, y: number) => number,
  ): void {
    // One pixel more on each side leaves room for the soft edge, and the loops are clipped to the
    // canvas, so shapes may hang over its border.
    const [left, top, right, bottom] = box.map(Math.round);
    for (let y = Math.max(0, top - 1); y <= Math.min(this.height - 1, bottom + 1); y++) {
      for (let x = Math.max(0, left - 1); x <= Math.min(this.width - 1, right + 1); x++) {
        // Measured at the middle of the pixel: a distance of -0.5 or less covers it fully, 0
        // covers half and 0.5 nothing.
        this.blend(x, y, ink, Math.min(1, 0.5 - distance(x + 0.5, y + 0.5)));
      }
    }
  }

  /** A plain area on whole pixels. */
  area(left: number, top: number, width: number, height: number, ink: Colour): void {
    // One row is built and copied down. This replaces pixels instead of blending and does not
    // clip, so the area must lie within the canvas: too wide a row would run on into the next one.
    const row = new Uint8ClampedArray(width * 4);
    for (let i = 0; i < width; i++) row.set([...ink, 255], i * 4);
    for (let y = top; y < top + height; y++) this.pixels.set(row, (y * this.width + left) * 4);
  }

  ellipse(cx: number, cy: number, rx: number, ry: number, ink: Colour): void {
    const smaller = Math.min(rx, ry);
    // Exact for circles only. With radii 40 and 20, a point 42 to the side of the centre counts as
    // (1.05 - 1) * 20 = 1 away, not 2, so the long ends are a little softer.
    this.fill(
      [cx - rx, cy - ry, cx + rx, cy + ry],
      ink,
      (x, y) => (length((x - cx) / rx, (y - cy) / ry) - 1) * smaller,
    );
  }

  ring(cx: number, cy: number, radius: number, thickness: number, ink: Colour): void {
    // The thickness lies half on each side of the radius: 75 with a thickness of 8 covers 71 to
    // 79.
    const outer = radius + thickness / 2;
    this.fill([cx - outer, cy - outer, cx + outer, cy + outer], ink, (x, y) => {
      return Math.abs(Math.sqrt((x - cx) ** 2 + (y - cy) ** 2) - radius) - thickness / 2;
    });
  }

  box(left: number, top: number, width: number, height: number, radius: number, ink: Colour): void {
    const [cx, cy] = [left + width / 2, top + height / 2];
    this.fill([left, top, left + width, top + height], ink, (x, y) => {
      // Offsets from an inner rectangle that is smaller by the radius on each side. With width 20
      // and radius 4, the middle of the right edge has dx = 10 - 10 + 4 = 4, and 4 - 4 = 0 puts it
      // on the edge.
      const dx = Math.abs(x - cx) - width / 2 + radius;
      const dy = Math.abs(y - cy) - height / 2 + radius;
      return length(Math.max(0, dx), Math.max(0, dy)) + Math.min(0, Math.max(dx, dy)) - radius;
    });
  }

  /** A line through the points, round at its ends. */
  stroke(points: readonly (readonly [number, number])[], thickness: number, ink: Colour): void {
    const half = thickness / 2;
    const [xs, ys] = [points.map(([x]) => x), points.map(([, y]) => y)];
    const around = [
      Math.min(...xs) - half,
      Math.min(...ys) - half,
      Math.max(...xs) + half,
      Math.max(...ys) + half,
    ];
    this.fill(around as never, ink, (x, y) => {
      // Taking the nearest segment makes the whole line one shape, so joints are not blended
      // twice. A single point has no segment, stays at Infinity and draws nothing.
      let nearest = Infinity;
      for (let i = 1; i < points.length; i++)
        nearest = Math.min(nearest, toSegment(x, y, points[i - 1], points[i]));
      return nearest - half;
    });
  }

  /** Figures, "R" and "M", `size` high, around the middle x. */
  text(text: string, middle: number, top: number, size: number, ink: Colour, thickness = size / 6): void {
    const step = size * 0.78;
    // The gap after the last sign is left out of the width. One figure of size 18 counts as 14.04
    // - 4.68 = 9.36 wide and starts 4.68 left of the middle. Signs without a glyph still take up a
    // step.
    let left = middle - (text.length * step - size * 0.26) / 2;
    for (const char of text) {
      for (const line of GLYPHS[char] ?? []) {
        // "022028" splits into 02, 20 and 28, which are the points (0,2), (2,0) and (2,8) in
        // eighths of the size.
        const points = line
          .match(/../g)
          ?.map(([x, y]) => [left + (Number(x) * size) / 8, top + (Number(y) * size) / 8]);
        this.stroke(points as never, thickness, ink);
      }
      left += step;
    }
  }

  png(): Buffer {
    const row = this.width * 4;
    // Each row has one byte in front for its PNG filter. It stays 0, which means unfiltered, and
    // the pixels start one byte later.
    const raw = Buffer.alloc((row + 1) * this.height);
    for (let y = 0; y < this.height; y++) {
      raw.set(this.pixels.subarray(y * row, (y + 1) * row), y * (row + 1) + 1);
    }
    const header = Buffer.alloc(13);
    header.writeUInt32BE(this.width, 0);
    header.writeUInt32BE(this.height, 4);
    // Eight bits a channel and colour type 6, which is RGBA. The three bytes left at 0 choose the
    // standard compression and filtering, without interlacing.
    header.set([8, 6], 8);
    return Buffer.concat([
      Buffer.from([137, 80, 78, 71, 13, 10, 26, 10]),
      chunk('IHDR', header),
      chunk('IDAT', deflateSync(raw, { level: 3 })),
      chunk('IEND', Buffer.alloc(0)),
    ]);
  }
}

/** Strokes on a field four wide and eight high, as pairs of x and y. */
const GLYPHS: Record<string, string[]> = {
  0: ['103041473818070110'],
  1: ['022028'],
  2: ['01103041430848'],
  3: ['011030414334344547381807'],
  4: ['38300545'],
  5: ['40000313344547381807'],
  6: ['413010010718384745341405'],
  7: ['004018'],
  8: ['103041433414030110', '1405071838474534'],
  9: ['443414030110304147381807'],
  R: ['08003041433404', '2448'],
  M: ['0800254048'],
};

/** A part of a PNG file. */
export function chunk(type: string, data: Buffer): Buffer {
  const body = Buffer.concat([Buffer.from(type, 'latin1'), data]);
  const result = Buffer.alloc(body.length + 8);
  // The length counts the data alone, while the checksum also covers the type. Thirteen bytes of
  // data give a part of 25.
  result.writeUInt32BE(data.length, 0);
  result.set(body, 4);
  result.writeUInt32BE(crc32(body), body.length + 4);
  return result;
}

function toSegment(
  x: number,
  y: number,
  [ax, ay]: readonly [number, number],
  [bx, by]: readonly [number, number],
): number {
  const [dx, dy] = [bx - ax, by - ay];
  // Limited to 0 to 1, so points beyond an end are measured to that end, which rounds it. The `||
  // 1` avoids dividing by zero when both ends are the same point.
  const along = Math.max(0, Math.min(1, ((x - ax) * dx + (y - ay) * dy) / (dx * dx + dy * dy || 1)));
  return length(x - ax - along * dx, y - ay - along * dy);
}

/** Math.hypot guards against overflow, which makes it ten times as slow. */
const length = (x: number, y: number): number => Math.sqrt(x * x + y * y);
