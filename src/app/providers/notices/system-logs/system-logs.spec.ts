/*
 * Runs the version check against a faked device and socket, to pin down which published versions
 * count as behind app 4.6.0 and what is then logged.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { DeviceFacts } from '#app/platform/device/device-facts';
import { WebSocketService } from '#app/services/web-socket.service';
import { Constants } from '#app/util/constants';
import { SystemLogsProvider } from './system-logs';

// Compared as text, "4.10.0" would sort below "4.6.0"; its row passes only if the parts are
// compared as numbers.
it.each([
  ['4.5.0', true],
  ['4.6.0', false],
  ['4.10.0', false],
  ['4.6', false],
  ['4.x.0', false],
])('reports an app of 4.6.0 that is ahead of %s: %s', async (version, isAhead) => {
  const systemLog = vi.fn();
  TestBed.overrideProvider(DeviceFacts, { useValue: { appVersion: '4.6.0', platform: 'ios' } });
  TestBed.overrideProvider(WebSocketService, { useValue: { systemLog } });
  const logs = TestBed.inject(SystemLogsProvider);
  await logs.systemLogCheckVersion(version);
  // The repeat must return early, or the code would be in the list below twice.
  await logs.systemLogCheckVersion(version);
  expect(logs.isAllowedReporting).toBe(isAhead);
  expect(systemLog.mock.calls.map(([id]) => id)).toEqual(isAhead ? [Constants.RELEASE_DEBUG_ERROR_CODE] : []);
});
