import { inject, Injectable, NgZone } from '@angular/core';
import { Subject } from 'rxjs';
import {
  type ArticleReaction,
  type ArticleReactionsReply,
  type ArticlesReply,
  type TipsterArticle,
} from '#protocol/race-day';
import { Files } from '#app/platform/storage/files';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { WebSocketService } from '#app/services/web-socket.service';
import { Constants } from '#app/util/constants';
import { raceNowDate } from '#app/util/helpers/clock';
import { Util } from '#app/util/util';

/** Which words are meant. */
export interface ArticleKey {
  /** "YYYY-MM-DD" */
  raceDate: string;
  raceId: number;
  tipsterId: number;
}

/** Whose comments are meant. */
export interface CommentsKey {
  /** "YYYY-MM-DD" */
  raceDate: string;
  raceHorseId: number;
}

/** Those of a meeting that came together. */
interface ArticlesOfDay {
  fetchedAt: number;
  articles: TipsterArticle[];
}

/**
 * What the server has of a tipster's article beside its Chinese words: title, pictures, time, and the words in English;
 * and what the tipsters say of single runners. Seen once, it is there without a network, until the next race day.
 */
@Injectable({ providedIn: 'root' })
export class ArticlesAndLikes {
  private readonly files = inject(Files);
  private readonly server = inject(WebSocketService);
  private readonly storage = inject(CustomStorageProvider);
  private readonly zone = inject(NgZone);
  /** What an <img> can load, by the address of the picture. */
  private readonly pictures = new Map<string, Promise<string>>();
  /** All of a meeting have come. */
  readonly haveCome = new Subject<void>();

  /** Null when there is none, or none that can be read: the words themselves do not depend on it. */
  async read(key: ArticleKey): Promise<TipsterArticle | null> {
    return (await this.readRace(key, [key.tipsterId]))[0]!;
  }

  /** Those of several tipsters on one race, in their order. */
  async readRace(
    { raceDate, raceId }: Omit<ArticleKey, 'tipsterId'>,
    tipsterIds: readonly number[],
  ): Promise<(TipsterArticle | null)[]> {
    const all = await this.readKept<ArticlesOfDay>(pathOfAll(raceDate));
    const ofRace = all?.articles.filter((article) => article.raceId === raceId);
    return Promise.all(
      tipsterIds.map(async (tipsterId) => {
        const single = await this.readKept<TipsterArticle>(pathOf({ raceDate, raceId, tipsterId }));
        const other = ofRace?.find((article) => article.tipsterId === tipsterId);
        return single && other && single.modifiedTime < other.modifiedTime
          ? other
          : (single ?? other ?? null);
      }),
    );
  }

  /**
   * All articles of a meeting ahead, before one is opened: then every pick can say why. At most every half hour;
   * whoever opens an article has it fetched in any case.
   */
  async fetchAll(raceDate: string): Promise<void> {
    try {
      const path = pathOfAll(raceDate);
      const { fetchedAt = 0 } = (await this.readKept<ArticlesOfDay>(path)) ?? {};
      const isOld = Util.isOutsideTimeInterval(Constants.THIRTHY_MINUTES, new Date(fetchedAt));
      if (!isOld || !this.server.isConnected()) return;
      const { Articles: articles } = (await this.server.getAllArticleDetails(
        Constants.LANG_NAME,
      )) as ArticlesReply;
      await this.keep(raceDate, path, JSON.stringify({ fetchedAt: +raceNowDate(), articles }));
      this.haveCome.next();
    } catch (error) {
      console.warn('[ArticlesAndLikes.fetchAll]', error);
    }
  }

  /** As it stands now. Null when the server has none or is out of reach. */
  async fetch(key: ArticleKey): Promise<TipsterArticle | null> {
    if (!this.server.isConnected()) return null;
    const path = pathOf(key);
    const reply = await this.server.getArticleDetails(key.tipsterId, key.raceId, Constants.LANG_NAME);
    const article = (reply as ArticlesReply).Articles[0];
    if (!article) return null;
    await this.keep(key.raceDate, path, JSON.stringify(article));
    return article;
  }

  /** Null when they were never seen. */
  readComments(key: CommentsKey): Promise<ArticleReaction[] | null> {
    return this.readKept(this.commentsPathOf(key));
  }

  /** As they stand now. Null when the server is out of reach. */
  async fetchComments(key: CommentsKey): Promise<ArticleReaction[] | null> {
    if (!this.server.isConnected()) return null;
    const path = this.commentsPathOf(key);
    const reply = await this.server.getArticleReaction(key.raceHorseId, Constants.LANG_NAME);
    const comments = (reply as ArticleReactionsReply).Reactions;
    await this.keep(key.raceDate, path, JSON.stringify(comments));
    return comments;
  }

  keepComments(key: CommentsKey, comments: readonly ArticleReaction[]): Promise<void> {
    return this.keep(key.raceDate, this.commentsPathOf(key), JSON.stringify(comments));
  }

  /** Never rejects. A picture that can be neither found nor fetched gets its plain address: the page asks once more. */
  picture({ raceDate }: Pick<ArticleKey, 'raceDate'>, path: string): Promise<string> {
    const address = Util.getFullMediaUrl(path);
    const known = this.pictures.get(address);
    if (known) return known;
    const file = `${FOLDER}/${raceDate}/pictures/${encodeURIComponent(address)}`;
    const picture = this.zone.runOutsideAngular(() =>
      this.pictureFrom(address, file, raceDate).catch(() => {
        this.pictures.delete(address);
        return address;
      }),
    );
    this.pictures.set(address, picture);
    return picture;
  }

  private async pictureFrom(address: string, file: string, raceDate: string): Promise<string> {
    const kept = await this.files.read(file).catch(() => undefined);
    if (kept) return URL.createObjectURL(kept);
    const answer = await fetch(address);
    const picture = await answer.blob();
    if (!answer.ok || !picture.type.startsWith('image/')) throw new Error(`No picture at ${address}`);
    await this.keep(raceDate, file, picture);
    return URL.createObjectURL(picture);
  }

  /** Each member has their own: what they like stands in them. */
  private commentsPathOf({ raceDate, raceHorseId }: CommentsKey): string {
    const member = this.storage.get(Constants.STORAGE_KEY_USER_ID);
    return `${FOLDER}/${raceDate}/runners/${member}/${raceHorseId}-${Constants.LANG_NAME}.json`;
  }

  private async readKept<T>(path: string): Promise<T | null> {
    const text = await this.files.readText(path).catch(() => undefined);
    return text ? (JSON.parse(text) as T) : null;
  }

  /** What cannot be kept shows all the same. */
  private async keep(raceDate: string, path: string, content: Blob | string): Promise<void> {
    try {
      await this.files.write(path, content);
      const paths = await this.files.list(FOLDER);
      const days = new Set(paths.map((name) => name.split('/')[1]!));
      for (const day of days) if (day < raceDate) await this.files.remove(`${FOLDER}/${day}`);
    } catch (error) {
      console.error('[ArticlesAndLikes]', error);
    }
  }
}

const FOLDER = 'articles';

const pathOfAll = (raceDate: string) => `${FOLDER}/${raceDate}/all-${Constants.LANG_NAME}.json`;

const pathOf = ({ raceDate, raceId, tipsterId }: ArticleKey) =>
  `${FOLDER}/${raceDate}/${raceId}-${tipsterId}-${Constants.LANG_NAME}.json`;
