import { inject, Injectable } from '@angular/core';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { Constants } from '#app/util/constants';
import { GearFilterType } from '#app/util/enums/index';

/** The kinds of everyday work that a reader may leave out. */
export interface ShownKinds {
  isGallop: boolean;
  isTrotting: boolean;
  isSwimming: boolean;
}

/** What the reader wants to see of trackwork. It stays from horse to horse, and the kinds after a restart, too. */
@Injectable({ providedIn: 'root' })
export class TrackworkView {
  private readonly storage = inject(CustomStorageProvider);

  kinds: ShownKinds = {
    isGallop: true,
    isTrotting: true,
    isSwimming: true,
    ...this.storage.get<Partial<ShownKinds>>(Constants.STORAGE_KEY_TRACKWORK_KINDS),
  };
  gearFilter: GearFilterType = GearFilterType.GearFilterType_All;

  toggle(kind: keyof ShownKinds): void {
    this.kinds = { ...this.kinds, [kind]: !this.kinds[kind] };
    this.storage.set(Constants.STORAGE_KEY_TRACKWORK_KINDS, this.kinds);
  }
}
