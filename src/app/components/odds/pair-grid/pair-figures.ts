import { type LastOdds } from '#app/model/last-odds';
import { Util } from '#app/util/util';
import { type Figure } from './pair-grid';

/** Live odds as they stand in a cell. Quiet ones do not show that they have moved. */
export function figureOf(line: LastOdds | undefined, isQuiet: boolean): Figure {
  const text = Util.oddsTextOf(
    line && { OddValue: line.odd, FormattedOdd: line.oddFormatted, ColourCode: 0 },
  );
  const move = isQuiet ? '' : Util.oddsMoveMarkOf(line?.colour);
  return { text, mark: move || (text.length > 3 ? 'long' : '') };
}
