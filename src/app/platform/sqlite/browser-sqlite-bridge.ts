import { inject, Injectable, NgZone, signal } from '@angular/core';
import { AppLifecycle } from '#app/platform/device/app-lifecycle';
import { KeyValueStore } from '#app/platform/storage/key-value-store';
import { SecureStore } from '#app/platform/storage/secure-store';
import { takeDatabaseWorker } from './database-worker';
import { LinkedBridge } from './linked-bridge';
import { toBind, toResultSet } from './sql-connection';
import type { Sql, SqliteStorage, SqlOpenRequest } from './sqlite.types';
import { WorkerLink } from './worker-link';

/**
 * Who has the database files: this tab ('device', or 'memory' when the browser has no lasting place
 * for them), another one, or another one that does not answer when asked for them.
 */
export type FilesOwner = 'opening' | SqliteStorage | 'elsewhere' | 'silent';

/** A reload waits this long for the page before it. */
const RELOAD_MS = 1500;
/** A tab that a phone has put to sleep never answers. */
const ANSWER_MS = 3000;

type TabMessage = 'who has the files?' | 'I have' | 'let me have them';

@Injectable({ providedIn: 'root' })
export class BrowserSqliteBridge extends LinkedBridge {
  readonly owner = signal<FilesOwner>('opening');
  protected readonly link: WorkerLink;
  private readonly tabs = new BroadcastChannel('databases');
  private readonly lifecycle = inject(AppLifecycle);
  private readonly stores = [inject(KeyValueStore), inject(SecureStore)];
  private isWaiting = false;
  private hasAskedEarly = false;
  private started?: Promise<SqliteStorage>;

  constructor() {
    super();
    const zone = inject(NgZone);
    this.link = new WorkerLink(
      // Each answer wakes its caller in the caller's zone; the message itself need not.
      () => zone.runOutsideAngular(() => takeDatabaseWorker()),
      new URL('assets/wasm/sqlite3.wasm', document.baseURI).href,
      () => this.askOtherTabs(),
      async (call) => {
        this.isWaiting = false;
        for (const connection of this.connections) await connection.reopen(call);
      },
    );
    this.tabs.onmessage = ({ data }: MessageEvent<TabMessage>) => zone.run(() => this.answer(data));
    // A phone may take the files away while the app sleeps: better found out before the user's next edit.
    this.lifecycle.resume.subscribe(() => {
      if (this.hasFiles) void this.link.retry(() => this.link.call('check')).catch(console.error);
    });
  }

  ready(): Promise<SqliteStorage> {
    return (this.started ??= this.start());
  }

  /** At a start, the page is often too busy to hear at once that the worker is ready. One request waits there for it. */
  protected override openEarly(
    id: number,
    request: SqlOpenRequest,
    ask?: (questions: Sql) => void,
  ): Promise<string[]> | undefined {
    if (this.hasFiles || this.hasAskedEarly) return undefined;
    this.hasAskedEarly = true;
    const opened = this.link.send('open', id, request);
    ask?.({
      executeSql: async (sql, params) => toResultSet(await this.link.send('run', id, sql, toBind(params))),
    });
    return opened;
  }

  /** Asks the other tab for the files. It finishes what it is writing and starts afresh, without them. */
  takeOver(): void {
    this.tell('let me have them');
    setTimeout(() => {
      if (!this.hasFiles) this.owner.set('silent');
    }, ANSWER_MS);
  }

  private get hasFiles(): boolean {
    return this.owner() === 'device' || this.owner() === 'memory';
  }

  private async start(): Promise<SqliteStorage> {
    try {
      const storage = await this.link.start();
      this.isWaiting = false;
      // Meanwhile the other tab may have changed settings, or signed in or out.
      if (this.owner() !== 'opening') await Promise.all(this.stores.map((store) => store.load()));
      this.owner.set(storage);
      return storage;
    } catch (error) {
      this.started = undefined;
      throw error;
    }
  }

  private askOtherTabs(): void {
    this.isWaiting = true;
    this.tell('who has the files?');
    setTimeout(() => {
      if (this.isWaiting && this.owner() === 'opening') this.owner.set('elsewhere');
    }, RELOAD_MS);
  }

  private answer(message: TabMessage): void {
    if (this.isWaiting) {
      if (message !== 'I have') return;
      if (this.owner() === 'opening') this.owner.set('elsewhere');
      // Another tab was quicker while this one replaced its worker.
      else if (this.hasFiles) this.lifecycle.restart();
    } else if (this.owner() === 'device') {
      if (message === 'who has the files?') this.tell('I have');
      if (message === 'let me have them') void this.handOver();
    }
  }

  /** Starting afresh leaves no job, socket or cached row behind that believes in the files. */
  private async handOver(): Promise<void> {
    await this.lifecycle.rest();
    await this.queue.hold(async () => {
      await this.link.release();
      this.lifecycle.restart();
      return new Promise<never>(() => {});
    });
  }

  private tell(message: TabMessage): void {
    this.tabs.postMessage(message);
  }
}
