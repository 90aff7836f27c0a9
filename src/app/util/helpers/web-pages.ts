import { WEB_URL } from '#app/util/constants/web-and-media-addresses';
import { IS_WINDOWS } from '#app/util/constants/run-time-values';
import { getServerUrlWithoutPort } from './server-addresses';
import type { PlatformFacts, Translator } from './service-types';

/** Opens pages outside the app: in a window of the app, or in the device's own browser. */
export interface PageOpener<Page = unknown> {
  open(address: string, target?: '_blank' | '_system', options?: string): Page;
}

/** What a native shell gives back for an opened page. */
interface ShellPage {
  on(event: 'loadstop'): { subscribe(observer: { next(): void; error(error: unknown): void }): unknown };
  executeScript(script: { code: string }): unknown;
}

/** A video must not go on sounding behind a closed window. */
const PAUSE_WHEN_HIDDEN = `(() => {
  const video = document.querySelector('video');
  if (!video) return;
  const timer = setInterval(() => {
    if (!document.hidden) return;
    video.pause();
    clearInterval(timer);
  }, 500);
})();`;

/** Parts of addresses that Windows shows in the device's own browser. */
const SYSTEM_BROWSER_MARKS = ['youtube', 'user_guide.pdf', '/media/'];

/** Opens a web page and returns what the opener gives for it; an address of any other kind stays shut. */
export function goToWeb<Page>(
  address: string,
  _translateService: Translator,
  opener: PageOpener<Page>,
  _hideUrl = true,
  isBroadcast = false,
  isOverseas = false,
  options?: string,
  isTargetSystem = false,
): Page | undefined {
  if (!isWebAddress(address)) return undefined;
  const isSpecial = isBroadcast || isOverseas || SYSTEM_BROWSER_MARKS.some((mark) => address.includes(mark));
  if (IS_WINDOWS && isSpecial) {
    return isBroadcast ? opener.open(address, '_blank', options) : opener.open(address, '_system');
  }
  return pauseVideoWhenHidden(opener.open(address, isTargetSystem ? '_system' : '_blank'));
}

export function windowsGoToWeb(address: string, translateService: Translator, opener: PageOpener): void {
  if (!isWebAddress(address)) return;
  const options = [
    `location=${IS_WINDOWS ? 'yes' : 'no'}`,
    'zoom=no',
    'toolbarposition=top',
    `closebuttoncaption=${translateService.instant('close')}`,
    'hideurlbar=yes',
  ];
  pauseVideoWhenHidden(opener.open(address, '_blank', options.join(',')));
}

/**
 * Whether an address lies under one of the allowed ones. Host and path are compared: an address that merely
 * mentions an allowed one somewhere does not pass.
 */
export function checkUrlFromList(address: string, allowList?: readonly string[] | null): boolean {
  const allowed = allowList?.length ? allowList : [WEB_URL, getServerUrlWithoutPort()];
  if (!URL.canParse(address)) return false;
  const { origin, pathname } = new URL(address);
  return allowed.some((entry) => {
    if (!URL.canParse(entry)) return false;
    const { origin: host, pathname: folder } = new URL(entry);
    const isUnder = pathname === folder || pathname.startsWith(folder.endsWith('/') ? folder : `${folder}/`);
    return origin === host && isUnder;
  });
}

/** The JSON at an address. Rejects without a reason: the caller has nothing to tell of it. */
export async function getJSONfromUrl(address: string): Promise<unknown> {
  return fetchJson(address).catch(() => Promise.reject());
}

/** The same with a limit of a minute, for settings on the web. */
export function getJSONFromWebUrl(address: string, platform: PlatformFacts): Promise<unknown> {
  const isPhone = platform.is('android') || platform.is('ios');
  return isPhone ? bypassCORSGetRequest(address) : fetchJson(address, AbortSignal.timeout(60_000));
}

/** A native shell's own client may take this place; in a browser the other server must allow the app to ask. */
export function bypassCORSGetRequest(address: string): Promise<unknown> {
  return fetchJson(address);
}

export function isWebAddress(address: string): boolean {
  return /^https?:\/\//i.test(address) && URL.canParse(address);
}

async function fetchJson(address: string, signal?: AbortSignal): Promise<unknown> {
  const response = await fetch(address, { signal });
  if (!response.ok) throw new Error(`${response.status} ${response.statusText}`);
  return response.json();
}

function pauseVideoWhenHidden<Page>(page: Page): Page {
  const shellPage = page as Partial<ShellPage> | null | undefined;
  shellPage?.on?.('loadstop').subscribe({
    next: () => shellPage.executeScript?.({ code: PAUSE_WHEN_HIDDEN }),
    error: (error) => console.error(error),
  });
  return page;
}
