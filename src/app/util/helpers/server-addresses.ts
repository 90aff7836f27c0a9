import { DOWNLOADS } from '#protocol/downloads';
import { WEB_SITE_URL, WEB_URL } from '#app/util/constants/web-and-media-addresses';
import { FbConfig } from '#app/util/constants/build-settings';
import { LANG_EN, LANG_SIMPLIFIED, LANG_TRADITIONAL, LANG_ZH_CN } from '#app/util/constants/languages';
import { isEnglish, LANG_NAME } from '#app/util/constants/run-time-values';

// Addresses on the app's own servers. A debug build asks one server for everything.

export function getServerUrl(): string {
  if (FbConfig.DEBUG) return `${debugBase(FbConfig.DEBUG_PROTOCOL)}/`;
  return `${FbConfig.selectedProtocol}://${FbConfig.selectedHost}:${FbConfig.selectedPort}/`;
}

/** Ends with the port and a slash in a debug build, so that paths appended to it begin with two. */
export function getServerUrlWithoutPort(): string {
  return FbConfig.DEBUG ? getServerUrl() : `${FbConfig.selectedProtocol}://${FbConfig.selectedHost}`;
}

export function getUsdsServerUrl(): string {
  const release = `${FbConfig.PRD_PROTOCOL}://${FbConfig.getUsdsBaseUrl()}`;
  return `${FbConfig.DEBUG ? debugBase(FbConfig.DEBUG_PROTOCOL) : release}/usds/`;
}

/** The account server; without a slash at the end. It follows the choice on the server options page. */
export function getIadsBaseUrl(): string {
  return getServerUrl().slice(0, -1);
}

/** The REST door of a debug server. Releases use the address that the sign-in gave. */
export function getFadsBaseUrl(): string {
  return getIadsBaseUrl();
}

export function getPrivacyTCPageUrl(): string {
  return getIadsBaseUrl() + DOWNLOADS.terms;
}

/** The site is written in the two Chinese scripts; English readers get theirs only where the page has it. */
export function getUsersGuideUrl(): string {
  const script = LANG_NAME === LANG_ZH_CN ? LANG_SIMPLIFIED : LANG_TRADITIONAL;
  return `${WEB_SITE_URL}/${script}${DOWNLOADS.usersGuide}${isEnglish() ? `?lang=${LANG_EN}` : ''}`;
}

export function getStickerPageUrl(): string {
  return `${WEB_URL}sticker.jsp?lang=${LANG_NAME}`;
}

export function getImgUrl(type: number, id: number | string): string {
  return `${onHost(FbConfig.PRD_IMAGE_HOSTNAME)}/iads/images/${type}/${id}.jpg`;
}

/** An address from the racing data, where films on our own servers stand without the host. Empty when there is none. */
export function getFullMediaUrl(address?: string | null): string {
  return address ? new URL(address, `${FbConfig.MEDIA_BASE_URL}/`).href : '';
}

/** The time in it keeps caches from answering. */
export function getRadioUrl(): string {
  return new URL(`${DOWNLOADS.radio}?t=${Date.now()}`, getServerUrl()).href;
}

export function getEnablePredictionVideoUrl(): string {
  return `${onHost(FbConfig.PRD_MEDIA_HOSTNAME)}/settings/video.jsp`;
}

export function getClientDbTemplateDownloadUrl(): string {
  return onSelected(DOWNLOADS.userFileTemplate);
}

export function getFbTipsterImage(tipsterId: number): string {
  return onSelected(`/video/fbTipster${tipsterId}L.jpg`);
}

export function getHostImage(tipsterId: number): string {
  return onMediaPort(`/video/small/tipster${tipsterId}.jpg`);
}

export function getHostBanner(tipsterId: number): string {
  return onMediaPort(`/video/tipster${tipsterId}L.jpg`);
}

export function getViraBanner(): string {
  return onMediaPort('/video/viraBanner.jpg');
}

function debugBase(protocol = 'http'): string {
  return `${protocol}://${FbConfig.DEBUG_IADS_HOSTNAME}:${FbConfig.DEBUG_HTTP_PORT}`;
}

// The usual port is left out of an address, any other must stand in it.

function onHost(hostname: string): string {
  return FbConfig.DEBUG ? debugBase() : new URL(`https://${hostname}:${FbConfig.PRD_HTTPS_PORT}`).origin;
}

function onSelected(path: string): string {
  return FbConfig.DEBUG ? debugBase() + path : new URL(path, getServerUrl()).href;
}

function onMediaPort(path: string): string {
  const release = `https://${FbConfig.PRD_MEDIA_HOSTNAME}:${FbConfig.PRD_HTTPS_PORT}`;
  return (FbConfig.DEBUG ? debugBase() : release) + path;
}
