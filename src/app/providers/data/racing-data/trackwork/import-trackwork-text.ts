import { inject, Injectable } from '@angular/core';
import { isClosed } from '#app/platform/sqlite/sqlite-error';
import { Files } from '#app/platform/storage/files';
import { Constants } from '#app/util/constants';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { DbAtStart } from '#app/providers/data/db-at-start';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { arrayBufferToString, endOfLines, readLines } from './text-lines';

/** "readLine:trackworkImportProgress": 99 and more is the end. Without a number the import was given up. */
export interface ImportProgress {
  progress?: number;
}

const RETRIES = 5;
/** A screen's query may wait for them. */
const ROWS_AT_ONCE = 200;

/** Moves trackwork from a text file into the racing database, piece by piece and beside everything else. */
@Injectable({ providedIn: 'root' })
export class ReadLineProvider {
  private readonly files = inject(Files);
  private readonly db = inject(DbAtStart);
  private readonly storage = inject(CustomStorageProvider);
  private readonly events = inject(TempCustomEventService);

  readonly fileName = 'trackwork.csv';
  sDownloadTargetDir = '';
  /** Bytes that are read at a time. */
  readonly chunkSize = 150_000;
  readonly INTERVAL_TIME = 120_000;
  /** The next piece of the file. */
  extractChunk = 0;
  /** How often the present piece has failed. */
  retryNum = 0;
  processPercentage = 2;
  jobInterval?: ReturnType<typeof setInterval>;

  /** The names in the first line, and the unfinished last line of the piece before. */
  private columns: string[] = [];
  private rest = '';
  private running?: Promise<void>;

  readonly arrayBufferToString = arrayBufferToString;

  startReadLineJob(): void {
    clearInterval(this.jobInterval);
    this.storage.set(Constants.STORAGE_KEY_EXTRACT_TRACKWORK_IS_START_EXTRACTION, false);
    this.jobInterval = setInterval(() => void this.extractTrackwork(true), this.INTERVAL_TIME);
    void this.extractTrackwork(true);
  }

  /** Goes on with the file up to its end or a failure; `continues` at the piece that is next, else at the first. */
  extractTrackwork(continues: boolean): Promise<void> {
    this.running ??= this.extract(continues)
      .catch((error) => this.fail(error))
      .finally(() => (this.running = undefined));
    return this.running;
  }

  isExists(sDownloadTargetDir: string, fileName: string): Promise<boolean> {
    return this.files.exists(pathOf(sDownloadTargetDir, fileName)).catch(() => false);
  }

  private async extract(continues: boolean): Promise<void> {
    if (!(await this.isExists(this.sDownloadTargetDir, this.fileName))) return;
    const path = pathOf(this.sDownloadTargetDir, this.fileName);
    const file = (await this.files.read(path))!;
    if (!continues) this.extractChunk = 0;
    if (this.extractChunk === 0) await this.begin();
    for (let start = 0; (start = this.extractChunk * this.chunkSize) < file.size; this.extractChunk++) {
      const end = start + this.chunkSize;
      await this.save(await file.slice(start, end).arrayBuffer(), end >= file.size);
      this.retryNum = 0;
      this.processPercentage = Math.max(2, Math.floor((Math.min(end, file.size) / file.size) * 98));
      this.tell({ progress: this.processPercentage });
    }
    await this.db.deleteRepeatedTrackwork();
    await this.db.updateParam(Constants.PARAM_NAME_TRACKWORK_EXTRACTED, '1');
    await this.files.remove(path);
    this.end({ progress: 100 });
  }

  /** The file holds everything that comes this way, so what an earlier one brought makes way for it. */
  private async begin(): Promise<void> {
    this.storage.set(Constants.STORAGE_KEY_EXTRACT_TRACKWORK_IS_START_EXTRACTION, true);
    [this.columns, this.rest, this.processPercentage] = [[], '', 2];
    await this.db.updateParam(Constants.PARAM_NAME_TRACKWORK_EXTRACTED, '0');
    await this.db.deleteExtractedTrackwork('');
    this.tell({ progress: this.processPercentage });
  }

  /** Counts the piece as done only when all of its lines are stored. */
  private async save(buffer: ArrayBuffer, isLast: boolean): Promise<void> {
    const text = this.rest + arrayBufferToString(buffer);
    const end = isLast ? text.length : endOfLines(text);
    const lines = readLines(text.slice(0, end));
    const columns = this.columns.length ? this.columns : (lines.shift() ?? []);
    const rows = lines.map((fields) =>
      Object.fromEntries(columns.map((name, i) => [name, fields[i] || null])),
    );
    for (let i = 0; i < rows.length; i += ROWS_AT_ONCE) {
      const error = await this.db.saveTrackwork(rows.slice(i, i + ROWS_AT_ONCE));
      if (error) throw error;
    }
    [this.columns, this.rest] = [columns, text.slice(end)];
  }

  private fail(error: unknown): void {
    // After the next sign-in, the job goes on where this one has ended.
    if (isClosed(error)) return;
    console.error('[extractTrackwork]', this.extractChunk, error);
    // The next step tries the piece again. Screens that wait for the end must not wait for ever.
    if (++this.retryNum >= RETRIES) this.end({});
  }

  private end(last: ImportProgress): void {
    clearInterval(this.jobInterval);
    [this.extractChunk, this.retryNum, this.rest] = [0, 0, ''];
    this.storage.set(Constants.STORAGE_KEY_EXTRACT_TRACKWORK_IS_START_EXTRACTION, false);
    this.tell(last);
  }

  private tell(progress: ImportProgress): void {
    this.events.publish('readLine:trackworkImportProgress', progress);
  }
}

const pathOf = (folder: string, name: string) => [folder, name].filter(Boolean).join('/');
