import type { EngineLink } from '#app/platform/sqlite/engine-link';
import { LinkedBridge } from '#app/platform/sqlite/linked-bridge';
import type { SqliteStorage } from '#app/platform/sqlite/sqlite.types';
import { WorkerLink } from '#app/platform/sqlite/worker-link';
import { Files } from '#app/platform/storage/files';
import { KeyValueStore } from '#app/platform/storage/key-value-store';
import { SecureStore } from '#app/platform/storage/secure-store';

/** The app's bridge and stores on an empty page. */
class LabBridge extends LinkedBridge {
  override readonly link: WorkerLink = new WorkerLink(
    () => new Worker('/sqlite.worker.js', { type: 'module' }),
    new URL('/sqlite3.wasm', location.href).href,
    () => {},
    async (call: EngineLink['call']) => {
      for (const connection of this.connections) await connection.reopen(call);
    },
  );
  private started?: Promise<SqliteStorage>;

  ready(): Promise<SqliteStorage> {
    return (this.started ??= this.link.start());
  }
}

declare global {
  interface Window {
    bridge: LabBridge;
    values: KeyValueStore;
    secrets: SecureStore;
    files: Files;
  }
}

window.bridge = new LabBridge();
window.values = new KeyValueStore();
window.secrets = new SecureStore();
window.files = new Files();
// Functions that a test hands to the page were compiled with this helper around their inner ones.
Object.assign(window, { __name: (inner: unknown) => inner });
