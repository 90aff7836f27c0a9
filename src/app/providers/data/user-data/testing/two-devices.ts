/*
 * Registers hooks that start a server, sign one user in and open two devices side by side before
 * each test. `use` is awaited last, when both devices are ready, so it can keep them or prepare
 * data.
 */
import { UserDevice } from './user-device';
import { afterEach, beforeEach, vi } from 'vitest';
import { type LogonReply } from '#protocol/accounts';
import { type RunningServer } from '#server/start-server';
import { signIn, startTestServer } from '#server/testing/test-client';

export interface TwoDevices {
  running: RunningServer;
  user: LogonReply;
  phone: UserDevice;
  tablet: UserDevice;
}

/** Two devices of one account, new for each test, on a server of their own. `use` takes them over. */
export function withTwoDevices(use: (devices: TwoDevices) => unknown): void {
  let devices: TwoDevices;
  beforeEach(async () => {
    for (const method of ['log', 'warn', 'error'] as const)
      vi.spyOn(console, method).mockImplementation(() => {});
    const running = await startTestServer();
    const user = await signIn(running.url);
    const [phone, tablet] = await Promise.all([0, 1].map(() => UserDevice.open(running, user)));
    devices = { running, user, phone: phone!, tablet: tablet! };
    await use(devices);
  });
  afterEach(async () => {
    // The devices go first, while the server they talk to is still running.
    await Promise.all([devices.phone.dispose(), devices.tablet.dispose()]);
    await devices.running.close();
    vi.restoreAllMocks();
  });
}
