/*
 * Checks that the weights a user gives to finesse alerts reach a second device, and that both
 * devices agree after changing different weights while apart. Weights are stored on one device,
 * carried over by sync, and read back with the alerts that are left out as 0.
 */
import { withTwoDevices } from '#app/providers/data/user-data/testing/two-devices';
import { expect, it } from 'vitest';
import { type UserDevice } from '#app/providers/data/user-data/testing/user-device';

let phone: UserDevice;
let tablet: UserDevice;
withTwoDevices(async (devices) => {
  ({ phone, tablet } = devices);
  // getFinesseSettings starts from the rows of AlertDefinition, so these kinds must exist on both
  // devices before a weight can show.
  const kinds = `INSERT INTO AlertDefinition (AlertID, AlertGroup, AlertType) VALUES (11, 1, 'Pro'), (31, 3, 'Pro'), (32, 3, 'Con')`;
  for (const { app } of [phone, tablet]) await app.db.db!.executeSql(kinds);
});

const weigh = ({ app }: UserDevice, AlertID: number, AlertWeight: number, IsIncluded = 1) =>
  app.db.storeFinesseSettings([{ AlertID, AlertWeight, IsIncluded }]);

/** What is not as it came, by alert. */
const weights = async ({ app }: UserDevice) =>
  Object.fromEntries(
    (await app.db.getFinesseSettings())
      .filter(({ AlertWeight }) => AlertWeight !== 1)
      .map(({ AlertID, AlertWeight }) => [AlertID, AlertWeight]),
  );

it('brings a first weight to the other device, and keeps what both have changed without knowing of each other', async () => {
  await weigh(phone, 31, 2);
  await phone.sync();
  // Emptied so that what is found below was published by this sync.
  tablet.app.published.length = 0;
  await tablet.sync();
  expect(tablet.app.published.map(([topic]) => topic)).toContain('dataChanged:finesse');
  expect(await weights(tablet)).toEqual({ 31: 2 });

  await weigh(phone, 32, 0);
  await weigh(tablet, 11, 2, 0);
  // Back to the normal weight 1, so the helper weights no longer lists 31.
  await weigh(tablet, 31, 1);
  // The phone's second sync fetches what the tablet sent after the phone's first.
  for (const device of [phone, tablet, phone, tablet]) await device.sync();
  // Not included, it doesn't count, whatever its weight.
  expect(await weights(phone)).toEqual({ 11: 0, 32: 0 });
  expect(await weights(tablet)).toEqual({ 11: 0, 32: 0 });
});
