import { TintedOdds } from '#app/components/odds/runner-odds/tinted-odds';
import { drawOf } from '#app/components/records/past-race-row/past-race';
import { type BoardRow, type BoardRunner } from '#app/model/board-row';
import { Constants } from '#app/util/constants';
import { HORSE_FAV_TYPE } from '#app/util/enums/index';
import { Util } from '#app/util/util';

const ENGLISH_SHORT_NAME = 3;
/** In tenths: from here on, odds are long. */
const LONG = 100;
const MISSING = '--';
/** Letters of a word that has room as large as the others are written, below a race and at the side. */
const ORDINARY = 9;
const ORDINARY_AT_SIDE = 11;

/** A runner with all that its cell says, worked out when the rows arrive and not on each pass. */
export interface BoardCell {
  runner: BoardRunner;
  shortName: string;
  longWord: number | null;
  /** Ringed in Chinese, in brackets in English; empty without one. */
  draw: string;
  /** Who rides for a trainer, who trains for a jockey. */
  partner: string;
  partnerWord: number | null;
  icons: string[];
  /** Of the first four. */
  medal?: string;
  /** The place of the others, or why there is none; empty before the result. */
  place: string;
  /** After the race, nothing asks to be bet on. */
  isOver: boolean;
  win: TintedOdds;
  placing: TintedOdds;
  /** All style classes of the two, in one: to compare lists of them takes longer than all the rest. */
  winLook: string;
  placingLook: string;
  /** Set where they are on screen. */
  drawOdds?: () => void;
  /** How the markets abroad see the runner. */
  abroad: (string | null | undefined)[];
  /** For those in the super mode: the odds before the day, and after the second how far they came, in percent. */
  before: string[];
  /** The mark of that way; empty when it was short, and after the race. */
  move: string;
  /** Style class of the user's mark, which changes in place. */
  tint: string;
  favType?: number;
  favColor?: number;
}

/** A jockey or a trainer with as many lines as they have runners in one race. */
export interface BoardPerson {
  row: BoardRow;
  longWord: number | null;
  lines: (BoardCell | undefined)[][];
}

export function personOf(
  row: BoardRow,
  races: readonly (readonly BoardRunner[])[],
  cellOf: (runner: BoardRunner, column: number) => BoardCell,
): BoardPerson {
  const lines = Math.max(1, ...races.map(({ length }) => length));
  return {
    row,
    longWord: longWordOf(row.name, ORDINARY_AT_SIDE),
    lines: Array.from({ length: lines }, (_, line) =>
      races.map((runners, column) => runners[line] && cellOf(runners[line], column)),
    ),
  };
}

/** `former` is the cell of the same runner before the rows were read anew: its odds go on from there. */
export function cellOf(
  runner: BoardRunner,
  isTrainers: boolean,
  isOver: boolean,
  former?: BoardCell,
): BoardCell {
  const isEnglish = Constants.isEnglish();
  const medal = Constants.raceSmallMedalImages[(runner.FinishPlace ?? 0) - 1];
  const partner = (isTrainers ? runner.JockeyName : runner.TrainerName) ?? '';
  return {
    runner,
    shortName: isEnglish
      ? runner.ShortHorseName.slice(0, ENGLISH_SHORT_NAME).toUpperCase()
      : runner.ShortHorseName,
    longWord: longWordOf(runner.HorseName, ORDINARY),
    draw: runner.Draw ? drawOf(runner.Draw) : '',
    partner,
    partnerWord: longWordOf(partner, ORDINARY),
    icons: [],
    medal,
    // The stamp says it of a scratched runner.
    place: medal || runner.Scratched === 1 ? '' : Util.resultOf(runner.FinishPlace),
    isOver,
    win: former?.win ?? new TintedOdds(),
    placing: former?.placing ?? new TintedOdds(),
    winLook: '',
    placingLook: '',
    abroad: [],
    before: beforeOf(runner),
    move: isOver ? '' : Util.oddsMoveMarkOf(runner.move),
    tint: '',
  };
}

/** Takes the odds from the runner's record and draws them. True if the icons of the markets abroad are others now. */
export function followOdds(cell: BoardCell): boolean {
  const { runner, win, placing, isOver } = cell;
  const before = [win.text, cell.winLook, placing.text, cell.placingLook];
  win.follow(runner, 'Win');
  placing.follow(runner, 'Place');
  const isFancied = !isOver && (runner.Win?.OddValue || LONG) < LONG;
  cell.winLook = `${isFancied ? 'fancied ' : ''}${isOver ? '' : win.mark}`;
  cell.placingLook = `placing ${isOver ? '' : placing.mark}`;
  if ([win.text, cell.winLook, placing.text, cell.placingLook].some((value, i) => value !== before[i]))
    cell.drawOdds?.();
  const abroad = [runner.icons?.wImage, runner.icons?.pImage];
  if (abroad.every((icon, i) => icon === cell.abroad[i])) return false;
  cell.abroad = abroad;
  return true;
}

/** Takes the user's mark from the runner's record. False if it is as it was. */
export function followMark(cell: BoardCell, isEntryCard: boolean): boolean {
  const { FavType, favColor } = cell.runner;
  if (FavType === cell.favType && favColor === cell.favColor) return false;
  cell.favType = FavType;
  cell.favColor = favColor;
  cell.tint = Util.tintOf(cell.runner);
  cell.icons = iconsOf(cell.runner, isEntryCard);
  return true;
}

function iconsOf(runner: BoardRunner, isEntryCard: boolean): string[] {
  // Of three marks for one runner, the change of class is the least.
  const isCrowded = !isEntryCard && runner.IsReplaced === 1 && runner.FavType === HORSE_FAV_TYPE.FAV;
  const shown = isCrowded ? { ...runner, ClassChange: 0 } : runner;
  return (Util.getHorsePriorityImageSrc(shown, 1) ?? []).flat().map(({ src }) => src);
}

function beforeOf({ Odds = [], OddChange }: BoardRunner): string[] {
  const texts = Array.from({ length: 5 }, (_, i) => String(Util.getFormattedOdd(Odds[i] ?? null) ?? MISSING));
  return texts.toSpliced(2, 0, OddChange == null ? MISSING : `${OddChange}%`);
}

/**
 * All names have letters of one size, for words of an ordinary length. Where one is longer, its letters are counted: its
 * name is written smaller.
 */
function longWordOf(name: string, ordinary: number): number | null {
  const longest = Util.longestWordOf(name);
  return longest > (Constants.isEnglish() ? ordinary : 4) ? longest : null;
}
