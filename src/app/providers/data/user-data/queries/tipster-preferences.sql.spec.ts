/*
 * Checks that a user's choices of tipsters agree on two devices after syncing, also when both have
 * changed the same tipster while apart. The choices are read in the order of Seq, so comparing the
 * lists compares the order as well.
 */
import { withTwoDevices } from '#app/providers/data/user-data/testing/two-devices';
import { expect, it } from 'vitest';
import { type UserDevice } from '#app/providers/data/user-data/testing/user-device';
import { TIPSTER_FAV_TYPE } from '#app/util/enums/tips';

const { FAV, HIDE, NORMAL } = TIPSTER_FAV_TYPE;

let phone: UserDevice;
let tablet: UserDevice;
withTwoDevices((devices) => ({ phone, tablet } = devices));

const choices = async ({ app }: UserDevice) =>
  (await app.db.getTipsterPreferences()).map(({ Tipster, TipsterType }) => [Tipster, TipsterType]);

it('brings the same choices, in the same order, to two devices that both change them', async () => {
  await phone.app.db.storeTipsterPreference(12, FAV);
  await phone.app.db.storeTipsterPreference(2, FAV);
  // The same type again keeps the place: 12 got Seq 0 and 2 got Seq 1, and 12 stays at 0.
  await phone.app.db.storeTipsterPreference(12, FAV);
  await phone.sync();
  tablet.app.published.length = 0;
  await tablet.sync();
  expect(tablet.app.published.map(([topic]) => topic)).toContain('dataChanged:tipster');
  expect(await choices(tablet)).toEqual([[12, FAV], [2, FAV]]); // prettier-ignore

  // Both without having heard of the other.
  await phone.app.db.storeTipsterPreference(2, NORMAL);
  await tablet.app.db.storeTipsterPreference(2, HIDE);
  for (const device of [phone, tablet, phone, tablet]) await device.sync();
  expect(await choices(phone)).toEqual(await choices(tablet));
  // Going back to NORMAL keeps the row, so there are two whichever change wins.
  expect(await choices(phone)).toHaveLength(2);
  expect(await phone.app.db.getTipsterPreference(7)).toBe(NORMAL);
});
