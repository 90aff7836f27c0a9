import { inject, Injectable } from '@angular/core';
import { Files } from '#app/platform/storage/files';
import { Downloads } from '#app/platform/transfer/downloads';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { DbProvider } from '#app/providers/data/db';
import { type SpeedMap } from '#app/providers/data/racing-data/queries/speed-maps';
import { Constants } from '#app/util/constants';
import { raceNowDate } from '#app/util/helpers/clock';
import { Util } from '#app/util/util';

const FOLDER = 'speed-maps';

/** The pictures of the speed articles. Once seen or fetched ahead, a race's map is there without a network. */
@Injectable({ providedIn: 'root' })
export class SpeedMaps {
  private readonly db = inject(DbProvider);
  private readonly downloads = inject(Downloads);
  private readonly files = inject(Files);
  private readonly storage = inject(CustomStorageProvider);

  /** The copy on the device, whose picture may since have been replaced by a newer one. */
  async getKept(raceId: number): Promise<Blob | undefined> {
    return this.files.read(pathOf(raceId));
  }

  /** Rejects when the map cannot be had; a copy from before stays. `isOnce` for those who wait for it. */
  async downloadRaceSpeedMap({ raceId, imgUrl }: SpeedMap, isOnce = false): Promise<Blob> {
    const map = await this.downloads.read(Util.getFullMediaUrl(imgUrl), { type: 'image/', isOnce });
    // A full device is no reason to show nothing.
    await this.files.write(pathOf(raceId), map).catch((error) => console.warn('[SpeedMaps]', error));
    return map;
  }

  /**
   * Fetches the maps of a race day ahead, one after the other, and lets those of other days go. At most every twenty
   * minutes, also after a failure: whoever opens an article has its map fetched in any case.
   */
  async downloadDateSpeedMap(raceDate: string): Promise<void> {
    const last = this.storage.get<string>(Constants.STORAGE_KEY_SPEEDMAP_LAST_DOWNLOAD_TIMESTAMP);
    if (last && !Util.isOutsideTimeInterval(Constants.TWENTY_MINUTES, new Date(last))) return;
    this.storage.set(Constants.STORAGE_KEY_SPEEDMAP_LAST_DOWNLOAD_TIMESTAMP, raceNowDate());
    try {
      const maps = await this.db.getSpeedMapsOfDay(raceDate);
      const current = maps.map(({ raceId }) => pathOf(raceId));
      for (const path of await this.files.list(FOLDER))
        if (!current.includes(path)) await this.files.remove(path);
      for (const map of maps) await this.downloadRaceSpeedMap(map);
    } catch (error) {
      console.warn('[SpeedMaps.downloadDateSpeedMap]', error);
    }
  }
}

const pathOf = (raceId: number) => `${FOLDER}/R${raceId}.png`;
