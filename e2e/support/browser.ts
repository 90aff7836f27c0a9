import { chromium, type BrowserContext } from 'playwright-core';
import { STORAGE_KEY_PATENT_MESSAGE_SHOWN } from '#app/util/constants/storage-keys';
import { chromiumPath, shellPath } from '../../tools/chromium';
import { PATIENCE } from './page-time';
import { shiftClock } from './race-night';

/** SQLite runs in code that is compiled quickly: the faster one would be ready when the journey is over. */
const COMPILE_ONCE = '--js-flags=--liftoff-only';
/** A microphone that hums. */
const MICROPHONE = '--use-fake-device-for-media-stream';
const LISTENING_ALLOWED = '--use-fake-ui-for-media-stream';
/** Letters are as wide as on a phone. Without windows, a browser would move them to whole pixels. */
export const TRUE_LETTERS = '--font-render-hinting=none';
export const SIZES = { phone: { width: 390, height: 844 }, tablet: { width: 1180, height: 820 } };

export interface BrowserOptions {
  /** Where the app is. */
  url: string;
  /** How far the device's clock is from the true one, in milliseconds. */
  timeShift: number;
  size?: keyof typeof SIZES;
  language?: 'ZH_TW' | 'ZH_CN' | 'EN';
  /** Whether the app itself is stored, as a start without a network needs it: on "localhost" a reload waits for that. */
  storesApp?: boolean;
  /** Whether the app may listen only once the journey has granted it. Else it always may. */
  guardsMicrophone?: boolean;
  args?: string[];
}

/**
 * The browser of one device, which keeps its files in `profile`. Private windows, which one browser could share, read
 * databases many times slower.
 */
export async function openBrowser(profile: string, options: BrowserOptions): Promise<BrowserContext> {
  const { url, timeShift, size = 'phone', language = 'ZH_TW', args = [] } = options;
  const { storesApp = false, guardsMicrophone = false } = options;
  const context = await chromium.launchPersistentContext(profile, {
    // Only the full browser can refuse.
    executablePath: guardsMicrophone ? chromiumPath() : shellPath(),
    args: [COMPILE_ONCE, TRUE_LETTERS, MICROPHONE, ...(guardsMicrophone ? [] : [LISTENING_ALLOWED]), ...args],
    baseURL: url,
    viewport: SIZES[size],
    hasTouch: true,
    // One page is gone when the next has come: a quick journey would touch what is on its way out.
    reducedMotion: 'reduce',
    locale: 'zh-HK',
    timezoneId: 'Asia/Hong_Kong',
    serviceWorkers: storesApp ? 'allow' : 'block',
  });
  context.setDefaultTimeout(PATIENCE);
  await setUp(context, { timeShift, language });
  return context;
}

/** What each page finds before the app begins. */
export async function setUp(context: BrowserContext, device: DeviceState): Promise<void> {
  await context.addInitScript(beforeTheApp(device));
}

type DeviceState = Required<Pick<BrowserOptions, 'timeShift' | 'language'>>;

/** A script. What it stores is older than anything that the app does, so that a change made in a journey lasts. */
export function beforeTheApp({ timeShift, language }: DeviceState): string {
  return `(${shiftClock})(${timeShift});
    if (location.protocol !== 'about:') {
      localStorage['value.lang'] ??= '1 "${language}"';
      // Else the first form records of each device would open behind this notice.
      localStorage['value.${STORAGE_KEY_PATENT_MESSAGE_SHOWN}'] ??= '1 1';
    }`;
}
