/*
 * Builds the characters of the stickers as SVG text and gives them arms to suit a pose. `horse`
 * and `person` turn a few colours and paths into a Figure, whose body is finished text while its
 * head waits for a mood. `arms` then takes the sleeve and hand colours and the points of a pose,
 * and `grips` tells where a held thing belongs in that pose. SVG paints in the order of the text,
 * so the order in which parts are joined decides what covers what.
 */
import { colours } from '../palette';
import { face, type Features, type Mood } from './faces';
import { at, INK, letters, line, mirrored, oval, patch, shape } from './pen';

const { white, red, brand, gold, blue, purple, orange, yellow } = colours;
const SKIN = '#f6cfae';

/** Somebody whose head has its middle at 256, 180 and whose arms begin at the shoulders. */
export interface Figure {
  /**
   * In the coordinates of the whole sticker, unlike the parts of a head, which are drawn around 0,
   * 0.
   */
  body: string;
  head: (mood: Mood) => string;
  /**
   * A fill colour, as `hand` is; the shapes come from `arms`.
   */
  sleeve: string;
  hand: string;
}

/**
 * Parts and features share an origin in the middle of the head and are moved together. A horse's
 * eyes at 52 to either side and 12 up land at 308, 168 and 204, 168. The features come last, so
 * they lie over hats, locks and glasses.
 */
const onHead = (drawing: (mood: Mood) => string, features: Features) => (mood: Mood) =>
  at(256, 180, drawing(mood) + face(mood, features));

function horse(coat: string, nose: string, mane: string, silks: string, number: string): Figure {
  // Only the right ear is drawn; `mirrored` adds the other one in `head`. The ears go before the
  // skull, which covers their lower ends.
  const ear =
    shape(coat, 'M34-96C30-130 52-166 74-172 94-150 92-112 68-78Z') +
    patch(shape(nose, 'M50-104C50-126 60-142 70-148 78-132 74-112 62-94Z'));
  const skull = shape(
    coat,
    'M0-112C52-112 80-84 82-46 84-4 74 26 84 70 92 112 60 150 0 150S-92 112-84 70C-74 26-84-4-82-46-80-84-52-112 0-112Z',
  );
  const blaze = patch(shape(white, 'M0-74C18-74 14-20 20 40H-20C-14-20-18-74 0-74Z'));
  // The muzzle is centred at 92, so that the mouth, set at 108, falls on it. One nostril is drawn
  // and mirrored.
  const muzzle = oval(nose, 0, 92, 96, 62) + patch(mirrored(oval(INK, 46, 66, 9, 12)));
  const lock = shape(
    mane,
    'M-40-112C-30-146 40-150 48-108 40-84 22-66 10-44 4-62-4-70-12-58-14-80-34-88-40-112Z',
  );
  // The mane lies behind the coat and the silks in front of it, with the number on top. The number
  // stays out of `mirrored`, which would reverse it.
  return {
    body:
      shape(mane, 'M160 150C120 230 120 330 150 400H362C392 330 392 230 352 150Z') +
      shape(coat, 'M176 260C150 330 142 400 140 440H372C370 400 362 330 336 260Z') +
      shape(silks, 'M150 372C200 392 312 392 362 372L370 440H142Z') +
      at(256, 412, letters(number, 50, white)),
    head: onHead(() => mirrored(ear) + skull + blaze + muzzle + lock, { apart: 52, eyes: -12, mouth: 108 }),
    sleeve: coat,
    hand: mane,
  };
}

/** `hair` and `hat` lie behind and before the face. */
function person(clothes: string, hair: string, hat: string, more = '', details = ''): Figure {
  // The ears come first, so the oval of the face hides their inner halves.
  const head = mirrored(oval(SKIN, 104, 18, 17, 22)) + oval(SKIN, 0, 8, 106, 104);
  const cheeks = patch(mirrored(oval('#f0a58c', 68, 42, 17, 10)));
  // `details` are joined to the body and use sticker coordinates, while `more`, `hair` and `hat`
  // move with the head.
  return {
    body: shape(clothes, 'M256 276C190 276 150 310 136 440H376C362 310 322 276 256 276Z') + details,
    head: onHead(() => hair + head + cheeks + more + hat, { apart: 42, eyes: 14, mouth: 60 }),
    sleeve: clothes,
    hand: SKIN,
  };
}

/**
 * Its curve ends above 54, and a person's mouth is placed at 60, so the two sit one above the
 * other.
 */
const moustache = shape(
  '#8b8f92',
  'M0 36C-14 26-42 30-52 46-34 54-12 52 0 44 12 52 34 54 52 46 42 30 14 26 0 36Z',
);
/**
 * The lenses have their middles at -42, 14 and 42, 14, which are the eyes of `person`. Whoever
 * moves those eyes must move the glasses too.
 */
const glasses = line(
  'M-76 14a34 30 0 1 0 68 0 34 30 0 1 0-68 0M8 14a34 30 0 1 0 68 0 34 30 0 1 0-68 0M-8 8Q0 2 8 8',
  6,
);
/**
 * Measured from the middle of the head, so 0, -108 lands at 256, 72. The flowers below are part of
 * the body and are measured from the sticker's corner.
 */
const curls = [[-92, -20], [-84, -66], [-48, -98], [0, -108], [48, -98], [84, -66], [92, -20]]; // prettier-ignore
const flowers = [[190, 360], [320, 350], [256, 330], [220, 420], [300, 410]]; // prettier-ignore

export const cast = {
  /** A bay, the favourite. */
  bay: horse('#b8733a', '#e7c39a', '#4b2d1d', red, '8'),
  /** A grey who is never in a hurry. */
  grey: horse('#cfd6da', '#f3e3dc', '#7e8b93', blue, '3'),
  /** A dark outsider. */
  dark: horse('#5d5350', '#b59d90', '#2b2422', purple, '14'),
  /** A young chestnut. */
  young: horse('#e39a4c', '#fbe3bd', '#fff0cf', brand, '1'),

  /** Has been coming since the old stand. */
  uncle: person(
    '#7d8f6a',
    '',
    shape('#5f6f77', 'M-110-30C-112-100-60-124 0-124S112-100 110-30C60-56-60-56-110-30Z') +
      shape(
        '#4b5960',
        'M-112-30C-60-62 60-62 112-30 118-14 100-10 90-16 40-36-40-36-90-16-100-10-118-14-112-30Z',
      ),
    moustache + glasses,
    line('M256 300V440M226 330h-26v34h26Z', 6),
  ),
  /** Bets by birthdays, and wins. */
  auntie: person(
    '#c6487a',
    curls.map(([x, y]) => oval('#4a3340', x!, y!, 42)).join(''),
    shape('#4a3340', 'M-96-24C-90-84-40-104 0-104S90-84 96-24C70-50 40-62 0-58-40-62-70-50-96-24Z'),
    mirrored(oval(gold, 106, 48, 8)),
    patch(flowers.map(([x, y]) => oval(yellow, x!, y!, 12)).join('')),
  ),
  /** Has read every form line. */
  student: person(
    blue,
    shape('#2f2a2a', 'M-112 20C-124-70-70-122 0-122S124-70 112 20Z'),
    shape(
      '#2f2a2a',
      'M-104-10C-96-80-50-104 4-106 60-104 98-74 104-10 84-20 74-40 64-58 40-40 0-36-30-58-50-40-80-30-104-10Z',
    ),
    glasses,
    line('M222 282 256 330 290 282', 8, white),
  ),
  /** Comes for the evening and the beer. */
  clerk: person(
    white,
    shape(
      '#7a4526',
      'M-116 120C-140-60-80-126 0-126S140-60 116 120C100 130 80 120 78 100H-78C-80 120-100 130-116 120Z',
    ),
    shape('#7a4526', 'M-104 0C-100-76-56-106 0-106S100-76 104 0C80-14 50-40 40-70 10-34-60-20-104 0Z'),
    '',
    shape(orange, 'M240 290H272L284 400 256 430 228 400Z'),
  ),
  /** In the silks of the house. */
  rider: person(
    brand,
    '',
    shape(brand, 'M-112-14C-116-96-60-130 0-130S116-96 112-14Z') +
      shape(gold, 'M-34-126C-20-90-20-50-30-14H30C20-50 20-90 34-126 12-132-12-132-34-126Z') +
      shape(INK, 'M-116-20H116C122-2 108 4 96 0H-96C-108 4-122-2-116-20Z') +
      oval(red, 0, -132, 14),
    line('M-96 0C-90 70-50 112 0 114S90 70 96 0', 7),
    shape(gold, 'M256 300 282 350 336 356 296 392 308 446 256 418 204 446 216 392 176 356 230 350Z'),
  ),
  /** Won the apprentices' title. */
  apprentice: person(
    red,
    shape('#2f2a2a', 'M96 0C150 10 156 80 140 120 116 110 104 70 100 40Z'),
    shape(white, 'M-112-14C-116-96-60-130 0-130S116-96 112-14Z') +
      patch([-66, 0, 66].map((x) => oval(red, x, -66, 17)).join('')) +
      shape(INK, 'M-116-20H116C122-2 108 4 96 0H-96C-108 4-122-2-116-20Z'),
    line('M-96 0C-90 70-50 112 0 114S90 70 96 0', 7),
    patch([[200, 340], [312, 340], [256, 380], [190, 410], [322, 410]].map(([x, y]) => oval(white, x!, y!, 18)).join('')), // prettier-ignore
  ),
} satisfies Record<string, Figure>;
/**
 * `satisfies` checks the figures without widening the type, so these stay the exact names and a
 * misspelt character fails to compile.
 */
export type Character = keyof typeof cast;

/**
 * Where the two hands go, the one on the left of the picture first. `arms` picks the shoulder by
 * that order, so swapped points would cross the arms. A new pose also needs an entry in `grips`.
 */
const poses = {
  rest: [[150, 400], [362, 400]],
  cheer: [[76, 96], [436, 96]],
  wave: [[150, 400], [432, 130]],
  hold: [[192, 384], [320, 384]],
  show: [[150, 400], [418, 250]],
  cheeks: [[150, 238], [362, 238]],
  hide: [[196, 190], [316, 190]],
  think: [[150, 400], [322, 286]],
} as const; // prettier-ignore
export type Pose = keyof typeof poses;

/** Where a pose holds a thing. */
export const grips: Record<Pose, readonly [x: number, y: number]> = {
  rest: [256, 340],
  cheer: [436, 84],
  wave: [432, 120],
  hold: [256, 354],
  show: [420, 226],
  cheeks: [256, 340],
  hide: [256, 190],
  think: [400, 340],
};

/**
 * Each arm is one curve from shoulder to hand, bent by a control point that lies outwards and
 * below the middle. For the left arm at rest, from 170, 350 to 150, 400, that point is 126, 395.
 */
export function arms(figure: Figure, pose: Pose): string {
  return poses[pose]
    .map(([x, y], i) => {
      const shoulder = i ? 342 : 170;
      const elbow = `${(shoulder + x) / 2 + (i ? 34 : -34)} ${(350 + y) / 2 + 20}`;
      const way = `M${shoulder} 350Q${elbow} ${x} ${y}`;
      // The wide stroke in ink under the narrower one in the sleeve's colour leaves an outline of
      // 8 on both sides. The hand comes last and covers the end of the sleeve.
      return line(way, 52) + line(way, 36, figure.sleeve) + oval(figure.hand, x, y, 25);
    })
    .join('');
}
