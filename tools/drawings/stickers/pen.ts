import { glyphs, type Glyph } from '../glyphs';
import { colours } from '../palette';

// Stickers are 512 by 512. The group around a drawing sets the outline, so that parts name their fill alone.

export const INK = colours.black;

export const shape = (fill: string, d: string) => `<path fill="${fill}" d="${d}"/>`;
export const line = (d: string, width = 8, colour = INK) =>
  `<path fill="none" stroke="${colour}" stroke-width="${width}" d="${d}"/>`;
export const oval = (fill: string, x: number, y: number, rx: number, ry = rx) =>
  `<ellipse fill="${fill}" cx="${x}" cy="${y}" rx="${rx}" ry="${ry}"/>`;
/** A patch without an outline. */
export const patch = (drawing: string) => `<g stroke="none">${drawing}</g>`;
export const at = (x: number, y: number, drawing: string, turn = 0, scale = 1) =>
  `<g transform="translate(${x} ${y}) rotate(${turn}) scale(${scale})">${drawing}</g>`;
export const mirrored = (drawing: string) => drawing + `<g transform="scale(-1 1)">${drawing}</g>`;

/** A sign that the app's pictures have too, with its middle at 0, 0. */
export function sign(name: Glyph, fill: string, scale: number): string {
  const paths = glyphs[name].map((path) => `<path d="${path.replace('~', '')}"/>`).join('');
  return `<g transform="scale(${scale}) translate(-12 -12)" fill="${fill}" stroke-width="${7 / scale}">${paths}</g>`;
}

export const letters = (text: string, size: number, fill: string) =>
  `<text font-family="Noto Sans CJK HK" font-size="${size}" font-weight="900" text-anchor="middle" dominant-baseline="central" fill="${fill}" stroke="none">${text}</text>`;
