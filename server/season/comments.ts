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
  if (!performance.calls.length) return null;
  const [early, end] = stagesOf(performance, field);
  return messages.id(
    sentence(random.pick(words.START), random.pick(words.EARLY[early]), random.pick(words.FINISH[end])),
  );
}

/** The same for a table. */
export function inShort(messages: Messages, performance: Performance, field: number): number | null {
  if (!performance.calls.length) return null;
  const [early, end] = stagesOf(performance, field);
  return messages.id(IN_SHORT[early][end]);
}

/** How well it went early and in the end, 0 for the best. */
function stagesOf({ calls, place }: Performance, field: number): [early: number, end: number] {
  const early = calls[0] <= 2 ? 0 : calls[0] < field * 0.65 ? 1 : 2;
  return [early, place === 1 ? 0 : place <= 3 ? 1 : place < field * 0.7 ? 2 : 3];
}

type Text = readonly [chinese: string, english: string];

const IN_SHORT: Text[][] = words.EARLY_IN_SHORT.map((early) =>
  words.FINISH_IN_SHORT.map((end) => [`${early[0]}，${end[0]}`, `${early[1]}, ${end[1]}`]),
);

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
