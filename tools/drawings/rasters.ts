/*
 * Lists the PNG pictures to be made, as records of file path, SVG text and pixel width; no pixels
 * are made here. Entries written out by hand stand beside those that four helpers derive from
 * ranks, tipsters, radio buttons and profit levels. The list is built once, when the module loads,
 * and it can call helpers that stand below it because function declarations are hoisted.
 */
import { appIcon, face, headwear, payArrow, rider } from './portraits';
import { type Colour, colours } from './palette';
import { icon, onSquare } from './shapes';
import { ringed, steps } from './stickers/steps';

/**
 * A height is not given, since the proportion lies in the drawing's viewBox: headwear of 48 by 30
 * at a width of 144 comes to 90 high.
 */
export interface Raster {
  file: string;
  drawing: string;
  width: number;
}

/** Pictures whose names end in .png, at twice the size they are shown in. */
export const rasters: Raster[] = [
  { file: 'img/icon-180.png', drawing: appIcon(true), width: 180 },
  { file: 'img/icon-192.png', drawing: appIcon(), width: 192 },
  { file: 'img/icon-512.png', drawing: appIcon(), width: 512 },
  { file: 'img/icon-maskable-512.png', drawing: appIcon(true), width: 512 },
  ...ranks(),
  ...riders(),
  ...radio(),
  ...profits(),
  ...steps.map((drawing, i) => ({ file: `imgs/wechat_step_${i + 1}.png`, drawing, width: 448 })),
  { file: 'imgs/wechat_icon_flat.png', drawing: onSquare('speech', 'green'), width: 106 },
  { file: 'imgs/18+_icon.png', drawing: ringed('18+', colours.red, 0.9), width: 74 },
  { file: 'img/common/hammer.png', drawing: icon('hammer', 'red'), width: 48 },
];

function ranks(): Raster[] {
  // The place plus 2 is both the number in the file name and the rank: 'god' at place 4 becomes
  // pic-tag-6-god with the shining crown. A name put in front would renumber the rest.
  return ['amateur', 'expert', 'master', 'king', 'god'].flatMap((name, i) => {
    const file = `img/horse/pic-tag-${i + 2}-${name}`;
    const drawing = headwear(i + 2);
    return [
      { file: `${file}.png`, drawing, width: 144 },
      { file: `${file}-list.png`, drawing, width: 72 },
    ];
  });
}

/** The tipsters whose portraits ship with the app. */
function riders(): Raster[] {
  // The number goes into the file name and is no place in the list, so gaps are fine.
  const dress: [number, Colour, Colour][] = [
    [0, 'grey', 'black'],
    [1, 'red', 'yellow'],
    [2, 'blue', 'white'],
    [3, 'green', 'red'],
    [5, 'purple', 'gold'],
    [50, 'orange', 'blue'],
    [100, 'brand', 'gold'],
    [101, 'black', 'red'],
  ];
  return dress.flatMap(([id, silks, cap]) => [
    { file: `imgs/tipster${id}list.png`, drawing: rider(silks, cap, false), width: 96 },
    { file: `imgs/tipster${id}list-sel.png`, drawing: rider(silks, cap, true), width: 96 },
  ]);
}

function radio(): Raster[] {
  const files = {
    'ico-live-green': icon('broadcast', 'green'),
    'ico-live-red': icon('broadcast', 'red'),
    'ico-off': icon('broadcast', 'grey'),
    'ico-play': icon('play', 'white'),
    'ico-play-disabled': icon('play', 'grey'),
    'ico-pause': icon('pause', 'white'),
  };
  return Object.entries(files).map(([name, drawing]) => ({
    file: `img/live-btn/${name}.png`,
    drawing,
    width: 48,
  }));
}

function profits(): Raster[] {
  // Level 4 has no name here, so the arrow turned by 25 degrees gets no file, while the faces
  // cover 0 to 6.
  const arrows = { down: 0, 'down-small': 1, level: 2, 'up-small': 3, up: 5, 'up-large': 6 };
  return [
    ...[0, 1, 2, 3, 4, 5, 6].map((level) => ({
      file: `img/horse/emoji-${level}.png`,
      drawing: face(level),
      width: 48,
    })),
    { file: 'img/horse/emoji-neutral.png', drawing: face(2), width: 48 },
    ...Object.entries(arrows).map(([name, level]) => ({
      file: `img/horse/arrow-${name}.png`,
      drawing: payArrow(level),
      width: 48,
    })),
  ];
}
