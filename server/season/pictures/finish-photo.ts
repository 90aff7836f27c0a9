/*
 * Draws up to five finishers side by side in lanes, spaced along the track by their margins, and
 * returns the picture as PNG. The wanted horse is put with its nose on the line and the others are
 * placed relative to it. `drawHorse` scales a sketch whose origin is the nose, and its shapes rely
 * on being painted from back to front.
 */
import { Canvas, colour, type Colour } from './canvas';
import { NUMBER_INKS } from './speed-map';

export interface Finisher {
  number: number;
  /** Hundredths of a length behind the winner. */
  margin: number;
}

const [TURF, SHADE, WHITE, RED, DARK] = ['#5b9c57', '#3f7a3e', '#ffffff', '#c8102e', '#241c17'].map(colour);
const COATS = ['#6b3f22', '#8a4b26', '#3a2a20', '#5a4636', '#9a9a98'].map(colour);
const [WIDTH, LANE, LINE, LENGTH] = [960, 86, 880, 150];
/** The horse below is drawn a hundred wide. */
const SCALE = 1.5;

/** The first horses at the moment when the wanted one reaches the line. */
export function finishPhoto(finishers: readonly Finisher[], place: number): Buffer {
  const shown = finishers.slice(0, 5);
  // `place` counts from 1. Beyond the shown horses the last of them is used, and an empty field
  // gives 0.
  const atLine = shown[Math.min(place, shown.length) - 1]?.margin ?? 0;
  const canvas = new Canvas(WIDTH, 70 + shown.length * LANE, TURF);
  canvas.area(0, 0, WIDTH, 34, colour('#d8dcd6'));
  canvas.area(0, 30, WIDTH, 4, WHITE);
  canvas.area(LINE, 0, 3, canvas.height, WHITE);
  for (let y = 0; y < 34; y += 12) canvas.area(LINE - 6, y, 14, 6, RED);
  shown.forEach(({ number, margin }, i) => {
    // A horse 50 hundredths behind the wanted one has its nose at 880 - 0.5 * 150 = 805; those
    // ahead are already past the line.
    const nose = LINE - ((margin - atLine) / 100) * LENGTH;
    // The body trails about 156 pixels to the left of the nose, so a horse whose nose has left the
    // picture can still be partly visible.
    if (nose > 40 && nose < WIDTH + 130) drawHorse(canvas, nose, 74 + i * LANE, number);
  });
  return canvas.png();
}

function drawHorse(canvas: Canvas, nose: number, top: number, number: number): void {
  const coat = COATS[number % COATS.length];
  const ink = NUMBER_INKS[(number - 1) % NUMBER_INKS.length];
  const line = (points: string, thickness: number, colour: Colour) => {
    // x is negative behind the nose: "-88,14" lands 132 pixels left of it and 21 below `top`.
    const at = points.split(' ').map((point) => point.split(',').map(Number));
    canvas.stroke(
      at.map(([x, y]) => [nose + x * SCALE, top + y * SCALE] as const),
      thickness * SCALE,
      colour,
    );
  };
  const ellipse = (x: number, y: number, rx: number, ry: number, colour: Colour) =>
    canvas.ellipse(nose + x * SCALE, top + y * SCALE, rx * SCALE, ry * SCALE, colour);

  ellipse(-52, 48, 46, 4, SHADE);
  line('-88,14 -100,20 -104,30', 5, DARK);
  // The far legs first, then the body over them, then the near ones.
  line('-80,22 -92,34 -104,40', 5, DARK);
  line('-36,24 -20,34 -4,36', 5, DARK);
  ellipse(-58, 17, 33, 12, coat);
  line('-34,14 -16,-2', 14, coat);
  line('-16,-3 -4,6', 8, coat);
  line('-18,-10 -19,-5', 4, coat);
  line('-82,24 -84,36 -96,46', 5, coat);
  line('-38,26 -28,38 -12,44', 5, coat);
  // The cloth and its number go over the body, and the rider's leg is painted after them.
  canvas.box(nose - 74 * SCALE, top + 8 * SCALE, 22 * SCALE, 15 * SCALE, 4, WHITE);
  canvas.text(String(number), nose - 63 * SCALE, top + 11 * SCALE, 9 * SCALE, DARK, 2.6);
  line('-50,2 -42,10 -47,17', 4.5, WHITE);
  line('-62,-1 -44,-9', 12, ink);
  line('-46,-7 -30,-1', 4.5, ink);
  ellipse(-37, -15, 6.5, 6, ink);
}
