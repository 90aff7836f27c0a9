import { tipsterIconFile } from '#protocol/downloads';
import { TIPSTER_ICON_WEB_URL } from '#app/util/constants/web-and-media-addresses';

const NO_ICON = 'assets/imgs/noTipsterIcon.svg';

/** Tipsters beyond the first three whose list icon ships with the app. */
const SHIPPED = [5, 50, 100, 101];

export function getTipsterIcon(tipsterId: number, suffix = ''): string {
  const isShipped = tipsterId <= 3 || SHIPPED.includes(tipsterId);
  return isShipped ? `assets/imgs/tipster${tipsterId}list${suffix}.png` : NO_ICON;
}

/** File name on the icon host and on the device; "-sel" is the chosen tipster's. */
export function getTipsterIconName(tipsterId: number, suffix: '' | '-sel' = ''): string {
  return tipsterIconFile(tipsterId, suffix);
}

interface IconDownloads {
  downloadTipsterIconsByIds(
    tipsterIds: number[],
    download: boolean,
    isErrorRedownload: boolean,
    isHostPic: boolean,
  ): Promise<unknown>;
}

interface IconCheck {
  checkTipsterImage(address: string): Promise<{ status: number; body?: unknown }>;
}

/** For the error event of a tipster's picture: fetches the file again and shows the host's own picture meanwhile. */
export async function tipsterIconErrorRedownload(
  dbProvider: IconDownloads,
  event: { target: unknown },
  tipsterId: number,
  isHostPic = false,
  restService: IconCheck,
): Promise<void> {
  const picture = event.target as HTMLImageElement;
  try {
    await dbProvider.downloadTipsterIconsByIds([tipsterId], true, true, isHostPic);
    const address = TIPSTER_ICON_WEB_URL + getTipsterIconName(tipsterId, isHostPic ? '' : '-sel');
    const { status, body } = await restService.checkTipsterImage(address);
    if (status === 200) picture.src = body ? address : NO_ICON;
  } catch {
    picture.src = NO_ICON;
  }
}
