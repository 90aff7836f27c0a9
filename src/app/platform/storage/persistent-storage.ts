import { Injectable } from '@angular/core';

/** Asks the browser not to clear the app's data when the disk runs short. */
@Injectable({ providedIn: 'root' })
export class PersistentStorage {
  private answer?: Promise<boolean>;

  /** After the user's first edit: browsers refuse a site that was only looked at. */
  request(): Promise<boolean> {
    return (this.answer ??= ask());
  }
}

async function ask(): Promise<boolean> {
  if (!navigator.storage?.persist) return false;
  return (await navigator.storage.persisted()) || navigator.storage.persist();
}
