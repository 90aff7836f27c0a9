import { Component, inject, Input, type OnChanges, type SimpleChanges } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type ArticleReaction } from '#protocol/race-day';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { TipsterFaceComponent } from '#app/components/tips/tipster-face/tipster-face.component';
import { isSecondTap } from '#app/directives/taps';
import { DbProvider } from '#app/providers/data/db';
import { whileShown } from '#app/providers/navigation/while-shown/while-shown';
import { ArticlesAndLikes } from '#app/providers/tips/articles-and-likes/articles-and-likes';
import { TipsterProfileOpener } from '#app/providers/tips/tipster-profile-opener/tipster-profile-opener';
import { BriefNotice } from '#app/providers/notices/brief-notice/brief-notice';
import { WebSocketService } from '#app/services/web-socket.service';
import { TIPSTER_FAV_TYPE, TipsterGroup } from '#app/util/enums/tips';
import { tipsterGroupOf } from '#app/util/helpers/tipsters';
import { LatestRequest } from '#app/util/latest-request';

const SECTIONS = [
  { group: TipsterGroup.Expert, title: 'tipsterExperts' },
  { group: TipsterGroup.Member, title: 'tipsterMembers' },
  { group: TipsterGroup.Media, title: 'tipsterMedia' },
] as const;

interface Section {
  /** Translation key. */
  title: string;
  comments: ArticleReaction[];
}

/** What the tipsters say of a runner, and what the readers make of it. */
@Component({
  selector: 'runner-comments',
  imports: [IconComponent, TipsterFaceComponent, TranslatePipe],
  templateUrl: './runner-comments.component.html',
  styleUrl: './runner-comments.component.scss',
})
export class RunnerCommentsComponent implements OnChanges {
  @Input({ required: true }) raceId = 0;
  /** Missing until the runner has been read; 0 for one that is only entered, of which nobody has spoken yet. */
  @Input({ required: true }) raceHorseId?: number;
  /** "YYYY-MM-DD" */
  @Input({ required: true }) raceDate = '';

  private readonly db = inject(DbProvider);
  private readonly articles = inject(ArticlesAndLikes);
  private readonly server = inject(WebSocketService);
  private readonly notice = inject(BriefNotice);
  protected readonly profiles = inject(TipsterProfileOpener);

  protected readonly reactions = [
    { kind: 'like', count: 'likeCount', label: 'likeComment' },
    { kind: 'dislike', count: 'dislikeCount', label: 'dislikeComment' },
  ] as const;
  readonly reading = new LatestRequest();
  protected sections: readonly Section[] = [];
  /** By title; it holds for the next runner, too. */
  protected readonly closed = new Set<string>();
  /** Whose comments these are. Until the next runner's are there, they keep their room, unseen. */
  private readFor?: number;
  private comments: ArticleReaction[] = [];
  private hidden: readonly number[] = [];
  private lastTap?: MouseEvent;
  private readonly sending = new Set<string>();

  constructor() {
    const shown = whileShown();
    for (const topic of ['dataChanged:tipster', 'userSettings:changeLanguage'] as const)
      shown.on(topic, () => this.load());
    shown.follow(this.server.connectionStatusSubject, (isConnected) => isConnected && this.load());
  }

  ngOnChanges({ raceHorseId }: SimpleChanges): void {
    if (raceHorseId) void this.load();
  }

  get isRead(): boolean {
    return this.raceHorseId !== undefined && this.readFor === this.raceHorseId;
  }

  /** Its height no longer changes by itself. */
  get isSettled(): boolean {
    return this.raceHorseId !== undefined && !this.reading.isLoading;
  }

  get isEmpty(): boolean {
    return this.isRead && !this.sections.length;
  }

  /** The runner is known, but not what is said of it. */
  protected get isMissing(): boolean {
    return !!this.raceHorseId && !this.isRead && !this.reading.isLoading;
  }

  protected async load(): Promise<void> {
    const { articles, key } = this;
    if (!key) {
      this.reading.drop();
      if (this.raceHorseId === 0) this.show([]);
      return;
    }
    await this.reading.run(
      async (isLatest) => {
        const preferences = await this.db.getTipsterPreferences();
        const hidden = preferences.filter(({ TipsterType }) => TipsterType === TIPSTER_FAV_TYPE.HIDE);
        const kept = await articles.readComments(key);
        if (!isLatest()) return null;
        this.hidden = hidden.map(({ Tipster }) => Tipster);
        if (kept) this.show(kept);
        return articles.fetchComments(key);
      },
      (comments) => comments && this.show(comments),
    );
  }

  /** One request at a time for each comment. Its reply tells what all readers have made of it by now. */
  protected async react(
    { tipsterID }: ArticleReaction,
    kind: 'like' | 'dislike',
    click: MouseEvent,
  ): Promise<void> {
    const isSecond = isSecondTap(click, this.lastTap);
    this.lastTap = click;
    const { key } = this;
    const find = () => this.comments.find((comment) => comment.tipsterID === tipsterID);
    const comment = find();
    const name = `${key?.raceHorseId}/${tipsterID}`;
    // The second tap of two quick ones would take the first back.
    if (!key || !comment || this.sending.has(name) || isSecond) return;
    if (!this.server.isReachable()) return this.notice.say('clientErrorWebSocketNotReady');
    this.sending.add(name);
    const change = comment[kind] ? -1 : 1;
    try {
      const [likes, dislikes] = kind === 'like' ? [change, 0] : [0, change];
      const reply = await this.server.setArticleReaction(likes, dislikes, key.raceHorseId, tipsterID);
      const { like, likeCount, dislike, dislikeCount } = reply as unknown as ArticleReaction;
      if (key.raceHorseId !== this.readFor) return;
      // Read anew meanwhile, the list may hold another record of it.
      Object.assign(find() ?? comment, { like, likeCount, dislike, dislikeCount });
      await this.articles.keepComments(key, this.comments);
      // What is on its way may have been told before.
      if (this.reading.isLoading && key.raceHorseId === this.raceHorseId) void this.load();
    } catch {
      // The link has said so.
    } finally {
      this.sending.delete(name);
    }
  }

  protected toggle(title: string): void {
    if (!this.closed.delete(title)) this.closed.add(title);
  }

  private get key() {
    const { raceHorseId, raceDate } = this;
    return raceHorseId ? { raceHorseId, raceDate } : undefined;
  }

  private show(comments: ArticleReaction[]): void {
    const shown = comments.filter(({ tipsterID }) => !this.hidden.includes(tipsterID));
    this.readFor = this.raceHorseId;
    this.comments = comments;
    this.sections = SECTIONS.map(({ group, title }) => ({
      title,
      comments: shown.filter(({ tipsterID }) => tipsterGroupOf(tipsterID) === group),
    })).filter((section) => section.comments.length);
  }
}
