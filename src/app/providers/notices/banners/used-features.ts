import { inject, Injectable } from '@angular/core';
import { Subject } from 'rxjs';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { Constants } from '#app/util/constants';

/** What the user has found by now, so that the app need not point it out any more. */
@Injectable({ providedIn: 'root' })
export class UsedFeatures {
  private readonly storage = inject(CustomStorageProvider);

  /** One more feature was used for the first time. */
  readonly found = new Subject<void>();
  private readonly names = new Set(this.storage.get<string[]>(Constants.STORAGE_KEY_USED_FEATURES));

  has(name: string): boolean {
    return this.names.has(name);
  }

  /** Banners name features in the same way. */
  note(name: string): void {
    if (this.names.has(name)) return;
    this.names.add(name);
    this.storage.set(Constants.STORAGE_KEY_USED_FEATURES, [...this.names]);
    this.found.next();
  }
}
