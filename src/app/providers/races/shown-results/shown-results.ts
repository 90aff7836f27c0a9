import { inject, Injectable } from '@angular/core';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { Constants } from '#app/util/constants';

/** Who hides how the races ended, to watch a replay first, finds it hidden on every page for the rest of that day. */
@Injectable({ providedIn: 'root' })
export class ShownResults {
  private readonly storage = inject(CustomStorageProvider);

  /** "YYYY-MM-DD", or null. */
  get hiddenDay(): string | null {
    return this.storage.get(Constants.STORAGE_KEY_RACE_CARD_RESULTS_HIDDEN);
  }

  areShown(raceDate: string): boolean {
    return this.hiddenDay !== raceDate;
  }

  show(raceDate: string, areShown: boolean): void {
    const key = Constants.STORAGE_KEY_RACE_CARD_RESULTS_HIDDEN;
    if (areShown) this.storage.remove(key);
    else this.storage.set(key, raceDate);
  }
}
