/*
 * Checks `CustomStorageProvider` as Angular injects it: ordinary values make a round trip under
 * one settings key, then the two sign-in keys are followed to where they are kept. Reads follow
 * writes without an `await`, so a value must be readable before any asynchronous saving has ended.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { SecureStore } from '#app/platform/storage/secure-store';
import { Constants } from '#app/util/constants';
import { CustomStorageProvider } from './custom-storage';

// The last column is what a read gives: it differs from the value set for the date, which returns
// as text, and for `undefined`, which reads as null.
it.each([
  ['a number', 0, 0],
  ['a flag', false, false],
  ['a record', { width: 390, pages: [1, 2] }, { width: 390, pages: [1, 2] }],
  ['a date', new Date('2026-09-06T05:00:00Z'), '2026-09-06T05:00:00.000Z'],
  ['nothing', undefined, null],
])('gives back %s at once', (_, value, read) => {
  const storage = TestBed.inject(CustomStorageProvider);
  storage.set(Constants.STORAGE_KEY_ORIENTATION_CONFIG, value);
  expect(storage.get(Constants.STORAGE_KEY_ORIENTATION_CONFIG)).toEqual(read);
  storage.remove(Constants.STORAGE_KEY_ORIENTATION_CONFIG);
  expect(storage.get(Constants.STORAGE_KEY_ORIENTATION_CONFIG)).toBeNull();
});

it('keeps who is signed in out of the plain store', () => {
  const storage = TestBed.inject(CustomStorageProvider);
  storage.set(Constants.STORAGE_KEY_USER_ID, 4711);
  storage.set(Constants.STORAGE_KEY_WEB_SECRET, 's3cret');
  expect(storage.get(Constants.STORAGE_KEY_USER_ID)).toBe(4711);
  // The quotes belong to the stored text, since `set` passes a secret through `JSON.stringify` and
  // `get` parses it again.
  expect(TestBed.inject(SecureStore).get(Constants.STORAGE_KEY_WEB_SECRET)).toBe('"s3cret"');
  // Spreading `localStorage` copies its entries into a plain object, so one pattern searches all
  // keys and values for both secrets.
  expect(JSON.stringify({ ...localStorage })).not.toMatch(/s3cret|4711/);
  storage.remove(Constants.STORAGE_KEY_WEB_SECRET);
  expect(storage.get(Constants.STORAGE_KEY_WEB_SECRET)).toBeNull();
});
