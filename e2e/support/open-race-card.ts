import { openDevice, type Device, type DeviceOptions } from './device';
import { RaceCard } from './race-card';
import { signIn } from './sign-in';

/** What the link notes in the console when it is cut. */
export const CUT_OFF =
  /WebSocket|ERR_|504|odds-debug|getRaceHorseAlert|TrackworkFile|HttpError|\[sync\]|401|HorseRaceData/;

/** A member at the races, with odds on the card. */
export async function openRaceCard(options: DeviceOptions = {}): Promise<Device & { card: RaceCard }> {
  const device = await openDevice({ language: 'EN', ...options });
  await signIn(device.page);
  const card = new RaceCard(device.page);
  await card.waitForOdds();
  return { ...device, card };
}
