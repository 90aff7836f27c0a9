import { inject, Injectable } from '@angular/core';
import { RestService } from '../../services/rest.service';
import { DbConnection, TRACKWORK_FILE } from '../db/connection';
import { RacingFileProvider } from '../racing-file/racing-file';

/** The older trackwork, in a file of its own that the app can do without. */
@Injectable({ providedIn: 'root' })
export class TrackworkFileProvider {
  private readonly rest = inject(RestService);
  private readonly racingFile = inject(RacingFileProvider);
  private readonly connection = inject(DbConnection);

  isTrackworkDownloadRunning = false;

  get isLoaded(): boolean {
    return this.connection.hasTrackworkFile;
  }

  /** Fetches the server's present file. Until it has arrived whole, the old one serves. Nobody waits for it. */
  async downloadTrackwork(): Promise<void> {
    if (this.isTrackworkDownloadRunning) return;
    this.isTrackworkDownloadRunning = true;
    try {
      const { dbPath, dbPath2, files } = await this.rest.getTrackworkDbDownloadUrl();
      const file = files?.find(({ path }) => path === dbPath);
      if (!file || !dbPath2) return;
      await this.racingFile.fetchInto(TRACKWORK_FILE, file);
      await this.connection.takeTrackwork();
    } catch (error) {
      console.error('[TrackworkFileProvider]', error);
    } finally {
      this.isTrackworkDownloadRunning = false;
    }
  }
}
