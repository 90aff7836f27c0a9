/*
 * Checks the text form of a race's horse order, the moves between its groups, and the icons,
 * styles and colours that mark horses and names. Most cases are plain input and output. The backup
 * colours are the exception, because names already seen are remembered between calls.
 */
import { expect, it } from 'vitest';
import { FavColor, HORSE_FAV_TYPE } from '#app/util/enums/preferences';
import {
  getFavouriteIcon,
  getFavouriteType,
  getHorsePriorityImageSrc,
  getIconConfidence,
  getMarkedIcon,
} from './mark-icons';
import { getJTnameBackgroundFromBackupColorList, resetJTbackupColorConstant } from './name-backgrounds';
import {
  convertHorseSeqJson2Str,
  convertHorseSeqStr2Json,
  getHorseSeqStr4FavHorse,
  getNextHorseFavType,
  orderHorsePreference,
} from './horse-order-and-marks';

const { FAV, NORMAL, HIDE } = HORSE_FAV_TYPE;

// "A" stands for horse 10. HorseOrder runs on across the groups, so 3 and 10 take 0 and 1, and
// horse 1 in the next group goes on with 2.
it('reads the order of a race and writes it back', () => {
  expect(convertHorseSeqStr2Json('3A|12|7')).toEqual({
    1: { FavType: NORMAL, HorseOrder: 2 },
    2: { FavType: NORMAL, HorseOrder: 3 },
    3: { FavType: FAV, HorseOrder: 0 },
    7: { FavType: HIDE, HorseOrder: 4 },
    10: { FavType: FAV, HorseOrder: 1 },
  });
  // Empty groups must keep both bars, or the horses after them would land in another group.
  for (const order of ['3A|1256|7', '12||', '||7', '|12|', '1||2'])
    expect(convertHorseSeqJson2Str(convertHorseSeqStr2Json(order)!)).toBe(order);
  // Nothing to order gives an empty text one way and undefined the other, so this pair does not
  // round-trip.
  expect([convertHorseSeqJson2Str({}), convertHorseSeqStr2Json('')]).toEqual(['', undefined]);
});

it.each([
  [3, NORMAL, 'A|31256|7'],
  [5, NORMAL, '3A|1265|7'],
  [10, HIDE, '3|1256|7A'],
  ['7', FAV, '3A7|1256|'],
  [11, NORMAL, '3A|1256B|7'],
])('moves horse %s to group %i', (horse, group, order) => {
  // Horse 3 was a favourite and goes to the front of the others, while 5 was among them already
  // and goes to their end. Horse 11 is not in the order yet and is just added as "B".
  expect(getHorseSeqStr4FavHorse('3A|1256|7', horse, group)).toBe(order);
});

it('puts preference rows in a new order without touching the old ones', () => {
  const rows = [1, 2, 3].map((HorseID) => ({ ID: HorseID * 10, HorseID, Type: NORMAL, Seq: 0, Color: -1 }));
  // The ID here is matched with HorseID, not with the ID of the row. Horse 9 has no row and drops
  // out, so the places left are 0 and 2.
  const order = [3, 9, 1].map((ID, HorseOrder) => ({ ID, HorseOrder, Color: FavColor.Blue, FavType: FAV }));
  expect(orderHorsePreference(rows, order).map(({ ID, Seq, Type }) => [ID, Seq, Type])).toEqual([
    [30, 0, FAV],
    [10, 2, FAV],
  ]);
  // The row of horse 3 got blue in the result; its original must still hold -1.
  expect(rows[2]!.Color).toBe(-1);
  expect([NORMAL, FAV, HIDE].map(getNextHorseFavType)).toEqual([FAV, HIDE, NORMAL]);
});

// A favourite whose colour has no picture gives undefined, a horse without a mark gives null and
// an empty style.
it.each([
  [FAV, FavColor.Pink, 'ico-fav-s-red.svg', 'fav_small_icon_red.svg', 'favourite-pink'],
  [FAV, FavColor.Last, undefined, undefined, undefined],
  [HIDE, -1, 'fav_small_icon_grey.svg', 'fav_small_icon_grey.svg', 'favourite-hide'],
  [NORMAL, FavColor.Blue, null, null, ''],
])('marks a horse of type %i and colour %i', (Type, Color, marked, favourite, style) => {
  const horse = { Type, Color };
  expect([getMarkedIcon(horse), getFavouriteIcon(horse), getFavouriteType(horse)]).toEqual([
    marked,
    favourite,
    style,
  ]);
});

it('lets every column of priority marks begin at the top', () => {
  const marks = { IsChangeJockey: 1, Priority: 1, Preference: 3, ClassChange: -2 };
  const ids = (count: number) =>
    getHorsePriorityImageSrc(marks, count)!.map((column) => column.map(({ id }) => id));
  // Four marks in columns of three: the second column is filled up with undefined so that its mark
  // stays at the top. A single column, as with five, is not filled up.
  expect(ids(3)).toEqual([
    [1, 2, 5],
    [8, undefined, undefined],
  ]);
  expect(ids(5)).toEqual([[1, 2, 5, 8]]);
});

it.each([
  [1, ['-fullred', '-full', '-hide']],
  [-1, ['-gen', '-gen', '-hide']],
  [0, ['', '', '-hide']],
])('tells by the marks of a pick how sure the tipster is: %i', (keyRace, endings) => {
  // A hidden horse gets the same ending whatever keyRace says.
  const icons = [FAV, NORMAL, HIDE].map((type) => getIconConfidence('imgs/ico-star.svg', keyRace, type));
  expect(icons).toEqual(endings.map((ending) => `imgs/ico-star${ending}.svg`));
});

it('hands out ten backup colours, the same name always the same one', () => {
  const colourOf = (name: string) => getJTnameBackgroundFromBackupColorList(true, name);
  const names = Array.from({ length: 10 }, (_, i) => `Jockey ${i}`);
  const colours = names.map(colourOf);
  expect(new Set(colours).size).toBe(10);
  // Asking again must not use up colours. With all ten given out, an eleventh name gets an empty
  // text until the reset starts over at the first colour.
  expect([names.map(colourOf), colourOf('one more')]).toEqual([colours, '']);
  resetJTbackupColorConstant();
  expect(colourOf('one more')).toBe('jtBackupColor1');
});
