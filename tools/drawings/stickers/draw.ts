/*
 * Puts one sticker together as a complete SVG of 512 by 512. The sticker's tuple names a
 * character, a mood, a pose and things, which are looked up and stacked from back to front, with
 * the words on top. The index affects only the colour and tilt of the words.
 */
import { colours } from '../palette';
import { arms, cast, grips } from './cast';
import { type Sticker } from './packs';
import { at, INK } from './pen';
import { around, held, type Around, type Held } from './things';

const WORDS = [colours.red, colours.brand, colours.blue, '#c2560a', colours.purple];

/** One sticker with its words, on nothing, with a white rim that keeps it apart from any ground. */
export function drawSticker(sticker: Sticker, index: number, script: 'TW' | 'CN'): string {
  const [tw, cn, , who, mood, pose, ...things] = sticker;
  const figure = cast[who];
  const air = things.filter((thing): thing is Around => thing in around).map((thing) => around[thing]);
  // Held things follow the head and precede the arms, so the hands close over them.
  const inHand = things
    .filter((thing): thing is Held => thing in held)
    .map((thing) => at(...grips[pose], held[thing], 0, 0.86));
  const drawing = [
    air,
    figure.body,
    figure.head(mood),
    inHand,
    arms(figure, pose),
    say(script === 'CN' ? cn : tw, index, script),
  ];
  const content = drawing.flat().join('');
  // The content is written twice: first all in white with a stroke of 30, then in its own colours,
  // so the white shows around the whole outline.
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 512 512" width="512" height="512">
<style>.rim *{stroke:#fff!important;stroke-width:30px!important;fill:#fff!important;vector-effect:non-scaling-stroke}</style>
<g transform="translate(256 251) scale(.94) translate(-256 -256)" stroke="${INK}" stroke-width="8" stroke-linejoin="round" stroke-linecap="round">
<g class="rim">${content}</g>${content}</g></svg>`;
}

function say(words: string, index: number, script: 'TW' | 'CN'): string {
  // Up to four characters get the full 124; five get 100.
  const size = Math.min(124, 500 / words.length);
  const font = `Noto Sans CJK ${script === 'CN' ? 'SC' : 'HK'}`;
  const text = (style: string) =>
    `<text font-family="${font}" font-weight="900" font-size="${size}" text-anchor="middle" dominant-baseline="central" ${style}>${words}</text>`;
  const colour = WORDS[index % WORDS.length]!;
  // The tilt runs through -3, 0 and 3 degrees.
  return at(
    256,
    444,
    text(`fill="#fff" stroke="#fff" stroke-width="20"`) +
      text(`fill="${colour}" stroke="${colour}" stroke-width="3"`),
    (index % 3) * 3 - 3,
  );
}
