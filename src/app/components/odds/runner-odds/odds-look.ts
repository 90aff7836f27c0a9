import { type Odd } from '#app/model/odd';
import { Constants } from '#app/util/constants';

/** Stands for odds that are missing, also those of a scratched runner. */
const NO_ODDS = '--';

export function oddsTextOf(odd: Odd | null | undefined): string {
  const isMissing = !odd || odd.OddValue <= 0 || odd.OddValue === Constants.DEFAULT_ODDS_VALUE;
  return isMissing ? NO_ODDS : String(odd.FormattedOdd ?? NO_ODDS);
}

const MARKS: Readonly<Record<number, string>> = {
  1: 'favourite',
  2: 'dropTwentyPercent',
  3: 'dropFiftyPercent',
};

/** Style class of the colour code that the odds engine gives to a sharp move. */
export function oddsMarkOf(extra: { ColourCode?: number | null } | null | undefined): string {
  return MARKS[extra?.ColourCode ?? 0] ?? '';
}
