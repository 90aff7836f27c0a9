import { UNIQUE_KEYCHAIN_KEY } from '#app/util/constants/storage-keys';

/** An identifier that outlives a reinstallation where the device has a keychain, else the device's own. */
export async function uniqueKeychainKey(
  keychain: { get(name: string): string | null; set(name: string, value: string): Promise<void> },
  device: { readonly uniqueId: string },
): Promise<string> {
  try {
    const known = keychain.get(UNIQUE_KEYCHAIN_KEY);
    if (known) return known;
    const created = `TorvelApp-${Date.now()}-${device.uniqueId}`;
    await keychain.set(UNIQUE_KEYCHAIN_KEY, created);
    return created;
  } catch {
    return device.uniqueId;
  }
}
