import type { Horse } from './horses';
import type { Random } from './random';
import type { Performance } from './run';
import type { Messages } from './writer';
import * as words from './words/races';

/** How the run looked, told from what happened in it. */
export function hearsay(
  random: Random,
  messages: Messages,
  performance: Performance,
  field: number,
): number | null {
  const { calls, place } = performance;
  if (!calls.length) return null;
  const early =
    calls[0] <= 2 ? words.EARLY_LEAD : calls[0] < field * 0.65 ? words.EARLY_MID : words.EARLY_BACK;
  const end =
    place === 1
      ? words.FINISH_WON
      : place <= 3
        ? words.FINISH_PLACED
        : place < field * 0.7
          ? words.FINISH_MIDDLE
          : words.FINISH_BEATEN;
  return messages.id(sentence(random.pick(words.START), random.pick(early), random.pick(end)));
}

type Text = readonly [chinese: string, english: string];

/** The same three parts always make the same sentence, the very same pair of texts. */
const sentences = new Map<Text, Map<Text, Map<Text, Text>>>();
function sentence(start: Text, early: Text, end: Text): Text {
  let byEarly = sentences.get(start);
  if (!byEarly) sentences.set(start, (byEarly = new Map()));
  let byEnd = byEarly.get(early);
  if (!byEnd) byEarly.set(early, (byEnd = new Map()));
  let text = byEnd.get(end);
  if (!text) {
    text = [`${start[0]}，${early[0]}，${end[0]}。`, `${start[1]}, ${early[1]}, ${end[1]}.`];
    byEnd.set(end, text);
  }
  return text;
}

/** The stewards name the horse first. */
export function incident(random: Random, messages: Messages, horse: Horse): number {
  const [chinese, english] = random.pick(words.INCIDENTS);
  return messages.find([`「${horse.name[0]}」${chinese}。`, `${horse.name[1]} ${english}.`]);
}
