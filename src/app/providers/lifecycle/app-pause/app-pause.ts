import { inject, Injectable } from '@angular/core';
import { NativeShell } from '#app/platform/device/native-shell';
import { connectWithin } from '#app/services/link/connect-within';
import { WebSocketService } from '#app/services/web-socket.service';
import { ClientDbError } from '#app/util/enums/index';
import { Util } from '#app/util/util';
import { BackgroundJobsProvider } from '#app/providers/lifecycle/background-jobs/background-jobs';
import { CustomPlatformService } from '#app/providers/base/custom-platform/custom-platform';
import { LoginProvider } from '#app/providers/lifecycle/login/login';
import { SyncDbManagerProvider } from '#app/providers/data/racing-data/sync-job/sync-job';

/** Milliseconds after a return until the system has painted its bars, which the app then paints over. */
const BARS_DELAY = 500;

/** Rests while the app is in the background, and catches up when it comes back. The root component starts it. */
@Injectable({ providedIn: 'root' })
export class AppPauseProvider {
  private readonly platform = inject(CustomPlatformService);
  private readonly server = inject(WebSocketService);
  private readonly jobs = inject(BackgroundJobsProvider);
  private readonly loginProvider = inject(LoginProvider);
  private readonly syncDbManager = inject(SyncDbManagerProvider);
  private readonly shell = inject(NativeShell);

  start(): void {
    void this.paintBars();
    this.shell.memoryWarnings.subscribe(({ value = 0 }) => void this.noteMemory(value));
    this.platform.pause.subscribe(() => this.pause());
    this.platform.resume.subscribe(() => void this.resume());
  }

  pause(): void {
    // The first start asks for permissions, which sends the app to the background for a moment: a closed socket
    // would then make everything load twice.
    if (!this.loginProvider.getPostLoginState()) {
      const line = `[PlatformPause] Triggered: ${this.syncDbManager.working}`;
      this.server.systemLog(-5, line, ClientDbError.DebugInfo).catch(() => undefined);
      this.server.destroy('pause');
    }
    this.jobs.pause();
  }

  async resume(): Promise<void> {
    setTimeout(() => this.paintBars(), BARS_DELAY);
    // Also with a sign-in there may be nothing to go on with: the link that resets a password opens by itself.
    if (!this.jobs.isWanted) return;
    // The socket that was missing may be there again. Without it the jobs go over REST, or wait for the network.
    if (!this.server.isConnectedToWebSocket) void this.server.WSConnectionCheck();
    const isConnected = this.server.isConnected() || (await connectWithin(this.server).catch(() => false));
    await this.jobs.resume(isConnected);
    this.loginProvider.sleepChecker();
  }

  private paintBars(): Promise<void> {
    const { theme, navigationBar, statusBar } = this.shell;
    return Util.adjustSystemBarsBackground(theme, navigationBar, statusBar);
  }

  /** Whoever looks for the reason of a crash finds this line before it. */
  private async noteMemory(bytes: number): Promise<void> {
    try {
      if (!this.server.isConnected()) await connectWithin(this.server);
      const line = `[Memory Warning] Current Memory: ${Math.round(bytes / 2 ** 20)}mb`;
      await this.server.systemLog(-6, line, ClientDbError.DebugInfo);
    } catch (error) {
      console.warn('[AppPauseProvider.noteMemory]', error);
    }
  }
}
