import { inject, Injectable } from '@angular/core';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { type ArticleParams } from '#app/providers/tips/tips-page-opener/tips-page-opener';
import { WebSocketService } from '#app/services/web-socket.service';
import { Constants } from '#app/util/constants';

/** What was read of a meeting, as it is stored. */
interface SeenOfDay {
  raceDate: string;
  /** By race, whose words. */
  tipsters: Record<number, number[]>;
  /** The races of which the server has been told. */
  told: number[];
}

/** Which tipsters the user has read on which race of the day. The server counts each race once. */
@Injectable({ providedIn: 'root' })
export class ReadArticles {
  private readonly storage = inject(CustomStorageProvider);
  private readonly server = inject(WebSocketService);
  /** On their way to the server. */
  private readonly telling = new Set<number>();

  add(raceDate: string, { raceId, tipsterId }: ArticleParams): void {
    const seen = this.of(raceDate);
    const tipsters = seen.tipsters[raceId] ?? [];
    if (!tipsters.includes(tipsterId)) {
      seen.tipsters[raceId] = [...tipsters, tipsterId];
      this.store(seen);
    }
    if (!seen.told.includes(raceId)) void this.tell(raceDate, raceId);
  }

  /** Without a connection, the next article on the race tries again. */
  private async tell(raceDate: string, raceId: number): Promise<void> {
    if (this.telling.has(raceId)) return;
    this.telling.add(raceId);
    try {
      await this.server.sendLogViewCount(raceDate, raceId);
      const seen = this.storage.get<SeenOfDay>(Constants.STORAGE_KEY_SEEN_ARTICLES);
      // Another day may have begun meanwhile.
      if (seen?.raceDate === raceDate) this.store({ ...seen, told: [...seen.told, raceId] });
    } catch (error) {
      console.warn('[ReadArticles]', error);
    } finally {
      this.telling.delete(raceId);
    }
  }

  /** Of the last meeting only: another day begins with nothing. */
  private of(raceDate: string): SeenOfDay {
    const seen = this.storage.get<SeenOfDay>(Constants.STORAGE_KEY_SEEN_ARTICLES);
    return seen?.raceDate === raceDate ? seen : { raceDate, tipsters: {}, told: [] };
  }

  private store(seen: SeenOfDay): void {
    this.storage.set(Constants.STORAGE_KEY_SEEN_ARTICLES, seen);
  }
}
