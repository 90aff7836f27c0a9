/*
 * Shows one tipster's picks and words on one race in two steps: first what the device has, then
 * what the server adds. read() gathers tip, words and kept article, sets them in one go and then
 * calls askServer(), which replaces the article alone. Another tipster or race clears everything
 * first, while database, horse and language changes read again over what is shown. The text and
 * its time are worked out from these fields whenever they are drawn.
 */
import { Component, ElementRef, inject, Input, type OnChanges, type SimpleChanges } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type TipsterArticle } from '#protocol/race-day';
import { NotReadComponent } from '#app/components/controls/not-read/not-read.component';
import { TipsterFaceComponent } from '#app/components/tips/tipster-face/tipster-face.component';
import { TipsterFilmsComponent } from '#app/components/tips/tipster-films/tipster-films.component';
import { TipsterPicksComponent } from '#app/components/tips/tipster-pick/tipster-picks.component';
import { type TipsterTip } from '#app/model/tipster-tips';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { DbProvider } from '#app/providers/data/db';
import { type TipsterWords } from '#app/providers/data/racing-data/queries/tipster-words';
import { whileShown } from '#app/providers/navigation/while-shown/while-shown';
import { ShownResults } from '#app/providers/races/shown-results/shown-results';
import { HorseMarksProvider } from '#app/providers/runners/horse-marks/horse-marks';
import { ArticlesAndLikes } from '#app/providers/tips/articles-and-likes/articles-and-likes';
import { TipsterProfileOpener } from '#app/providers/tips/tipster-profile-opener/tipster-profile-opener';
import { TipsterTextOpener } from '#app/providers/tips/tipster-text-opener/tipster-text-opener';
import { WebSocketService } from '#app/services/web-socket.service';
import { Constants } from '#app/util/constants';
import { toRaceDate } from '#app/util/helpers/clock';
import { LatestRequest } from '#app/util/latest-request';
import { Util } from '#app/util/util';
import { ArticlePicturesComponent } from './article-pictures.component';
import { LivePicks } from './live-picks';
import { PicksResultComponent } from './picks-result.component';

/**
 * One tipster's picks and words on one race, with their films and what they say of the whole day. It reads all that it
 * shows by itself, and says so when the tipster has nothing on the race:
 * `<horse-article-tips [tipsterId]="…" [raceId]="…" />`.
 */
@Component({
  selector: 'horse-article-tips',
  imports: [
    ArticlePicturesComponent,
    NotReadComponent,
    PicksResultComponent,
    TipsterFaceComponent,
    TipsterFilmsComponent,
    TipsterPicksComponent,
    TranslatePipe,
  ],
  templateUrl: './article-on-race.component.html',
  styleUrl: './article-on-race.component.scss',
})
export class HorseArticleTipsComponent implements OnChanges {
  @Input({ required: true }) tipsterId!: number;
  @Input({ required: true }) raceId!: number;

  private readonly db = inject(DbProvider);
  private readonly articles = inject(ArticlesAndLikes);
  private readonly results = inject(ShownResults);
  private readonly marks = inject(HorseMarksProvider);
  private readonly profiles = inject(TipsterProfileOpener);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly shown = whileShown();

  protected readonly screen = inject(ResponsiveProvider);
  protected readonly texts = inject(TipsterTextOpener);
  protected readonly live = new LivePicks();
  protected readonly reading = new LatestRequest();
  protected readonly asking = new LatestRequest();
  protected tip: TipsterTip | null = null;
  protected words: TipsterWords | null = null;
  /** Title, pictures and time; null until the device or the server has them. */
  protected article: TipsterArticle | null = null;
  /** The title came while one was reading: it must not push the words away. */
  protected isLate = false;
  /** Keeps the place of the former words until the next ones are there. */
  protected height = 0;

  constructor() {
    const { shown } = this;
    for (const topic of ['db:updated', 'dataChanged:horse', 'userSettings:changeLanguage'] as const)
      shown.on(topic, () => this.read());
    const { connectionStatusSubject } = inject(WebSocketService);
    // A connection that comes up with an article already there asks nothing. Before the first
    // reading is through, askServer() returns by itself, as tip and words are still missing.
    shown.follow(connectionStatusSubject, (isConnected) => isConnected && !this.article && this.askServer());
  }

  ngOnChanges({ tipsterId, raceId }: SimpleChanges): void {
    if (!tipsterId && !raceId) return;
    // The page still holds the former words at this point: the fields cleared below reach it only
    // when the template is next drawn.
    this.height = this.element.offsetHeight;
    this.tip = this.words = this.article = null;
    this.isLate = false;
    // A late answer about the former tipster or race would put its article under the new one. The
    // next askServer() comes only after read() has its result, too late to prevent that.
    this.asking.drop();
    void this.read();
  }

  protected async read(): Promise<void> {
    // Held in constants, so that tip, words and article belong to the same pair even if the inputs
    // change between the awaits.
    const { tipsterId, raceId } = this;
    const putMarks = this.marks.startReading();
    await this.reading.run(
      async () => {
        // One race is asked for, so only the first entry counts. The code relies on that entry
        // being there even when the tipster has no tip on the race; its list is then empty and the
        // tip becomes null.
        const [[race], words] = await Promise.all([
          this.db.getHorseArticleTipsterTips([raceId], tipsterId),
          this.db.getTipsterWords(tipsterId, raceId),
        ]);
        const tip = race!.tipsterTips[0] ?? null;
        // Without a tip no article is looked up. The ids stand after the spread, so they win over
        // fields of the same name in the words.
        return { tip, words, article: tip && (await this.articles.read({ ...words, raceId, tipsterId })) };
      },
      ({ tip, words, article }) => {
        putMarks(tip?.horses ?? []);
        this.tip = tip;
        this.words = words;
        this.article = article;
        this.live.follow(tip ? [tip] : []);
        // Not awaited, so what the device has is shown without waiting for the network.
        void this.askServer();
      },
    );
  }

  /** What the device has kept may have been written anew since. */
  private async askServer(): Promise<void> {
    const { tip, words, tipsterId, raceId } = this;
    if (!tip || !words) return;
    await this.asking.run(
      () => this.articles.fetch({ ...words, raceId, tipsterId }),
      (article) => {
        // An empty answer leaves the kept article in place.
        if (!article) return;
        // Has to come before the assignment below, which overwrites the title it compares with.
        // With no article yet, the first title counts as late; an unchanged title leaves the flag
        // as it was. Once true it stays so until ngOnChanges resets it.
        this.isLate ||= article.title !== this.article?.title;
        this.article = article;
      },
    );
  }

  /** The racing file has the words in Chinese alone, the server also in English. */
  protected get text(): string {
    // With || an empty English text also falls back to the words from the file, which ?? would not
    // do.
    return (Constants.isEnglish() && this.article?.text) || this.words?.text || '';
  }

  /** For those who read English. */
  protected get isInChinese(): boolean {
    // One Han character anywhere is enough. The test is on the text actually chosen, so it can
    // turn false when an English one arrives.
    return Constants.isEnglish() && /\p{Script=Han}/u.test(this.text);
  }

  protected get time(): string {
    const { article } = this;
    if (!article) return '';
    const time = Util.getCurrentDateTimeFormat2(toRaceDate(article.modifiedTime));
    // Cuts the last colon and two digits, so "18:05:30" becomes "18:05". This counts on a time
    // that ends in seconds; one ending in minutes would lose them.
    return Util.withoutToday(time).replace(/:\d\d$/, '');
  }

  protected get areResultsShown(): boolean {
    // May be asked only once the words are there; before that, reading raceDate from null throws.
    return this.results.areShown(this.words!.raceDate);
  }

  protected showProfile({ tipsterId, raceId }: TipsterTip): void {
    void this.profiles.open({ tipsterId, raceId });
  }
}
