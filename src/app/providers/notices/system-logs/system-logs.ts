import { inject, Injectable } from '@angular/core';
import { DeviceFacts } from '#app/platform/device/device-facts';
import { WebSocketService } from '#app/services/web-socket.service';
import { Constants } from '#app/util/constants';
import { FbConfig } from '#app/util/constants/build-settings';
import { ClientDbError } from '#app/util/enums/index';
import { Util } from '#app/util/util';

/** A front over the system log that keeps debug lines apart. */
@Injectable({ providedIn: 'root' })
export class SystemLogsProvider {
  private readonly socketService = inject(WebSocketService);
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

  /** Whether the server's version is the lower one. */
  compareVersions(serverVersion: string, clientVersion: string): boolean {
    return Util.isNewerVersion(clientVersion, serverVersion);
  }

  /** An app that is ahead of the published version is under test: the server hears once where it runs. */
  async systemLogCheckVersion(version: string): Promise<void> {
    if (version === this.version) return;
    this.version = version;
    const { appVersion, platform, osVersion, model } = this.device;
    this.isAllowedReporting = this.compareVersions(version, appVersion);
    if (!this.isAllowedReporting) return;
    const message = `App ${appVersion} is ahead of ${version} on ${platform} ${osVersion} ${model}`;
    await this.sendLogs(true, Constants.RELEASE_DEBUG_ERROR_CODE, message, ClientDbError.RuntimeError);
  }
}
