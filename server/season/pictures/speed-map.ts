/*
 * Paints a track with a header for the race and one numbered disc for each runner, and returns it
 * as PNG. Going across, the discs follow the rank of the horses' `style`; going up, they follow
 * the draw. The background is painted first because `area` overwrites whatever lies below it.
 */
import type { CardRace } from '../today';
import { Canvas, colour } from './canvas';

/** What the saddle cloths of the numbers 1 to 14 look like. */
export const NUMBER_INKS =
  '#c8102e #f6f4ec #1d4ea3 #f7c600 #00843d #1c1c1c #f2761b #f49ac1 #7cc4e8 #6a3d9a #9aa3ab #8fce00 #7a1f2b #b98b4e'
    .split(' ')
    .map(colour);
const WHITE = colour('#ffffff');
const BLACK = colour('#1c1c1c');

/** Where each runner is expected early on: the leaders on the right, low draws along the rail below. */
export function speedMap({ plan, runners }: CardRace): Buffer {
  const canvas = new Canvas(760, 420, colour(plan.distance.allWeather ? '#c9a66b' : '#4f9a52'));
  const stripe = colour(plan.distance.allWeather ? '#c19c60' : '#58a55b');
  for (let x = 0; x < 760; x += 152) canvas.area(x, 64, 76, 356, stripe);
  canvas.area(0, 0, 760, 64, colour('#12344d'));
  canvas.text(`R${plan.number}`, 46, 16, 32, WHITE);
  canvas.text(`${plan.distance.metres}M`, 660, 18, 28, colour('#ffd75e'));
  canvas.stroke([[250, 32], [500, 32]], 4, WHITE); // prettier-ignore
  canvas.stroke([[486, 20], [500, 32], [486, 44]], 4, WHITE); // prettier-ignore
  canvas.box(0, 402, 760, 6, 3, WHITE);
  for (let x = 20; x < 760; x += 90) canvas.box(x, 402, 4, 18, 2, WHITE);

  // Only numbered runners that still take part count, for the widest draw as well.
  const field = runners.filter(({ number, scratched }) => number > 0 && !scratched);
  const wide = Math.max(...field.map(({ draw }) => draw));
  const inOrder = [...field].sort((a, b) => a.horse.style - b.horse.style);
  inOrder.forEach((runner, i) => {
    // Spread evenly by rank, not by the size of `style`: the lowest is at 700 and the last at 60.
    // `Math.max` keeps a lone runner from dividing by zero.
    const x = 700 - (i / Math.max(1, inOrder.length - 1)) * 640;
    // Draw 1 lies at 372 and the widest draw at 104.
    const y = 372 - ((runner.draw - 1) / Math.max(1, wide - 1)) * 268;
    const ink = NUMBER_INKS[(runner.number - 1) % NUMBER_INKS.length];
    canvas.ellipse(x + 2, y + 3, 21, 21, colour('#2f5f31'));
    canvas.ellipse(x, y, 21, 21, WHITE);
    canvas.ellipse(x, y, 18, 18, ink);
    // Weighted brightness: the yellow #f7c600 gives about 193 and takes black figures, the red
    // #c8102e about 74 and takes white.
    const isPale = ink[0] * 0.3 + ink[1] * 0.6 + ink[2] * 0.1 > 150;
    canvas.text(String(runner.number), x, y - 9, 18, isPale ? BLACK : WHITE, 2.8);
  });
  return canvas.png();
}
