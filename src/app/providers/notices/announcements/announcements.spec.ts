/*
 * Checks the update prompt, the device kinds, the daily hiding of notices and the inbox. The
 * version tests call plain functions, while the others take the provider from TestBed. The hiding
 * test sets Util's clock by hand, and the setter is called without a time after each test so that
 * the fixed moment does not carry over.
 */
import { TestBed } from '@angular/core/testing';
import { afterEach, expect, it } from 'vitest';
import { DeviceFacts } from '#app/platform/device/device-facts';
import { Util } from '#app/util/util';
import { NotificationsProvider } from './announcements';
import { compareVersions, updateStatusOf } from './app-update-prompt';

afterEach(() => Util.setRaceNow());

it.each([
  ['4.5.0-4.6.0-4.7.0', '4.4.9', 'forced'],
  ['4.5.0-4.6.0-4.7.0', '4.5.0', 'optional'],
  ['4.5.0-4.6.0-4.7.0', '4.6.0', 'optional'],
  ['4.5.0-4.6.0-4.7.0', '4.6.1', 'none'],
  ['4.5.0-4.6.0-4.7.0', '4.10.0', 'none'],
  ['all', '9.9.9', 'forced'],
])('with %s, app %s gets the prompt: %s', (configuration, app, prompt) => {
  const { showPrompt, isForced } = updateStatusOf(configuration, app);
  expect(isForced ? 'forced' : showPrompt ? 'optional' : 'none').toBe(prompt);
});

it('takes a part that one version lacks as equal', () => {
  expect([compareVersions('4.6', '4.6.2'), compareVersions('4.6.2', '4.6')]).toEqual([0, 0]);
});

it.each([
  [{ isApp: false, platform: 'android' }, 'web'],
  [{ isApp: true, platform: 'android', manufacturer: 'Amazon' }, 'amazon'],
  [{ isApp: true, platform: 'windows', manufacturer: 'Amazon' }, 'windows'],
  [{ isApp: true, platform: 'ios', manufacturer: 'Apple' }, 'ios'],
])('shows %o only the notices for its kind (%s)', (facts, kind) => {
  // The override has to come before the first inject, which builds the provider with whatever
  // facts are registered then.
  TestBed.overrideProvider(DeviceFacts, { useValue: { appVersion: '4.6.0', ...facts } });
  const notifications = TestBed.inject(NotificationsProvider);
  const kinds = ['ios', 'android', 'amazon', 'windows', 'web'];
  expect(kinds.filter((name) => notifications.isPlatformisAllowed([name]))).toEqual([kind]);
  expect(notifications.isPlatformisAllowed(['all'])).toBe(true);
});

it('hides a kind of notice until the day is over', () => {
  const notifications = TestBed.inject(NotificationsProvider);
  Util.setRaceNow('2026-10-04 23:59:00');
  // Two minutes separate the two checks, but the date changes between them, and the date is what
  // decides. Kind 3 has a key of its own and stays visible.
  notifications.updateStorageValue(1, true);
  expect([notifications.isHiddenToday(1), notifications.isHiddenToday(3)]).toEqual([true, false]);
  Util.setRaceNow('2026-10-05 00:01:00');
  expect(notifications.isHiddenToday(1)).toBe(false);
});

it('keeps each notice of the server once', () => {
  const notifications = TestBed.inject(NotificationsProvider);
  const notice = { id: 7, typeID: 0, header: 'Race day', message: 'Good luck' };
  notifications.saveToInbox(notice);
  notifications.saveToInbox(notice);
  expect(notifications.unreadCount).toBe(1);
  // Once the inbox counts as seen, a repeated notice must not make it unread again.
  notifications.hasUnreadItem = false;
  notifications.saveToInbox(notice);
  expect([notifications.getNotificationInbox()?.length, notifications.hasUnreadItem]).toEqual([1, false]);
});
