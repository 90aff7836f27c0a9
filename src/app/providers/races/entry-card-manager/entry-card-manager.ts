import { inject, Injectable } from '@angular/core';
import { DbProvider } from '#app/providers/data/db';

/** Pages name an entry race by its id; its card is found by its number. */
@Injectable({ providedIn: 'root' })
export class EntryCardManagerProvider {
  private readonly db = inject(DbProvider);

  /** Rejects when no entry race has the id. */
  getRaceNumByEntryId(entryId: number): Promise<number> {
    return this.db.getRaceNumByEntryId(entryId);
  }
}
