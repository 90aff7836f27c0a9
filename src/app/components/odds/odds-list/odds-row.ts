import { type LastOdds } from '#app/model/last-odds';
import { Odd } from '#app/model/odd';
import { type Runner } from '#app/providers/data/racing-data/queries/races';
import { Constants } from '#app/util/constants';
import { OddsChangeType, type PoolType, PoolTypeShort } from '#app/util/enums/odds';
import { HORSE_FAV_TYPE } from '#app/util/enums/index';
import { Util } from '#app/util/util';

/** A runner's odds in one pool. */
export interface OddsCell {
  pool: PoolType;
  /** Translation key. */
  label: string;
  /** Missing until the pool has odds. */
  line?: LastOdds;
  text: string;
  /** How the odds look after their move. */
  mark: string;
  /** What the odds were; empty when they have not moved, and after the race. */
  from: string;
  /** What was bet while they got shorter, in the unit "oddsChangeUnit". */
  money: number;
  /** How the markets abroad see the runner. */
  icon: string;
}

/** A runner with all that the list says of it, worked out when something changes and not on each pass. */
export interface OddsRow {
  runner: Runner;
  /** Style class of the user's mark. */
  tint: string;
  isScratched: boolean;
  medal?: string;
  silks: string;
  draw: string;
  cells: OddsCell[];
}

const NO_ICON = 'assets/imgs/blank-short.svg';

export function rowOf(
  runner: Runner,
  pools: readonly { pool: PoolType; line?: LastOdds; icon?: string | null }[],
  isRaceEnded: boolean,
): OddsRow {
  return {
    runner,
    tint: Util.tintOf(runner),
    isScratched: !!pools[0]?.line?.scratched || runner.Scratched === 1,
    medal: isRaceEnded ? Constants.raceMedalImages[(runner.FinishPlace ?? 0) - 1] : undefined,
    silks: Util.getRaceColour(runner.RaceColour),
    draw: Util.getDrawUnicode(runner.Draw),
    cells: pools.map(({ pool, line, icon }) => ({
      pool,
      label: PoolTypeShort[pool]!,
      line,
      text: Util.oddsTextOf(line && new Odd(line.odd, line.oddFormatted, null)),
      icon: icon || NO_ICON,
      ...(runner.FavType === HORSE_FAV_TYPE.HIDE ? STILL : isRaceEnded ? finalOf(line) : moveOf(line)),
    })),
  };
}

type Move = Pick<OddsCell, 'mark' | 'from' | 'money'>;

/** A hidden runner keeps its odds, and nothing about them catches the eye. */
const STILL: Move = { mark: '', from: '', money: 0 };

/** After the race the favourite is still told from the others. */
const finalOf = (line?: LastOdds): Move =>
  line?.oddChangeType === OddsChangeType.Hot
    ? { ...STILL, mark: Util.oddsMoveMarkOf(OddsChangeType.Hot) }
    : STILL;

function moveOf(line?: LastOdds): Move {
  if (!line) return STILL;
  const { realPrevOddFormatted: former = '', oddFormatted, realPrevOdd } = line;
  // The colour is that of the move shown: of two or of ten minutes.
  const isHot = line.oddChangeType === OddsChangeType.Hot;
  const move = isHot ? OddsChangeType.Hot : (line.upDownType ?? line.oddChangeType);
  return {
    mark: Util.oddsMoveMarkOf(move),
    from: realPrevOdd && former !== oddFormatted ? former : '',
    money: move >= OddsChangeType.Decreasing ? Util.inMoneyOfLanguage(line.realBetMoneyNumber ?? 0) : 0,
  };
}
