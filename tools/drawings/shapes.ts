import { glyphs, letters, type Glyph } from './glyphs';
import { colours, type Colour } from './palette';

const round = 'stroke-linecap="round" stroke-linejoin="round"';

export function svg(content: string, width = 24, height = 24): string {
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}">${content}</svg>\n`;
}

/** The lines of a glyph in one colour, without a ground. */
export function lines(name: Glyph, colour: string, fill = colour, width = 2): string {
  const paths = glyphs[name].map((path) =>
    path.startsWith('~') ? `<path d="${path.slice(1)}" fill="${fill}"/>` : `<path d="${path}"/>`,
  );
  return `<g fill="none" stroke="${colour}" stroke-width="${width}" ${round}>${paths.join('')}</g>`;
}

export const icon = (name: Glyph, colour: Colour) => svg(lines(name, colours[colour]));

/** For signs shown at ten pixels, where the common stroke would fade. */
export const bold = (name: Glyph, colour: Colour) => svg(lines(name, colours[colour], colours[colour], 3.4));

/** A glyph in white on a filled disc: buttons that float over a page. */
export function onDisc(name: Glyph, ground: Colour, colour: Colour = 'white'): string {
  const disc = `<circle cx="12" cy="12" r="11" fill="${colours[ground]}" stroke="${colours[colour]}" stroke-width="1"/>`;
  return svg(`${disc}<g transform="translate(5.4 5.4) scale(.55)">${lines(name, colours[colour])}</g>`);
}

export function onSquare(name: Glyph, ground: Colour): string {
  const square = `<rect x="1" y="1" width="22" height="22" rx="5" fill="${colours[ground]}"/>`;
  return svg(square + lines(name, colours.white));
}

/** A filled glyph with an outline, which shows on light and on dark grounds. */
export const painted = (name: Glyph, fill: string, outline: Colour = 'black') =>
  svg(lines(name, colours[outline], fill));

export interface Tile {
  ground?: Colour;
  border?: Colour;
  ink?: Colour;
  /** Drawn over the letter. */
  over?: string;
}

/** One letter or figure on a rounded square. */
export function tile(letter: string, { ground = 'white', border = ground, ink = 'white', over = '' }: Tile) {
  const square = `<rect x="2" y="2" width="20" height="20" rx="5" fill="${colours[ground]}" stroke="${colours[border]}" stroke-width="2"/>`;
  return svg(square + glyphLetter(letter, colours[ink], 7, 5) + over);
}

/** A letter of 10 by 14 with its upper left corner at x, y. */
export function glyphLetter(letter: string, colour: string, x: number, y: number, scale = 1, width = 2.4) {
  const path = letters[letter];
  if (!path) throw new Error(`No drawing for the letter ${letter}`);
  return `<path transform="translate(${x} ${y}) scale(${scale})" d="${path}" fill="none" stroke="${colour}" stroke-width="${width / scale}" ${round}/>`;
}
