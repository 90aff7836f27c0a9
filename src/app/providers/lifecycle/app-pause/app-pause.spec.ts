import { TestBed } from '@angular/core/testing';
import { BehaviorSubject, Subject } from 'rxjs';
import { expect, it, vi } from 'vitest';
import { NativeShell } from '#app/platform/device/native-shell';
import { WebSocketService } from '#app/services/web-socket.service';
import { ClientDbError } from '#app/util/enums/index';
import { BackgroundJobsProvider } from '#app/providers/lifecycle/background-jobs/background-jobs';
import { LoginProvider } from '#app/providers/lifecycle/login/login';
import { SyncDbManagerProvider } from '#app/providers/data/racing-data/sync-job/sync-job';
import { AppPauseProvider } from './app-pause';

/**
 * `connectWS` succeeds at once by switching the subject to true. The subject is shared and not
 * reset, so a later test would find the server connected.
 */
const server = {
  isConnected: () => server.connectionStatusSubject.value,
  connectWS: () => server.connectionStatusSubject.next(true),
  connectionStatusSubject: new BehaviorSubject(false),
  systemLog: vi.fn(async () => true),
  destroy: vi.fn(),
};
const jobs = { pause: vi.fn() };
const loginProvider = { isRunning: false, getPostLoginState: () => loginProvider.isRunning };

/**
 * Only the calls are cleared, so `systemLog` still resolves. `shell` replaces single members of a
 * real `NativeShell`.
 */
function start(shell: Partial<Record<keyof NativeShell, unknown>> = {}): AppPauseProvider {
  vi.clearAllMocks();
  TestBed.configureTestingModule({
    providers: [
      { provide: WebSocketService, useValue: server },
      { provide: BackgroundJobsProvider, useValue: jobs },
      { provide: LoginProvider, useValue: loginProvider },
      { provide: SyncDbManagerProvider, useValue: {} },
      { provide: NativeShell, useValue: Object.assign(new NativeShell(), shell) },
    ],
  });
  const appPause = TestBed.inject(AppPauseProvider);
  appPause.start();
  return appPause;
}

// `closed` is the number of `destroy` calls: 1 expects `[['pause']]`, 0 an empty list. The jobs
// stop in both cases.
it.each([
  ['closes the socket', false, 1],
  ['keeps the socket while a start is under way', true, 0],
])('stops the jobs in the background and %s', (_, isRunning, closed) => {
  loginProvider.isRunning = isRunning;
  start().pause();
  expect(jobs.pause).toHaveBeenCalledOnce();
  expect(server.destroy.mock.calls).toEqual(Array(closed).fill(['pause']));
});

it('connects to tell the server how much memory the app used when that ran out', async () => {
  const memoryWarnings = new Subject<{ value?: number }>();
  start({ memoryWarnings });
  memoryWarnings.next({ value: 300 * 2 ** 20 });
  const line = '[Memory Warning] Current Memory: 300mb';
  // The warning's handler is not awaited by its subscriber, so the test polls for the line. 300 *
  // 2 ** 20 bytes must read as 300mb.
  await vi.waitFor(() => expect(server.systemLog).toHaveBeenCalledWith(-6, line, ClientDbError.DebugInfo));
});
