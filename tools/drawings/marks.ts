import { lines, glyphLetter, svg, tile, type Tile } from './shapes';
import { colours, type Colour } from './palette';

/** Medals for the first four home, with their number; `off` for a user who does not take part. */
export function medal(place: number, off = false): string {
  const metal = off
    ? colours.light
    : [colours.gold, colours.silver, colours.bronze, colours.pearl][place - 1]!;
  const ink = off ? colours.grey : colours.black;
  const ribbon = `<path d="M6 1h5l2 5.5L9.5 9ZM18 1h-5l-2 5.5L14.5 9Z" fill="${off ? colours.grey : colours.red}"/>`;
  return svg(ribbon + disc(15, 8, metal, ink) + figure(place, ink, 15, 0.66));
}

/** The same without a ribbon, for the end of a table row. */
export function smallMedal(place: number): string {
  const metal = [colours.gold, colours.silver, colours.bronze, colours.pearl][place - 1]!;
  return svg(disc(12, 10.5, metal, colours.black) + figure(place, colours.black, 12, 0.85));
}

/**
 * How strongly a pool speaks for a runner: W or P from crossed out to solid, so that it also reads without colour.
 * A key race adds a gold edge, a runner whom the user marked a gold corner.
 */
const levels: Record<string, Tile> = {
  '-not-recommended': { ground: 'light', border: 'grey', ink: 'grey', over: lines('strike', colours.grey) },
  '': { ground: 'white', border: 'grey', ink: 'black' },
  '-recommended': { ground: 'tint', border: 'green', ink: 'green' },
  '-most-recommended': { ground: 'green' },
};
const corner = `<path d="M13 1h6a4 4 0 0 1 4 4v6Z" fill="${colours.gold}"/>`;

export function recommendations(): [string, string][] {
  return ['win', 'place'].flatMap((pool) =>
    Object.entries(levels).flatMap(([level, look]) => {
      const letter = pool === 'win' ? 'W' : 'P';
      const key: Tile = { ...look, border: 'gold' };
      return [
        [`${pool}${level}`, tile(letter, look)],
        [`${pool}${level}-keyrace`, tile(letter, key)],
        [`${pool}${level}-keyrace-fav`, tile(letter, { ...key, over: (look.over ?? '') + corner })],
      ] as [string, string][];
    }),
  );
}

/** A switch, 44 by 24. */
export function toggle(on: boolean, ground: Colour): string {
  const pill = `<rect x="1" y="1" width="42" height="22" rx="11" fill="${colours[ground]}"/>`;
  return svg(`${pill}<circle cx="${on ? 32 : 12}" cy="12" r="8.5" fill="${colours.white}"/>`, 44);
}

/** The box in front of a choice. */
export function tickbox(ground: Colour, edge: Colour, tick?: Colour): string {
  const box = `<rect x="3" y="3" width="18" height="18" rx="4" fill="${colours[ground]}" stroke="${colours[edge]}" stroke-width="2"/>`;
  const mark = tick ? `<g transform="translate(3.6 3.6) scale(.7)">${lines('tick', colours[tick])}</g>` : '';
  return svg(box + mark);
}

function disc(cy: number, r: number, fill: string, edge: string): string {
  return `<circle cx="12" cy="${cy}" r="${r}" fill="${fill}" stroke="${edge}" stroke-width="1.5"/>`;
}

function figure(place: number, ink: string, cy: number, scale: number): string {
  return glyphLetter(String(place), ink, 12 - 5 * scale, cy - 7 * scale, scale, 2);
}
