import { inject, Injectable } from '@angular/core';
import { DeviceFacts } from '#app/platform/device/device-facts';
import { RestService } from '#app/services/rest.service';
import { WebSocketService } from '#app/services/web-socket.service';
import { FbConfig } from '#app/util/constants/build-settings';
import { type ClientDbError } from '#app/util/enums/index';

/** A front over the system log that keeps debug lines apart. */
@Injectable({ providedIn: 'root' })
export class SystemLogsProvider {
  private readonly socketService = inject(WebSocketService);
  private readonly rest = inject(RestService);
  private readonly device = inject(DeviceFacts);

  /** Set by the version check. */
  isAllowedReporting = false;
  version: string | null = null;

  async sendLogs(
    isGeneralLog: boolean,
    dbLogID: number,
    errMessage: string,
    kind: ClientDbError,
  ): Promise<void> {
    if (isGeneralLog || FbConfig.SYSTEM_DEBUG_LOG)
      await this.socketService.systemLog(dbLogID, errMessage, kind);
  }

  /** Whether the server's version is the lower one; only the first three parts count. */
  compareVersions(serverVersion: string, clientVersion: string): boolean {
    const [server, client] = [serverVersion, clientVersion].map((version) => version.split('.'));
    for (let place = 0; place < 3; place++) {
      const [ours, theirs] = [parseInt(client[place]), parseInt(server[place])];
      if (ours !== theirs) return theirs < ours;
    }
    return false;
  }

  /** An app that is ahead of the published one is under test, and its lines are wanted. */
  async systemLogCheckVersion(): Promise<void> {
    try {
      this.version = (await this.rest.getAppNotices()).version.split('-').at(-1) ?? null;
      this.isAllowedReporting = this.compareVersions(this.version ?? '', this.device.appVersion);
    } catch (error) {
      console.error('[SystemLogsProvider.systemLogCheckVersion]', error);
    }
  }
}
