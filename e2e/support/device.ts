import { cpSync, mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { BrowserContext, Page } from 'playwright-core';
import { expect, inject, onTestFinished } from 'vitest';
import { openBrowser, type BrowserOptions } from './browser';
import { keepPictures } from './failure-picture';
import { leadingTo, PREPARED_URL, profileIn } from './prepared-device';
import { forgetChanges, serverUrl, timeShift } from './server';

/** What a page was still reading when its member signed out. */
const SIGNED_OUT = /SqliteError: The member has signed out/;

export interface DeviceOptions extends Pick<
  BrowserOptions,
  'size' | 'language' | 'storesApp' | 'guardsMicrophone'
> {
  /** Console errors that belong to the journey, such as a refused request. */
  expectedErrors?: RegExp[];
}

export interface Device {
  page: Page;
  context: BrowserContext;
}

/** A new device with nothing on it, showing the app. An unexpected console error fails the journey. */
export async function openDevice(options: DeviceOptions = {}): Promise<Device> {
  const device = await switchOn(newProfile(), { url: serverUrl }, options);
  await device.page.goto('/');
  return device;
}

/** The device of a member who was at the races minutes ago. It has still to open the app. */
export function switchOnPrepared(options: DeviceOptions = {}): Promise<Device> {
  const profile = newProfile();
  cpSync(profileIn(inject('prepared')), profile, { recursive: true });
  forgetChanges();
  return switchOn(profile, { url: PREPARED_URL, args: [leadingTo(serverUrl)] }, options);
}

const newProfile = () => mkdtempSync(join(tmpdir(), 'raceday-device-'));

async function switchOn(
  profile: string,
  address: Pick<BrowserOptions, 'url' | 'args'>,
  { expectedErrors = [], ...options }: DeviceOptions,
): Promise<Device> {
  const context = await openBrowser(profile, { ...address, ...options, timeShift });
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
  return { page: page!, context };
}
