import { inject, Injectable } from '@angular/core';
import { type Contacts } from '#protocol/notices';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { Constants } from '#app/util/constants';

/** How to reach the people behind the installation. It is kept, for who cannot connect may need them most. */
@Injectable({ providedIn: 'root' })
export class ContactsProvider {
  private readonly storage = inject(CustomStorageProvider);

  get contacts(): Contacts {
    return this.storage.get<Contacts>(Constants.STORAGE_KEY_CONTACTS) ?? {};
  }

  /** Pages lead to the contacts only when there are any. */
  get isReachable(): boolean {
    const { phone, email } = this.contacts;
    return !!(phone || email);
  }

  keep(contacts: Contacts): void {
    this.storage.set(Constants.STORAGE_KEY_CONTACTS, contacts);
  }
}
