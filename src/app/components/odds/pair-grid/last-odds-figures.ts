/*
 * Turns a live odds record into a cell's text and style class; a move's class comes before the one
 * for text over three characters.
 */
import { type LastOdds } from '#app/model/last-odds';
import { Util } from '#app/util/util';
import { type Figure } from './pair-grid';

/** Live odds as they stand in a cell. */
export function figureOf(line: LastOdds | undefined): Figure {
  const text = Util.oddsTextOf(
    line && { OddValue: line.odd, FormattedOdd: line.oddFormatted, ColourCode: 0 },
  );
  return { text, mark: Util.oddsMoveMarkOf(line?.colour) || (text.length > 3 ? 'long' : '') };
}
