import { FavColor, HORSE_FAV_TYPE } from '#app/util/enums/index';
import { Util } from '#app/util/util';

interface ActionBox {
  colour: string;
  icon: string;
  /** Translation key. */
  label: string;
}

/** How a row shows the user's mark on its horse, and what its two actions would make of it. */
export interface RowMark {
  /** Style class of the row, empty without a mark. */
  tint: string;
  fav: ActionBox;
  /** None on a horse that is hidden already. */
  hide?: ActionBox;
}

const YELLOW = '#FFC506';
const BLUE = '#00B1D8';
const GREY = '#A6A8AB';

/** The colour that comes after each. */
const NEXT_COLOUR: Readonly<Record<number, string>> = {
  [FavColor.Yellow]: '#D4145A',
  [FavColor.Pink]: '#4DEC86',
  [FavColor.Green]: '#FF4600',
  [FavColor.Orange]: '#43CBFC',
  [FavColor.Blue]: '#885DFF',
};

const ICONS = {
  fav: './assets/imgs/ico-Add_bookmark.svg',
  hide: './assets/imgs/ico-Hide.svg',
  unlock: './assets/imgs/ico-Unlock.svg',
};

const known = new Map<number, RowMark>();

/** Rows ask on every pass, so each of the few answers is made once. */
export function rowMarkOf({ FavType, favColor }: { FavType: number; favColor: number }): RowMark {
  const key = FavType * 10 + (FavType === HORSE_FAV_TYPE.FAV ? favColor : 0);
  let mark = known.get(key);
  if (!mark) known.set(key, (mark = makeMark(FavType, favColor)));
  return mark;
}

function makeMark(type: number, color: number): RowMark {
  const tint = Util.getFavouriteType({ Type: type, Color: color }) ?? '';
  const clear = { colour: BLUE, icon: ICONS.unlock, label: 'unlock' };
  if (type === HORSE_FAV_TYPE.HIDE) return { tint, fav: clear };
  const isFavourite = type === HORSE_FAV_TYPE.FAV;
  return {
    tint,
    fav: { colour: (isFavourite && NEXT_COLOUR[color]) || YELLOW, icon: ICONS.fav, label: 'fav' },
    hide: isFavourite ? clear : { colour: GREY, icon: ICONS.hide, label: 'hide' },
  };
}
