/*
 * Draws a round icon and returns it twice as PNG, without and with a golden ring. The ID decides
 * between paper and face, while the index varies the colours and features, so the same pair gives
 * the same icon. Both drawings are layered from back to front.
 */
import { Canvas, colour, type Colour } from './canvas';

const BACKDROPS = '#2a6f97 #c1666b #48a9a6 #d4b483 #6a4c93 #e07a5f #81b29a #3d5a80 #f2a65a #577590 #b56576'
  .split(' ')
  .map(colour);
const SKIN = ['#f2c9a1', '#e8b48a', '#d99f75'].map(colour);
const HAIR = ['#2b2320', '#6b6b6b', '#4a3226', '#e4e0da'].map(colour);
const [WHITE, DARK, GOLD] = ['#ffffff', '#2b2b2b', '#ffc83d'].map(colour);

/** A face for a person, a folded paper for a journal; and the same with a golden ring for the chosen one. */
export function tipsterIcons(id: number, index: number): { plain: Buffer; selected: Buffer } {
  const canvas = new Canvas(160, 160);
  canvas.ellipse(80, 80, 79, 79, colour('#e6eaee'));
  canvas.ellipse(80, 80, 71, 71, BACKDROPS[index % BACKDROPS.length]);
  if (id >= 50 && id < 100) paper(canvas);
  else face(canvas, index);
  const plain = canvas.png();
  // The plain picture is already encoded, so the same canvas can be drawn on further. The ring
  // covers 71 to 79 from the centre, just the pale rim around the backdrop.
  canvas.ring(80, 80, 75, 8, GOLD);
  return { plain, selected: canvas.png() };
}

function paper(canvas: Canvas): void {
  // The grey sheet lies lower and further left, so its edge shows from under the white one.
  canvas.box(42, 38, 76, 86, 5, colour('#c9cfd4'));
  canvas.box(46, 34, 72, 86, 5, WHITE);
  canvas.box(54, 43, 56, 12, 2, DARK);
  canvas.box(54, 62, 26, 24, 2, colour('#9fb7a5'));
  for (const y of [63, 71, 79]) canvas.box(86, y, 24, 4, 2, colour('#a8b0b6'));
  for (const y of [94, 102, 110]) canvas.box(54, y, 56, 4, 2, colour('#a8b0b6'));
}

function face(canvas: Canvas, index: number): void {
  // Three skins and four hair colours repeat together only after twelve indexes. Index 5 takes
  // skin 2 and hair 3.
  const [skin, hair]: Colour[] = [SKIN[index % SKIN.length], HAIR[(index * 3) % HAIR.length]];
  // Shoulders stay inside the disc.
  canvas.ellipse(80, 134, 40, 26, BACKDROPS[(index + 4) % BACKDROPS.length]);
  canvas.box(70, 96, 20, 22, 8, skin);
  canvas.ellipse(80, 68, 30, 34, hair);
  // Smaller than the hair behind it, which leaves a rim of hair around the face.
  canvas.ellipse(80, 76, 26, 29, skin);
  // The fringe is 14, 18 or 22 high.
  canvas.box(54, 44, 52, 14 + (index % 3) * 4, 9, hair);
  for (const x of [70, 90]) canvas.ellipse(x, 76, 3, 3.6, DARK);
  canvas.stroke([[71, 90], [80, 94], [89, 90]], 3, colour('#a4473f')); // prettier-ignore
  if (index % 2 === 0) {
    // The first point is repeated at the end to close each lens.
    for (const x of [69, 91]) canvas.stroke([[x - 8, 70], [x + 8, 70], [x + 7, 82], [x - 7, 82], [x - 8, 70]], 2.4, DARK); // prettier-ignore
    canvas.stroke([[77, 74], [83, 74]], 2.4, DARK); // prettier-ignore
  }
  // These indexes are odd, so a face has glasses or a hat, not both.
  if (index % 4 === 3) {
    canvas.box(46, 42, 68, 7, 3, DARK);
    canvas.box(57, 22, 46, 24, 8, DARK);
  }
}
