import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium, type BrowserContext, type Page } from 'playwright-core';
import { expect, onTestFinished } from 'vitest';
import { STORAGE_KEY_PATENT_MESSAGE_SHOWN } from '#app/util/constants/storage-keys';
import { chromiumPath } from '../../tools/chromium';
import { keepPictures } from './failure-picture';
import { PATIENCE } from './page-time';
import { shiftClock } from './race-night';
import { serverUrl, timeShift } from './server';

const SIZES = { phone: { width: 390, height: 844 }, tablet: { width: 1180, height: 820 } };

/** What a page was still reading when its member signed out. */
const SIGNED_OUT = /SqliteError: The member has signed out/;

export interface DeviceOptions {
  size?: keyof typeof SIZES;
  language?: 'ZH_TW' | 'ZH_CN' | 'EN';
  /** Console errors that belong to the journey, such as a refused request. */
  expectedErrors?: RegExp[];
  /** Whether the app itself is stored, as a start without a network needs it: on "localhost" a reload waits for that. */
  storesApp?: boolean;
}

export interface Device {
  page: Page;
  context: BrowserContext;
}

/** A new device with nothing on it, showing the app. An unexpected console error fails the journey. */
export async function openDevice(options: DeviceOptions = {}): Promise<Device> {
  const { size = 'phone', language = 'ZH_TW', expectedErrors = [], storesApp = false } = options;
  // A browser of its own: private windows, which one browser could share, read databases many times slower.
  const profile = mkdtempSync(join(tmpdir(), 'raceday-device-'));
  const context = await chromium.launchPersistentContext(profile, {
    executablePath: chromiumPath(),
    baseURL: serverUrl,
    viewport: SIZES[size],
    hasTouch: true,
    locale: 'zh-HK',
    timezoneId: 'Asia/Hong_Kong',
    serviceWorkers: storesApp ? 'allow' : 'block',
  });
  context.setDefaultTimeout(PATIENCE);
  await context.addInitScript(shiftClock, timeShift);
  // Older than anything that the app stores, so that a change of language made in a journey lasts.
  await context.addInitScript(
    `if (location.protocol !== 'about:') localStorage['value.lang'] ??= '1 "${language}"'`,
  );
  // Else the first form records of each device would open behind this notice.
  await context.addInitScript(
    `if (location.protocol !== 'about:') localStorage['value.${STORAGE_KEY_PATENT_MESSAGE_SHOWN}'] ??= '1 1'`,
  );

  const errors: string[] = [];
  const note = (text: string) => {
    if (![SIGNED_OUT, ...expectedErrors].some((expected) => expected.test(text))) errors.push(text);
  };
  context.on('console', (message) => {
    if (message.type() === 'error') note(`${message.text()} (${message.location().url})`);
  });
  context.on('weberror', (error) => note(String(error.error())));
  onTestFinished(async (test) => {
    await keepPictures(context, test);
    await context.close();
    rmSync(profile, { recursive: true, force: true, maxRetries: 5 });
    expect(errors).toEqual([]);
  });

  const [page] = context.pages();
  await page.goto('/');
  return { page, context };
}
