import { Constants } from '#app/util/constants';

/** All that came in at one place: more than one in a dead heat. */
export interface Placed {
  place: number;
  finishers: { name: string; isOwn: boolean }[];
}

/** From the names in finishing order, and whether each of them shared its place. */
export function placedOf(names: readonly string[], areLevel: readonly boolean[]): Placed[] {
  const placed: Placed[] = [];
  names.forEach((name, i) => {
    const finisher = { name, isOwn: name === Constants.CHAR_TRIANGLE };
    const last = placed.at(-1);
    if (last && areLevel[i] && areLevel[i - 1] && !isFullPair(areLevel, last)) last.finishers.push(finisher);
    else placed.push({ place: i + 1, finishers: [finisher] });
  });
  return placed;
}

/** Four that all shared a place are two dead heats, for first and for third. */
const isFullPair = (areLevel: readonly boolean[], { finishers }: Placed) =>
  finishers.length === 2 && areLevel.length === 4 && areLevel.every(Boolean);
