import { tipsterIconFile } from '#protocol/downloads';
import { TIPSTER_ICON_WEB_URL } from '#app/util/constants/web-and-media-addresses';
import { TIPSTER_FAV_TYPE } from '#app/util/enums/tips';

const NO_ICON = 'assets/imgs/noTipsterIcon.svg';

interface Preferred {
  tipsterId: number;
  favType: TIPSTER_FAV_TYPE;
  /** Place in the user's own order. */
  seq: number;
  tipsterOrder: number;
}

/** The order of tipsters everywhere: those whom the user follows, then as the server lists them, the hidden ones last. */
export function byPreference(a: Preferred, b: Preferred): number {
  const isMoved = a.favType !== TIPSTER_FAV_TYPE.NORMAL;
  return (
    GROUPS.indexOf(a.favType) - GROUPS.indexOf(b.favType) ||
    (isMoved ? a.seq - b.seq : 0) ||
    a.tipsterOrder - b.tipsterOrder ||
    a.tipsterId - b.tipsterId
  );
}

const GROUPS = [TIPSTER_FAV_TYPE.FAV, TIPSTER_FAV_TYPE.NORMAL, TIPSTER_FAV_TYPE.HIDE];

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
