/*
 * Checks what is kept on the device: its identifier, the choices about notices and the text size.
 * A small store in memory stands in for both the keychain and the app's storage. The text size
 * also changes the page itself, which the tests share.
 */
import { afterEach, expect, it } from 'vitest';
import * as keys from '#app/util/constants/storage-keys';
import { uniqueKeychainKey } from './device-id';
import { checkNotificationStorageValues } from './notice-choices';
import { displayTextZoomClass, setDisplayTextSize } from './text-size';

// The font size is set on the root element and would otherwise stay for the next test.
afterEach(() => document.documentElement.removeAttribute('style'));

/**
 * A missing key gives null. Writes go into the object passed in, so later reads see them.
 */
function fakeStore(values: Record<string, unknown> = {}) {
  return {
    values,
    // eslint-disable-next-line @typescript-eslint/no-explicit-any -- as the store itself
    get: (key: string): any => values[key] ?? null,
    set: (key: string, value: unknown) => void (values[key] = value),
  };
}

it('keeps one identifier for the device, and does without a keychain', async () => {
  const entries = fakeStore();
  const keychain = { get: entries.get, set: async (name: string, value: string) => entries.set(name, value) };
  const first = await uniqueKeychainKey(keychain, { uniqueId: 'abc' });
  expect(first).toMatch(/^TorvelApp-\d+-abc$/);
  // The device reports another ID now, as it may after a reinstallation, but the stored identifier
  // wins.
  expect(await uniqueKeychainKey(keychain, { uniqueId: 'new' })).toBe(first);
  // Nothing is stored and writing fails, so the device's own ID comes back without the prefix.
  const broken = { ...keychain, get: () => null, set: () => Promise.reject(new Error('locked')) };
  expect(await uniqueKeychainKey(broken, { uniqueId: 'abc' })).toBe('abc');
});

it('asks about notices until all five are decided', () => {
  // A stored choice counts as decided even when it says not to hide.
  const decided = [0, 1, 2, 3, 4].map((kind) => [
    keys[`STORAGE_KEY_HIDE_NOTIFICATION_${kind}` as keyof typeof keys] as string,
    { isHide: false },
  ]);
  expect(checkNotificationStorageValues(fakeStore(Object.fromEntries(decided)))).toBe(false);
  // With the first kind left out, one open choice is enough to ask.
  expect(checkNotificationStorageValues(fakeStore(Object.fromEntries(decided.slice(1))))).toBe(true);
});

it('applies the text size to the whole page, the standard one at first', () => {
  const store = fakeStore();
  // There is no class until setDisplayTextSize has run once.
  expect(displayTextZoomClass(store)).toBeUndefined();
  setDisplayTextSize(store);
  expect([document.documentElement.style.fontSize, displayTextZoomClass(store)]).toEqual([
    '100%',
    'standardText',
  ]);
  // The size is stored as a number in text without the percent sign, and storing it does not
  // change the page until it is applied.
  store.set(keys.STORAGE_KEY_DISPLAY_TEXT_ZOOM, '115');
  setDisplayTextSize(store);
  expect([document.documentElement.style.fontSize, displayTextZoomClass(store)]).toEqual([
    '115%',
    'largeText',
  ]);
});
