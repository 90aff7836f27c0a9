import { HORSE_FAV_TYPE } from '#app/util/enums/preferences';
import { convertBackHorseNum, convertHorseNum } from './race-labels';

/**
 * A race's horses in the user's own order, as one text: favourites, the others and the hidden ones, parted by "|", each
 * horse one character. "3A|1256|7" has 3 and 10 as favourites and hides 7.
 */
export type HorseSequence = Record<string, { FavType: HORSE_FAV_TYPE; HorseOrder: number }>;

/** A row of the user's horse preferences; only what is read here is named. */
export interface HorsePreference {
  HorseID: number;
  HorseNum?: number;
  Type: number;
  Seq: number;
  Color: number;
  [column: string]: unknown;
}

const GROUPS = [HORSE_FAV_TYPE.FAV, HORSE_FAV_TYPE.NORMAL, HORSE_FAV_TYPE.HIDE] as const;

export function convertHorseSeqStr2Json(sHorseSeq?: string | null): HorseSequence | undefined {
  if (!sHorseSeq) return undefined;
  const horses = GROUPS.flatMap((FavType, i) =>
    [...(sHorseSeq.split('|')[i] ?? '')].map((code) => ({ code, FavType })),
  );
  return Object.fromEntries(
    horses.map(({ code, FavType }, HorseOrder) => [convertBackHorseNum(code), { FavType, HorseOrder }]),
  );
}

/** The text of such a record. Horses stand in the order of their places; one out of its group joins the open one. */
export function convertHorseSeqJson2Str(jsonHorseSeq: HorseSequence): string {
  const horses = Object.entries(jsonHorseSeq);
  if (!horses.length) return '';
  let open = 0;
  let text = '';
  for (let place = 0; place < horses.length; place++) {
    const horse = horses.find(([, { HorseOrder }]) => HorseOrder === place);
    if (!horse) continue;
    const [number, { FavType }] = horse;
    const group = GROUPS.indexOf(FavType);
    if (group > open) {
      text += '|'.repeat(group - open);
      open = group;
    }
    text += convertHorseNum(number.replaceAll('"', ''));
  }
  return text + '|'.repeat(2 - open);
}

/** The text after one horse has moved to another group. A former favourite goes first among the others. */
export function getHorseSeqStr4FavHorse(
  sHorseSeq: string,
  horseNum: number | string,
  favType: HORSE_FAV_TYPE,
): string {
  const code = String(convertHorseNum(horseNum));
  const wasFavourite = sHorseSeq.split('|')[0]!.includes(code);
  const [favourites = '', others = '', hidden = ''] = sHorseSeq.replace(code, '').split('|');
  switch (favType) {
    case HORSE_FAV_TYPE.FAV:
      return `${favourites}${code}|${others}|${hidden}`;
    case HORSE_FAV_TYPE.NORMAL:
      return `${favourites}|${wasFavourite ? code + others : others + code}|${hidden}`;
    default:
      return `${favourites}|${others}|${hidden}${code}`;
  }
}

export function getHorsePreferenceByHorseNum<T extends { HorseNum?: unknown }>(
  horsePreferences: readonly T[] | null | undefined,
  horseNum: number | string,
): T | null {
  return horsePreferences?.find((row) => String(row.HorseNum) === String(horseNum)) ?? null;
}

export function getHorsePreferenceByHorseID<T extends { HorseID?: unknown }>(
  horsePreferences: readonly T[] | null | undefined,
  horseID: number | string,
): T | null {
  return horsePreferences?.find((row) => String(row.HorseID) === String(horseID)) ?? null;
}

/** Copies of the rows in a new order, each with its new colour, place and type. */
export function orderHorsePreference<T extends HorsePreference>(
  horsePreferences: readonly T[],
  orderArr: readonly { ID: number; Color: number; HorseOrder: number; FavType: number }[],
): T[] {
  return orderArr.flatMap(({ ID, Color, HorseOrder, FavType }) => {
    const row = getHorsePreferenceByHorseID(horsePreferences, ID);
    return row ? [{ ...row, Color, Seq: HorseOrder, Type: FavType }] : [];
  });
}

export function getNextHorseFavType(horseFavType: number): HORSE_FAV_TYPE {
  if (horseFavType === HORSE_FAV_TYPE.NORMAL) return HORSE_FAV_TYPE.FAV;
  return horseFavType === HORSE_FAV_TYPE.FAV ? HORSE_FAV_TYPE.HIDE : HORSE_FAV_TYPE.NORMAL;
}
