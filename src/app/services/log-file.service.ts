import { inject, Injectable } from '@angular/core';
import { DeviceFacts } from '#app/platform/device/device-facts';
import { Files } from '#app/platform/storage/files';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { Constants } from '#app/util/constants';
import { Util } from '#app/util/util';

const HOUR = 3_600_000;
const HOURS_KEPT = 72;

/** The app's own log file: what happened in the background, kept for three days. */
@Injectable({ providedIn: 'root' })
export class LoggingService {
  private readonly files = inject(Files);
  private readonly storage = inject(CustomStorageProvider);
  private readonly device = inject(DeviceFacts);

  logFileName = 'system.log';
  /** Appending writes the whole file anew: lines that come meanwhile go together into the next one. */
  private unwritten = '';
  private lastWrite: Promise<unknown> = Promise.resolve();
  /** Once in each run of the app, before its first line. */
  private clearing?: Promise<void>;
  private isLoggingEnabled = this.storage.get(Constants.STORAGE_KEY_ENABLE_LOGGING) === true;

  /** While it is on, also after a restart, every line also goes to the server. */
  get enableLogging(): boolean {
    return this.isLoggingEnabled;
  }

  set enableLogging(isEnabled: boolean) {
    this.isLoggingEnabled = isEnabled;
    this.storage.set(Constants.STORAGE_KEY_ENABLE_LOGGING, isEnabled);
  }

  async Log(message: string): Promise<void> {
    await (this.clearing ??= this.checkClearLog());
    this.unwritten += `${this.convertDatetoGMT(Util.instantNow())} - ${message}\n`;
    return this.inTurn(async () => {
      const lines = this.unwritten;
      if (!lines) return;
      const earlier = (await this.files.readText(this.path())) ?? '';
      await this.files.write(this.path(), earlier + lines);
      this.unwritten = this.unwritten.slice(lines.length);
    });
  }

  getLogginDirectory(): string {
    if (this.device.platform === 'ios') return 'Documents/';
    return this.device.platform === 'android' ? '/' : 'data/';
  }

  /** Hong Kong time, whatever the device's own zone is. */
  convertDatetoGMT(date: Date): string {
    return Util.getCurrentDateTimeWithParams(Util.toRaceDate(date));
  }

  isExists(path: string, fileName: string): Promise<boolean> {
    return this.files.exists(path + fileName).catch(() => false);
  }

  async checkClearLog(): Promise<void> {
    const stored = this.storage.get<string>(Constants.STORAGE_KEY_LAST_CLEAR_ERROR_LOG);
    const hoursPassed = (Date.now() - new Date(stored ?? 0).getTime()) / HOUR;
    if (hoursPassed >= HOURS_KEPT) await this.clearLog();
  }

  async clearLog(): Promise<void> {
    const line = `${this.convertDatetoGMT(Util.instantNow())} - log cleared....\n`;
    await this.inTurn(() => this.files.write(this.path(), line)).catch((error) =>
      console.error('[LoggingService.clearLog]', error),
    );
    this.storage.set(Constants.STORAGE_KEY_LAST_CLEAR_ERROR_LOG, Util.instantNow());
  }

  readLog(): Promise<string> {
    return this.files.readText(this.path()).then(
      (text) => text ?? '',
      () => '',
    );
  }

  private path(): string {
    return this.getLogginDirectory() + this.logFileName;
  }

  private inTurn<T>(write: () => Promise<T>): Promise<T> {
    const written = this.lastWrite.then(write);
    this.lastWrite = written.catch(() => undefined);
    return written;
  }
}
