/*
 * Checks what the storage gives back after a restart, for missing or broken entries, and when the
 * device refuses a write. Values go through JSON, which decides what survives.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { CustomStorageProvider } from './custom-storage';

beforeEach(() => localStorage.clear());

/** What the next start of the app reads. */
function afterRestart(): CustomStorageProvider {
  // A new injector builds a new provider, so nothing held in the old one's memory can answer.
  TestBed.resetTestingModule();
  return TestBed.inject(CustomStorageProvider);
}

it.each([
  ['a number', 0, 0],
  ['a flag', false, false],
  ['a text', '0', '0'],
  ['a record', { width: 390, pages: [1, 2] }, { width: 390, pages: [1, 2] }],
  ['a date', new Date('2026-09-06T05:00:00Z'), '2026-09-06T05:00:00.000Z'],
  ['nothing', undefined, null],
])('keeps %s over a restart', (_, value, read) => {
  // A date is read back as text, and undefined has no JSON form, so `set` removes the key and null
  // is read.
  afterRestart().set('key', value);
  expect(afterRestart().get('key')).toEqual(read);
});

it('gives null for what is unset, removed or unreadable', () => {
  const storage = afterRestart();
  storage.set('gone', 1);
  storage.remove('gone');
  // Written past the provider, as cut-off JSON that `JSON.parse` throws on.
  localStorage.setItem('broken', '{"width":');
  expect([storage.get('never'), storage.get('gone'), storage.get('broken')]).toEqual([null, null, null]);
});

it('keeps a value until the app closes when the device is full', () => {
  const storage = afterRestart();
  storage.set('race', 1);
  const full = vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('full', 'QuotaExceededError');
  });
  storage.set('race', 2);
  full.mockRestore();
  // The write of 2 threw, so 2 cannot come from localStorage.
  expect(storage.get('race')).toBe(2);
});
