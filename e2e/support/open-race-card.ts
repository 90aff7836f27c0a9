import { switchOnPrepared, type Device, type DeviceOptions } from './device';
import { RaceCard } from './race-card';
import { now } from './server';
import { atTheRaces } from './sign-in';

/** What the link notes in the console when it is cut. */
export const CUT_OFF =
  /WebSocket|ERR_|504|odds-debug|getRaceHorseAlert|TrackworkFile|HttpError|\[sync\]|401|HorseRaceData/;

/** A member at the races, whose device has the newest odds and hears of more. */
export async function openRaces(options: DeviceOptions = {}): Promise<Device> {
  const device = await switchOnPrepared({ language: 'EN', ...options });
  const start = now();
  await device.page.goto('/');
  await atTheRaces(device.page);
  // Until then it shows those of its last evening.
  const hasNewOdds = (since: number) => parseInt(localStorage['value.last-odds-update'], 10) > since;
  await device.page.waitForFunction(hasNewOdds, start);
  return device;
}

/** The same, with odds on the card. */
export async function openRaceCard(options: DeviceOptions = {}): Promise<Device & { card: RaceCard }> {
  const device = await openRaces(options);
  const card = new RaceCard(device.page);
  await card.waitForOdds();
  return { ...device, card };
}
