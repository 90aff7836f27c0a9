import { lines, svg } from './shapes';
import { colours, type Colour } from './palette';

/** The app's sign: a horseshoe, open end up so that the luck stays in. `bleed` fills the corners, for phones that cut their own shape. */
export function appIcon(bleed = false): string {
  const ground = `<rect width="64" height="64" rx="${bleed ? 0 : 14}" fill="${colours.brand}"/>`;
  const shoe = `<path d="M18 14c-5 9-5.5 17-2.5 24 3 7.5 9.5 12 16.5 12s13.5-4.5 16.5-12c3-7 2.5-15-2.5-24" fill="none" stroke="${colours.white}" stroke-width="8" stroke-linecap="round"/>`;
  const nails = [
    [15.2, 21],
    [14.6, 30],
    [18, 39.5],
    [46, 39.5],
    [49.4, 30],
    [48.8, 21],
  ].map(([x, y]) => `<circle cx="${x}" cy="${y}" r="1.5" fill="${colours.brand}"/>`);
  const drawing = shoe + nails.join('');
  return svg(ground + (bleed ? `<g transform="translate(8 8) scale(.75)">${drawing}</g>` : drawing), 64, 64);
}

/** A tipster without a photograph: a rider in silks of his own. `chosen` adds the ring of the selected one. */
export function rider(silks: Colour, cap: Colour, chosen: boolean): string {
  const ring = chosen
    ? `<circle cx="24" cy="24" r="22.5" fill="none" stroke="${colours.gold}" stroke-width="3"/>`
    : '';
  return svg(
    `<clipPath id="a"><circle cx="24" cy="24" r="23"/></clipPath><g clip-path="url(#a)"><rect width="48" height="48" fill="${colours.tint}"/>
<path d="M5 50c0-10 8-15 19-15s19 5 19 15Z" fill="${colours[silks]}"/><path d="M21 33h6v5l-3 3-3-3Z" fill="#f0c7a4"/>
<path d="M15.5 20h17v5a8.5 8.5 0 0 1-17 0Z" fill="#f0c7a4"/><path d="M14 20.5a10 10.5 0 0 1 20 0h5.5" fill="${colours[cap]}" stroke="${colours[cap]}" stroke-width="2" stroke-linejoin="round" stroke-linecap="round"/>
<circle cx="24" cy="10" r="1.8" fill="${colours[silks]}"/><path d="M20 25v1M28 25v1" stroke="${colours.black}" stroke-width="2" stroke-linecap="round"/><path d="M21 29.5c2 1.5 4 1.5 6 0" fill="none" stroke="${colours.black}" stroke-width="1.5" stroke-linecap="round"/></g>${ring}`,
    48,
    48,
  );
}

/** What a tipster wears over the portrait, by rank from 2 to 6: a cap, with one star, with two, a crown, a crown that shines. */
export function headwear(rank: number): string {
  const edge = `stroke="${colours.black}" stroke-width="1.5" stroke-linejoin="round" stroke-linecap="round"`;
  const star = (x: number, y: number) =>
    `<g transform="translate(${x} ${y}) scale(.4)">${lines('star', colours.yellow)}</g>`;
  if (rank < 5) {
    const fill = colours[(['grey', 'blue', 'green'] as const)[rank - 2]!];
    const cap = `<path d="M9 24a15 15 0 0 1 30 0c4 0 6 1 7 3H11Z" fill="${fill}" ${edge}/><circle cx="24" cy="8" r="2" fill="${colours.white}" ${edge}/>`;
    const stars = [[], [star(19.2, 13)], [star(13.5, 13.5), star(24, 13.5)]][rank - 2]!;
    return svg(cap + stars.join(''), 48, 30);
  }
  const crown = `<path d="M10 26 7 10l9 6 8-11 8 11 9-6-3 16Z" fill="${colours.gold}" ${edge}/><circle cx="24" cy="20" r="2.5" fill="${colours.red}"/>`;
  const shine = `<path d="M24 1v-0M3 4l2 2M45 4l-2 2M1 17h2M45 17h2M13 3l1 3M35 3l-1 3" stroke="${colours.orange}" stroke-width="2" stroke-linecap="round"/>`;
  return svg(crown + (rank === 6 ? shine : ''), 48, 30);
}

/** How a tipster's tips have paid, from a total loss at 0 to a great gain at 6: a face. Without a figure it is the face of 2. */
export function face(level: number, ground: Colour = 'yellow'): string {
  const mouths = [
    'M7.5 17.5c2.5-3.5 6.5-3.5 9 0',
    'M8.5 17c2-2 5-2 7 0',
    'M8.5 16h7',
    'M8.5 15.5c2 1.5 5 1.5 7 0',
    'M8 15c2 3 6 3 8 0',
    'M7.5 14h9c-.5 5-8.5 5-9 0Z',
    'M7 13.5h10c-.5 6.5-9.5 6.5-10 0Z',
  ];
  const ink = `fill="none" stroke="${colours.black}" stroke-width="2" stroke-linecap="round" stroke-linejoin="round"`;
  const eyes = level === 6 ? 'M6.5 9.5l1.5-1.5 1.5 1.5M14.5 9.5l1.5-1.5 1.5 1.5' : 'M8.5 8.5v1M15.5 8.5v1';
  return svg(
    `<circle cx="12" cy="12" r="11" fill="${colours[ground]}"/><path d="${eyes}" ${ink}/><path d="${mouths[level]}" ${ink}/>`,
  );
}

/** The same as an arrow that turns from straight down to straight up; the last one is doubled. */
export function payArrow(level: number, off = false): string {
  const colour = off ? colours.grey : level > 2 ? colours.green : level < 2 ? colours.red : colours.black;
  const turn = [180, 135, 90, 45, 25, 0, 0][level];
  const arrow = level === 6 ? 'M6 20V6M2 10l4-4 4 4M17 20V3M12 8l5-5 5 5' : 'M12 20V4M6 10l6-6 6 6';
  return svg(
    `<path transform="rotate(${turn} 12 12)" d="${arrow}" fill="none" stroke="${colour}" stroke-width="2.5" stroke-linecap="round" stroke-linejoin="round"/>`,
  );
}
