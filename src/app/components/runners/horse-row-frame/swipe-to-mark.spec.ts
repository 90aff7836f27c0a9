/*
 * Each table row gives a mark, then the tint and the two actions `rowMarkOf` should answer,
 * written as "colour label". Purple has no next colour in the table of `swipe-to-mark.ts`, so its
 * favourite action comes back to the yellow `#FFC506`.
 */
import { expect, it } from 'vitest';
import { FavColor, HORSE_FAV_TYPE } from '#app/util/enums/index';
import { rowMarkOf } from './swipe-to-mark';

const { FAV, NORMAL, HIDE } = HORSE_FAV_TYPE;

it.each([
  ['unmarked horse', NORMAL, -1, '', '#FFC506 fav', '#A6A8AB hide'],
  ['yellow favourite', FAV, FavColor.Yellow, 'favourite-yellow', '#D4145A fav', '#00B1D8 unlock'],
  ['green favourite', FAV, FavColor.Green, 'favourite-green', '#FF4600 fav', '#00B1D8 unlock'],
  ['purple favourite', FAV, FavColor.Purple, 'favourite-purple', '#FFC506 fav', '#00B1D8 unlock'],
  ['hidden horse', HIDE, -1, 'favourite-hide', '#00B1D8 unlock', ''],
])('offers for a %s what comes next', (_, FavType, favColor, tint, fav, hide) => {
  const mark = rowMarkOf({ FavType, favColor });
  // Called without an argument it reads `mark.hide`; a hidden horse has none, which gives the
  // empty string.
  const shown = (box = mark.hide) => (box ? `${box.colour} ${box.label}` : '');
  expect([mark.tint, shown(mark.fav), shown()]).toEqual([tint, fav, hide]);
});
