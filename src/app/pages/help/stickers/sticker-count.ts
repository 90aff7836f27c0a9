import { inject, Injectable } from '@angular/core';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { WebSocketService } from '#app/services/web-socket.service';
import { Util } from '#app/util/util';

/** Tells the server, once for each device, for which messaging apps stickers are wanted. */
@Injectable({ providedIn: 'root' })
export class StickerCount {
  private readonly server = inject(WebSocketService);
  private readonly storage = inject(CustomStorageProvider);

  /** Never rejects: what could not be told is told with the next choice of that app. */
  async logStickerToServer(socialMedia: string): Promise<void> {
    const key = Util.getSocialMediaStorageKey(socialMedia);
    if (!key || this.storage.get(key) !== null || !this.server.isConnected()) return;
    try {
      const type = String(Util.getSocialMediaStickerType(socialMedia));
      const { result } = await this.server.sendLogStickerViewCount(type);
      if (result) this.storage.set(key, '1');
    } catch (error) {
      console.warn('[StickerCount]', error);
    }
  }
}
