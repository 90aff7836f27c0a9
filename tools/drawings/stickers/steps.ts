/*
 * Draws small instructions as SVG: three phone screens for sending a sticker, and a ringed sign of
 * a few letters. The screens are put together from `field`, `tile` and `put` inside the frame of
 * `phone`. They are built when the module loads, so the colours must be unpacked above them.
 */
import { colours } from '../palette';
import { glyphLetter, lines, svg } from '../shapes';
import { type Glyph } from '../glyphs';

const { white, black, light, red, grey, green } = colours;

/** The foot of a phone's screen in three steps: the smiley, the heart with the plus, the chosen pictures. */
export const steps = [
  phone(field(16, 62, 76) + put('sticker', 92, 76, grey, true) + put('plus', 128, 76, grey)),
  phone(
    put('sticker', 16, 30, grey) +
      put('heart', 44, 30, red, true) +
      [0, 1, 2, 3].map((i) => tile(14 + i * 35, 64)).join('') +
      put('plus', 17.5, 67.5, black, true),
  ),
  phone(
    [0, 1, 2, 3, 4, 5, 6, 7]
      .map(
        (i) =>
          tile(14 + (i % 4) * 35, 26 + Math.floor(i / 4) * 36) +
          put(
            'sticker',
            17.5 + (i % 4) * 35,
            29.5 + Math.floor(i / 4) * 36,
            i === 1 || i === 2 ? green : grey,
            i === 1 || i === 2,
          ),
      )
      .join(''),
  ),
];

/** The number of a step, or whatever else has three letters at the most, in a ring. */
export function ringed(letters: string, ring: string, scale: number): string {
  // Letters advance by 11 and the last counts as 7, so '18+' is 29 wide. At a scale of 0.9 it
  // starts at 24 - 14.5 × 0.9 = 10.95, which centres it.
  const width = (letters.length - 1) * 11 + 7;
  const written = [...letters].map((letter, i) =>
    glyphLetter(letter, black, 24 + (i * 11 - width / 2) * scale, 24 - 7 * scale, scale),
  );
  return svg(
    `<circle cx="24" cy="24" r="21.5" fill="${white}" stroke="${ring}" stroke-width="4"/>${written.join('')}`,
    48,
    48,
  );
}

function phone(screen: string): string {
  // The path is left open at the top, so no line is drawn there and the phone seems to go on.
  const frame = `<path d="M4 0V100a14 14 0 0 0 14 14H150a14 14 0 0 0 14-14V0" fill="${white}" stroke="${black}" stroke-width="4"/>`;
  return svg(frame + screen, 168, 120);
}

/**
 * The width comes before `y`, unlike the order in `tile` and `put`.
 */
function field(x: number, width: number, y: number): string {
  return `<rect x="${x}" y="${y}" width="${width}" height="24" rx="6" fill="${light}"/>`;
}

/**
 * At a pitch of 35 the squares leave gaps of 4. A glyph of 24 is centred by adding 3.5 to both
 * coordinates, as 14 and 64 become 17.5 and 67.5.
 */
function tile(x: number, y: number): string {
  return `<rect x="${x}" y="${y}" width="31" height="31" rx="5" fill="${light}"/>`;
}

function put(name: Glyph, x: number, y: number, colour: string, isRinged = false): string {
  // With a radius of 17 the ring reaches beyond the glyph's 24 by 24 box and needs room around it.
  const ring = `<circle cx="12" cy="12" r="17" fill="none" stroke="${red}" stroke-width="3"/>`;
  return `<g transform="translate(${x} ${y})">${lines(name, colour)}${isRinged ? ring : ''}</g>`;
}
