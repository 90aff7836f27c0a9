import { inject, Injectable } from '@angular/core';
import { type DownloadInfo } from '#protocol/downloads';
import { Files } from '#app/platform/storage/files';
import { RestService } from '#app/services/account-calls.service';
import { ServerFiles } from '#app/services/server-files.service';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { Constants } from '#app/util/constants';
import { DbConnection, TRACKWORK_FILE } from '#app/providers/data/connection/open-files';
import { getParam } from '#app/providers/data/user-data/queries/parameters';
import { RacingFileProvider } from '#app/providers/data/racing-data/racing-file/download-racing-file';
import { type ImportProgress, ReadLineProvider } from './import-trackwork-text';

/** From here on the import is at its end. */
const DONE = 99;

/** The older trackwork, in a file of its own that the app can do without. */
@Injectable({ providedIn: 'root' })
export class TrackworkFileProvider {
  private readonly rest = inject(RestService);
  private readonly racingFile = inject(RacingFileProvider);
  private readonly connection = inject(DbConnection);
  private readonly readLine = inject(ReadLineProvider);
  private readonly server = inject(ServerFiles);
  private readonly files = inject(Files);
  private readonly events = inject(TempCustomEventService);

  isTrackworkDownloadRunning = false;
  /** Percent of what is on its way, from the first byte to the last row; undefined when nothing is. */
  progress?: number;
  /** What was on its way last has not arrived. */
  hasFailed = false;
  private isTextHere = false;

  constructor() {
    this.events.subscribe('readLine:trackworkImportProgress', ({ progress }) => {
      this.progress = progress === undefined || progress >= DONE ? undefined : progress;
      this.hasFailed = progress === undefined;
    });
  }

  get isLoaded(): boolean {
    return this.connection.hasTrackworkFile;
  }

  /** Fetches the server's present file. Until it has arrived whole, the old one serves. Nobody waits for it. */
  downloadTrackwork(): Promise<void> {
    return this.download(true);
  }

  /** What has never arrived, or was lost when the app ended in the middle of it. */
  async downloadMissing(): Promise<void> {
    if (!this.isLoaded) return this.downloadTrackwork();
    // A text that cannot be read will not be readable minutes later: the next start tries again.
    if (this.isTextHere) return;
    const isExtracted = await getParam(this.connection, Constants.PARAM_NAME_TRACKWORK_EXTRACTED);
    if (isExtracted !== '1') await this.download(false);
  }

  private async download(withFile: boolean): Promise<void> {
    if (this.isTrackworkDownloadRunning) return;
    this.isTrackworkDownloadRunning = true;
    this.tell({ progress: 0 });
    try {
      const { dbPath, dbPath2, files } = await this.rest.getTrackworkDbDownloadUrl();
      const file = files?.find(({ path }) => path === dbPath);
      if (!file || !dbPath2) return this.tell({ progress: 100 });
      if (withFile) {
        await this.racingFile.fetchInto(TRACKWORK_FILE, file);
        await this.connection.takeTrackwork();
      }
      const text = files.find(({ path }) => path === dbPath2);
      if (text) await this.readText(text);
      else this.tell({ progress: 100 });
      this.isTextHere = true;
    } catch (error) {
      console.error('[TrackworkFileProvider]', error);
      this.tell({});
    } finally {
      this.isTrackworkDownloadRunning = false;
    }
  }

  private tell(progress: ImportProgress): void {
    this.events.publish('readLine:trackworkImportProgress', progress);
  }

  /** What is newer than both files comes as text, which the extraction job moves into the racing file. */
  private async readText({ path, bytes }: DownloadInfo): Promise<void> {
    await this.files.write(this.readLine.fileName, await this.server.read(path, { bytes }));
    this.readLine.startReadLineJob();
  }
}
