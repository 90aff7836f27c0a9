/*
 * Builds two sets of SVG drawings as plain strings: things to hold, and signs, weather and the
 * like to put around a figure. The helpers of the pen make the pieces, and `+` or `join` puts them
 * in a row. SVG paints later pieces over earlier ones, so the order within an entry matters: in
 * `watch` the white face has to follow the larger gold disc. All of it is computed once, when the
 * module loads, so pieces that both sets share must be declared above them.
 */
import { colours } from '../palette';
import { at, INK, letters, line, mirrored, oval, patch, shape, sign } from './pen';

/**
 * `grey` is not taken out here: `tea`, `rush` and `gates` read it as `colours.grey`.
 */
const { white, red, brand, gold, blue, orange, yellow, green, light, pearl } = colours;

/**
 * Used twice in `money` and four times in `notes`, so a change shows in both sets. It reaches 44
 * to either side of 0, 0 and 24 up and down, which keeps its middle at the origin, as `held`
 * expects.
 */
const note = shape('#bfe3c6', 'M-44-24H44V24H-44Z') + oval(green, 0, 0, 13);

/** What is held; the middle of the grip is at 0, 0. */
export const held = {
  ticket:
    shape(white, 'M-44-62H44V52L30 42 15 52 0 42-15 52-30 42-44 52Z') +
    patch(shape(brand, 'M-44-62H44V-38H-44Z')) +
    line('M-26-20H26M-26 0H26M-26 20H8', 6),
  paper:
    shape(white, 'M-112-62 0-50 112-62V56L0 68-112 56Z') +
    line('M0-50V68', 6) +
    line('M-92-34-20-26M-92-8-20 0M-92 18-20 26M92-34 20-26M92-8 20 0M92 18 20 26', 6),
  glasses:
    mirrored(shape('#3d4a52', 'M8-24H58L70 34H8Z') + oval(pearl, 40, 36, 32, 22)) +
    shape('#3d4a52', 'M-14-14H14V14H-14Z'),
  phone:
    shape(INK, 'M-32-54H32V54H-32Z') +
    patch(shape('#d9f2e3', 'M-24-42H24V38H-24Z')) +
    at(0, -2, sign('raceCard', 'none', 1.5)),
  cup:
    shape(gold, 'M-42-62H42C42-10 26 12 8 18V38H28V54H-28V38H-8V18C-26 12-42-10-42-62Z') +
    line('M-42-48H-66C-66-16-50-4-34-6M42-48H66C66-16 50-4 34-6', 9, gold) +
    patch(sign('star', white, 1.4)),
  carrot: at(
    0,
    0,
    shape(orange, 'M-20-34C0-46 20-46 34-30 30 10 10 50-12 66-28 40-34 0-20-34Z') +
      shape(green, 'M4-40C-6-70 0-88 10-94 16-80 20-70 18-58 30-72 44-76 52-70 48-54 34-42 20-36Z'),
    30,
  ),
  tea:
    shape(white, 'M-44-34H44L34 50H-34Z') +
    patch(shape('#b9825a', 'M-38-26H38L36-8H-36Z')) +
    line('M-18-56Q-28-70-18-84M8-56Q-2-70 8-84', 7, colours.grey),
  bowl:
    shape(red, 'M-78-12H78C74 40 40 56 0 56S-74 40-78-12Z') +
    line('M-54-14Q-30-44 0-20T54-14', 9, yellow) +
    line('M20-20 86-92M36-18 100-84', 7, '#7a4526'),
  magnifier:
    line('M28 28 66 66', 18, '#7a4526') + oval(pearl, 0, 0, 42) + patch(oval(white, -12, -14, 12, 8)),
  umbrella:
    line('M0 30-34-96', 10) +
    at(
      -36,
      -40,
      shape(
        blue,
        'M-110-56C-96-130-46-146 0-146S96-130 110-56C90-74 54-74 36-56 18-74-18-74-36-56-54-74-90-74-110-56Z',
      ),
      -14,
    ),
  flag:
    line('M-30 40V-110', 10) +
    shape(white, 'M-30-110H74V-36H-30Z') +
    patch(
      [0, 1, 2, 3]
        .flatMap((x) =>
          [0, 1, 2].map((y) =>
            (x + y) % 2 ? '' : shape(INK, `M${-30 + x * 26}${-110 + y * 24.7}h26v24.7h-26Z`),
          ),
        )
        .join(''),
    ),
  watch:
    oval(gold, 0, 0, 46) +
    oval(white, 0, 0, 33) +
    line('M0-20V0L14 8', 7) +
    shape(gold, 'M-10-66H10V-48H-10Z'),
  money: at(-14, 8, note, -20) + at(14, -4, note, 14),
  packet:
    shape(red, 'M-42-62H42V62H-42Z') +
    patch(shape(gold, 'M-42-62H42L0-22Z')) +
    at(0, 16, letters('福', 44, yellow)),
  cake:
    shape('#f9dfe6', 'M-72-10H72V50H-72Z') +
    shape(white, 'M-76-26H76V0C60 16 44 16 36 0 20 18-20 18-36 0-44 16-60 16-76 0Z') +
    [-36, 0, 36].map((x) => line(`M${x}-28V-54`, 10, blue) + oval(orange, x, -66, 7, 10)).join(''),
  whip: line('M-10 50 40-80', 12) + line('M40-80 62-120', 7),
  scales: shape(light, 'M-84 20H84V54H-84Z') + oval(white, 0, 4, 40) + line('M0 4 18-16', 7, red),
  bucket: shape(pearl, 'M-52-40H52L40 50H-40Z') + line('M-52-40C-40-90 40-90 52-40', 8),
};
/**
 * Follows the keys of `held`: a new drawing joins by itself, and renaming one breaks the build
 * wherever the old name is still used as a `Held`.
 */
export type Held = keyof typeof held;

/**
 * Calls `drawing` afresh for each place, with its index, so copies can differ: in `party` the
 * sixth piece has i = 5, takes colour 5 % 5 = 0, red again, and passes 5 * 40 = 200 to its own
 * `at`. A place is x, y and scale, and without a scale it gets 1. The fourth argument of `at` is
 * fixed at 0 here, so drawings that need another, such as `asks`, wrap themselves in a second
 * `at`.
 */
const spread = (places: readonly (readonly number[])[], drawing: (i: number) => string) =>
  places.map(([x = 0, y = 0, scale = 1], i) => at(x, y, drawing(i), 0, scale)).join('');
/**
 * Shared by `hearts` and `stars`. The first place has no scale and so stays at full size; the
 * others shrink to 0.8, 0.6 and 0.7.
 */
const CORNERS = [[70, 70], [448, 60, 0.8], [456, 250, 0.6], [56, 230, 0.7]]; // prettier-ignore
const drop = shape('#7cc4ee', 'M0-26C18 0 20 20 0 24-20 20-18 0 0-26Z');
/**
 * Three strokes that point away from 0, 0, the outer two mirrored at 76 and -76. `rays` puts that
 * origin at 256, 262, so the upright stroke runs from 262 - 232 = 30 up to 262 - 262 = 0.
 */
const ray = 'M0-232V-262M76-222 88-250M-76-222-88-250';

/** What hangs in the air around somebody. */
export const around = {
  hearts: spread(CORNERS, () => sign('heart', red, 3)),
  stars: spread(CORNERS, () => sign('star', yellow, 3)),
  sweat: at(398, 96, drop, 20, 1.4),
  sprayed: spread(
    [
      [60, 60, 1.2],
      [120, 20],
      [400, 24],
      [452, 76, 1.2],
      [462, 200],
      [48, 190],
    ],
    () => drop,
  ),
  cross: at(410, 74, line('M-30-10H-10V-30M10-30V-10H30M30 10H10V30M-10 30V10H-30', 13, red)),
  asks: spread(
    [
      [424, 74],
      [84, 96, 0.7],
    ],
    () => at(0, 0, letters('?', 110, blue), 12),
  ),
  bangs: spread(
    [
      [430, 74],
      [84, 74],
    ],
    () => letters('!', 120, red),
  ),
  sleep: at(398, 96, letters('Z', 70, blue), 10) + at(452, 46, letters('Z', 50, blue), 10),
  rush: line('M20 120H110M8 190H84M20 260H100M20 330H80', 12, colours.grey),
  rays:
    at(256, 262, line(ray, 12, orange)) +
    line('M48 150 22 136M464 150 490 136M40 220H12M472 220H500', 12, orange),
  party: spread(
    [
      [60, 50],
      [110, 110],
      [410, 40],
      [460, 110],
      [50, 190],
      [468, 210],
      [150, 30],
      [360, 20],
    ],
    (i) => at(0, 0, patch(shape([red, blue, yellow, green, orange][i % 5]!, 'M-13-8H13V8H-13Z')), i * 40),
  ),
  notes: spread(
    [
      [70, 70],
      [440, 60],
      [60, 220, 0.8],
      [452, 220, 0.8],
    ],
    (i) => at(0, 0, note, i * 50 - 30, 0.9),
  ),
  rain: line(
    'M40 40 28 80M110 16 98 56M420 20 408 60M480 60 468 100M60 170 48 210M470 190 458 230',
    10,
    '#7cc4ee',
  ),
  gloom: line('M60 30V130M100 20V90M412 20V90M452 30V130', 10, '#8794b8'),
  steam: spread(
    [
      [76, 150],
      [436, 150],
    ],
    (i) => oval(white, 0, 0, 30, 24) + oval(white, i ? 26 : -26, -22, 22),
  ),
  moon: at(432, 76, sign('moon', yellow, 4)),
  sun: at(
    432,
    80,
    oval(yellow, 0, 0, 34) +
      line(
        'M0-52V-66M0 52V66M52 0H66M-52 0H-66M37-37 47-47M-37 37-47 47M37 37 47 47M-37-37-47-47',
        9,
        orange,
      ),
  ),
  gates:
    line('M24 20V400M488 20V400M24 30H488', 22, colours.grey) +
    line('M24 20V400M488 20V400M24 30H488', 10, white),
};
/**
 * No key stands in both records, so a `Held` never passes for an `Around`.
 */
export type Around = keyof typeof around;
