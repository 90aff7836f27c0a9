/*
 * Draws the eyes and mouth for a mood as SVG text. A mood is a pair of names, one for the eyes and
 * one for the mouth, and `face` sets the parts at the distances a head gives in its Features.
 * Parts are drawn around 0, 0, so the same ones serve horses and people.
 */
import { colours } from '../palette';
import { at, INK, line, oval, patch, shape, sign } from './pen';

const WHITE = colours.white;
const LIPS = '#8f2f35';

/**
 * Without an outline, which would make the pupil larger and swallow the small highlight.
 */
const dot = patch(oval(INK, 0, 0, 12, 16) + oval(WHITE, 4, -6, 4.5));
/** Its inner end rises with the slope. */
const brow = (slope: number) => line(`M-20 ${-26 - slope}L18 ${-26 + slope}`, 9);

/** One eye, drawn as the right one; `isLeft` for what is not alike on both sides. */
const eyes: Record<string, (isLeft: boolean) => string> = {
  dot: () => dot,
  glad: () => line('M-18 8Q0-20 18 8', 9),
  shut: () => line('M-18-2Q0 14 18-2', 9),
  wide: () => oval(WHITE, 0, 0, 23) + patch(oval(INK, 0, 0, 8)),
  aside: () => oval(WHITE, 0, 0, 21) + patch(oval(INK, 9, 2, 9)),
  star: () => sign('star', colours.yellow, 2.6),
  heart: () => sign('heart', colours.red, 2.5),
  money: () => oval(colours.gold, 0, 0, 23) + line('M7-8C0-14-9-10-7-4S9 4 7 9-4 14-9 8M0-15V16', 5),
  weak: () => line('M-14-12 12 0-14 12', 9),
  crossed: () => line('M-12-12 12 12M12-12-12 12', 9),
  weeping: () => dot + shape('#7cc4ee', 'M-9 20C-14 50-12 86 0 86S14 50 9 20Z'),
  // The inner end comes to -17 and the outer one to -35, a frown.
  fierce: () => dot + brow(-9),
  // Here the inner end is up at -34 and the outer one down at -18.
  worried: () => dot + brow(8),
  // The eye on the left of the picture stays open and the right one closes.
  wink: (isLeft) => (isLeft ? dot : line('M-18 8Q0-20 18 8', 9)),
};

const mouths = {
  smile: line('M-28-6Q0 24 28-6'),
  grin: shape(LIPS, 'M-36-10H36Q30 34 0 34T-36-10Z') + patch(shape(WHITE, 'M-30-6H30L26 5H-26Z')),
  shout: oval(LIPS, 0, 6, 28, 31) + patch(oval('#e9868a', 0, 24, 16, 9)),
  oh: oval(LIPS, 0, 4, 11, 14),
  flat: line('M-20 4H20'),
  sad: line('M-25 14Q0-14 25 14'),
  wavy: line('M-32 4Q-21-12-11 4T11 4 32 4'),
  teeth: shape(WHITE, 'M-32-10H32Q38 6 32 22H-32Q-38 6-32-10Z') + line('M-11-10V22M11-10V22M-34 6H34', 5),
  tongue: shape('#e9868a', 'M2 8C0 40 32 40 27 2') + line('M-28-6Q0 24 28-6'),
  smirk: line('M-18 8Q14 14 26-10'),
};

/**
 * The compiler checks the mouth names when `face` looks them up, but `eyes` is keyed by any
 * string, so a misspelt eye would fail only when drawn.
 */
const moods = {
  calm: ['dot', 'smile'],
  joy: ['glad', 'grin'],
  content: ['shut', 'smile'],
  shout: ['fierce', 'shout'],
  proud: ['shut', 'smirk'],
  wow: ['star', 'grin'],
  love: ['heart', 'smile'],
  rich: ['money', 'grin'],
  shock: ['wide', 'shout'],
  puzzled: ['aside', 'oh'],
  sly: ['aside', 'smirk'],
  bored: ['aside', 'flat'],
  sad: ['worried', 'sad'],
  cry: ['weeping', 'sad'],
  laugh: ['weak', 'grin'],
  ache: ['weak', 'wavy'],
  faint: ['crossed', 'wavy'],
  angry: ['fierce', 'teeth'],
  fear: ['wide', 'wavy'],
  cheeky: ['wink', 'tongue'],
  asleep: ['shut', 'oh'],
} as const;
export type Mood = keyof typeof moods;

/** Where a head has its features. */
export interface Features {
  /** From the middle to an eye. */
  apart: number;
  /**
   * Down from the middle of the head, as `mouth` is; a negative value lies above it.
   */
  eyes: number;
  mouth: number;
}

/**
 * The left eye is the right one mirrored, so that brows lean towards each other. Three kinds are
 * only moved: mirrored, `aside` would squint and the sign on the `money` coin would be reversed.
 */
export function face(mood: Mood, { apart, eyes: height, mouth }: Features): string {
  const [eye, lips] = moods[mood];
  const right = at(apart, height, eyes[eye]!(false));
  // The left eye looks the same way, but its brow leans the other way.
  const left = ['aside', 'money', 'star'].includes(eye)
    ? at(-apart, height, eyes[eye]!(true))
    : `<g transform="translate(${-apart} ${height}) scale(-1 1)">${eyes[eye]!(true)}</g>`;
  return at(0, mouth, mouths[lips]) + left + right;
}
