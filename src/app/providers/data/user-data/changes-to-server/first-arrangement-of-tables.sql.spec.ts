/*
 * Lets two devices pin or hide statistics tables while apart and checks what both hold after
 * syncing. Each choice goes into the device's own database and crosses over only through the sync
 * calls, so their order decides whose change is the later one.
 */
import { expect, it } from 'vitest';
import { type UserDevice } from '#app/providers/data/user-data/testing/user-device';
import { withTwoDevices } from '#app/providers/data/user-data/testing/two-devices';
import {
  PARAM_STATS_HIDDEN_TABLES as HIDDEN,
  PARAM_STATS_TABLES_ORDER as ORDER,
} from '#app/util/constants/parameter-names';

let phone: UserDevice;
let tablet: UserDevice;
withTwoDevices((devices) => ({ phone, tablet } = devices));

const store = ({ app }: UserDevice, order: string) => app.db.updateClientParam(ORDER, order);
const orders = () => Promise.all([phone, tablet].map(({ app }) => app.db.findClientParam(ORDER)));

it('keeps the tables that were pinned on both devices, one of which did not know of any order', async () => {
  await store(phone, '4,1:0,2,3,5,6,7,8,9,10,11');
  await phone.sync();
  await store(tablet, '7:0,1,2,3,4,5,6,8,9,10,11');
  // Two changes now wait unsent: the first, made where no order stood, lets the join happen, and
  // the last gives its text, so 2 and 7 come before the phone's 4 and 1.
  await store(tablet, '2,7:0,1,3,4,5,6,8,9,10,11');
  for (const device of [tablet, phone]) await device.sync();
  const both = '2,7,4,1:0,3,5,6,8,9,10,11';
  expect(await orders()).toEqual([both, both]);

  // From then on both know, and the later order is the one that counts.
  await store(phone, '7,4,1:2,0,3,5,6,8,9,10,11');
  await phone.sync();
  // The tablet has not seen 7,4,1, but its change replaces an order it knew, so nothing is joined
  // and only 2 stays pinned.
  await store(tablet, '2:7,4,1,0,3,5,6,8,9,10,11');
  for (const device of [tablet, phone]) await device.sync();
  expect((await orders()).map((order) => order!.split(':')[0])).toEqual(['2', '2']);
});

it('keeps the tables that were hidden on both devices, one of which did not know of the other', async () => {
  await phone.app.db.updateClientParam(HIDDEN, '2,9');
  await phone.sync();
  await tablet.app.db.updateClientParam(HIDDEN, '5');
  for (const device of [tablet, phone]) await device.sync();
  const hidden = [tablet, phone].map(({ app }) => app.db.findClientParam(HIDDEN));
  expect(await Promise.all(hidden)).toEqual(['2,5,9', '2,5,9']);
});
