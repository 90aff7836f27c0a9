import { DOWNLOADS, VIDEO_SITE } from '#protocol/downloads';
import { FbConfig } from './build-settings';

// Everything below is served by the app's own server unless a build names other hosts.
const base = FbConfig.MEDIA_BASE_URL;

export const WEB_URL = `${base}/web/`;
/** The public web site; without a slash at the end. */
export const WEB_SITE_URL = base;
export const TIPSTER_ICON_WEB_URL = `${base}${DOWNLOADS.tipsterIcons}/`;

export const IMAGE_URL_DOMAIN_RACERESULT = `${base}/media/result-photos/`;
export const VIDEO_URL_DOMAIN_REPLAY_FULL = `${base}/media/replay-full/`;
export const VIDEO_URL_DOMAIN_REPLAY_PATROL = `${base}/media/replay-patrol/`;
export const VIDEO_URL_DOMAIN_REPLAY_LEADING = `${base}/media/replay-leading/`;
export const VIDEO_URL_DOMAIN_REPLAY_DRONE = `${base}/media/replay-drone/`;
export const VIDEO_URL_DOMAIN_PASSTHROUGH = `${base}/media/passthrough/`;
export const VIDEO_URL_DOMAIN_BRTS = `${base}/media/barrier-trials/`;
export const VIDEO_URL_DOMAIN_PROGRAMME = `${base}/media/programmes/`;
export const VIDEO_QUALITY_EXTENSION = '_1200kbps.mp4';

export { VIDEO_SITE };

/** The server's kinds of picture; a kind's position is its number in a picture's address. */
export const Enum_ImageType: readonly string[] = ['Profile', 'Tipster', 'Article', 'Banner'];
