import { Injectable } from '@angular/core';
import { DeviceTable } from './device-table';

interface Sealed {
  iv: Uint8Array<ArrayBuffer>;
  data: ArrayBuffer;
}

const KEY = 'key';

/**
 * Secrets such as the web secret: encrypted with a key that the browser never gives out, read into
 * memory once at start. Outside a secure context there is no such key; secrets are then forgotten
 * with the page and never written in the clear.
 */
@Injectable({ providedIn: 'root' })
export class SecureStore {
  readonly isLasting = globalThis.crypto?.subtle !== undefined;
  private readonly table = new DeviceTable<Sealed | CryptoKey>('secrets');
  private readonly secrets = new Map<string, string>();
  private key?: Promise<CryptoKey>;

  /** Before anything reads a secret. One that cannot be opened any more counts as absent. */
  async load(): Promise<void> {
    if (!this.isLasting) return;
    const { [KEY]: key, ...sealed } = Object.fromEntries(await this.table.entries());
    if (key) this.key = Promise.resolve(key as CryptoKey);
    const found = await Promise.all(
      Object.entries(sealed).map(
        async ([name, secret]) => [name, await this.unseal(name, secret as Sealed)] as const,
      ),
    );
    this.secrets.clear();
    for (const [name, secret] of found) if (secret !== null) this.secrets.set(name, secret);
  }

  get(name: string): string | null {
    return this.secrets.get(name) ?? null;
  }

  /** The value is there at once; the promise tells when it survives a restart. */
  async set(name: string, secret: string): Promise<void> {
    this.secrets.set(name, secret);
    if (!this.isLasting) return;
    const iv = crypto.getRandomValues(new Uint8Array(12));
    const text = new TextEncoder().encode(secret);
    const data = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, await this.getKey(), text);
    // Two quick changes may finish in either order; the last one asked for is the one to keep.
    if (this.secrets.get(name) === secret) await this.table.put(name, { iv, data });
  }

  async remove(name: string): Promise<void> {
    this.secrets.delete(name);
    await this.table.delete(name);
  }

  private async unseal(name: string, { iv, data }: Sealed): Promise<string | null> {
    try {
      const text = await crypto.subtle.decrypt({ name: 'AES-GCM', iv }, await this.getKey(), data);
      return new TextDecoder().decode(text);
    } catch {
      console.error('[SecureStore.load] cannot open', name);
      return null;
    }
  }

  private getKey(): Promise<CryptoKey> {
    return (this.key ??= this.findKey());
  }

  private async findKey(): Promise<CryptoKey> {
    const kept = (await this.table.get(KEY)) as CryptoKey | undefined;
    if (kept) return kept;
    const usages: KeyUsage[] = ['encrypt', 'decrypt'];
    const key = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, usages);
    await this.table.put(KEY, key);
    return key;
  }
}
