/*
 * Diffs two versions of a text line by line to find where a cursor belongs in the new one. Changed
 * blocks above the cursor's line only shift it, and a block that covers the line is matched from
 * its two ends.
 */
import { diffIndices } from 'node-diff3';

/** Where the cursor belongs once other words have come in: beside the ones that it stood at. */
export function placeInWords(words: string, former: string, place: number): number {
  const [before, after] = [linesOf(former), linesOf(words)];
  const line = linesOf(former.slice(0, place)).length - 1;
  let shift = 0;
  for (const { buffer1, buffer1Content, buffer2, buffer2Content } of diffIndices(before, after)) {
    const [first, count] = buffer1;
    if (first > line) break;
    if (line < first + count) {
      const within = place - startOf(before, first);
      const inChanged = placeInChanged(buffer2Content.join('\n'), buffer1Content.join('\n'), within);
      return Math.min(startOf(after, buffer2[0]) + inChanged, words.length);
    }
    // Two lines put in above give a shift of 2. An insertion right at the cursor's line has count
    // 0, so it lands here too and pushes the cursor down.
    shift += buffer2Content.length - count;
  }
  return place + startOf(after, line + shift) - startOf(before, line);
}

/** Whoever writes at the end goes on there. */
function placeInChanged(words: string, former: string, place: number): number {
  // At the very end rest is 0: the next test is skipped, endsWith('') holds and the cursor goes to
  // the new end.
  const rest = former.length - place;
  if (rest && words.startsWith(former.slice(0, place))) return place;
  return words.endsWith(former.slice(place)) ? words.length - rest : Math.min(place, words.length);
}

const linesOf = (text: string) => text.split('\n');
const startOf = (lines: readonly string[], line: number) =>
  lines.slice(0, line).reduce((length, text) => length + text.length + 1, 0);
