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
  const start = random.pick(words.START);
  const early = random.pick(
    calls[0] <= 2 ? words.EARLY_LEAD : calls[0] < field * 0.65 ? words.EARLY_MID : words.EARLY_BACK,
  );
  const end = random.pick(
    place === 1
      ? words.FINISH_WON
      : place <= 3
        ? words.FINISH_PLACED
        : place < field * 0.7
          ? words.FINISH_MIDDLE
          : words.FINISH_BEATEN,
  );
  return messages.id([`${start[0]}，${early[0]}，${end[0]}。`, `${start[1]}, ${early[1]}, ${end[1]}.`]);
}

/** The stewards name the horse first. */
export function incident(random: Random, messages: Messages, horse: Horse): number {
  const [chinese, english] = random.pick(words.INCIDENTS);
  return messages.id([`「${horse.name[0]}」${chinese}。`, `${horse.name[1]} ${english}.`]);
}
