import { deflateSync } from 'node:zlib';
import { chunk } from '#server/season/pictures/canvas';

const MOST_COLOURS = 96;
/** Of each channel, so that the shades along an edge fall together. */
const STEP = 17;

/** A PNG with one byte a pixel, a quarter of what a browser writes. `pixels` are red, green, blue and alpha in turn. */
export function palettePng(pixels: Uint8Array, width: number, height: number): Buffer {
  const coarse = (i: number) => {
    const alpha = pixels[i + 3]!;
    if (alpha < STEP) return 0;
    const [r, g, b, a] = [pixels[i]!, pixels[i + 1]!, pixels[i + 2]!, alpha].map((value) =>
      Math.min(255, Math.round(value / STEP) * STEP),
    );
    return ((r! << 24) | (g! << 16) | (b! << 8) | a!) >>> 0;
  };
  const shades = Array.from({ length: width * height }, (_, i) => coarse(i * 4));
  const counts = new Map<number, number>();
  for (const shade of shades) counts.set(shade, (counts.get(shade) ?? 0) + 1);
  const palette = [...counts].sort(([, a], [, b]) => b - a).slice(0, MOST_COLOURS).map(([shade]) => shade); // prettier-ignore
  const places = new Map([...counts.keys()].map((shade) => [shade, nearest(palette, shade)]));

  const rows = Buffer.alloc((width + 1) * height);
  shades.forEach((shade, i) => (rows[i + Math.floor(i / width) + 1] = places.get(shade)!));
  const head = Buffer.alloc(13);
  head.writeUInt32BE(width, 0);
  head.writeUInt32BE(height, 4);
  // eight bits a pixel, each the number of a colour
  head.set([8, 3], 8);
  return Buffer.concat([
    Buffer.from('\x89PNG\r\n\x1a\n', 'latin1'),
    chunk('IHDR', head),
    chunk('PLTE', Buffer.from(palette.flatMap((shade) => channels(shade).slice(0, 3)))),
    chunk('tRNS', Buffer.from(palette.map((shade) => shade & 255))),
    chunk('IDAT', deflateSync(rows, { level: 9, memLevel: 9 })),
    chunk('IEND', Buffer.alloc(0)),
  ]);
}

const channels = (shade: number) => [shade >>> 24, (shade >>> 16) & 255, (shade >>> 8) & 255, shade & 255];

function nearest(palette: readonly number[], shade: number): number {
  const own = channels(shade);
  const distances = palette.map((other) =>
    channels(other).reduce((sum, value, i) => sum + (value - own[i]!) ** 2, 0),
  );
  return distances.indexOf(Math.min(...distances));
}
