/*
 * Shows the programmes and their episodes from a feed that keeps its last lists on the device.
 * Kept and fetched lists both go through show, which settles the programmes and the selection and
 * then has the episodes built for the chosen programme. A language change starts this over, and a
 * return of the connection repeats only a fetch that failed. Choosing a programme filters the
 * lists already held, without a new request.
 */
import { Component, inject, ViewChild } from '@angular/core';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { IonContent, IonHeader, type RefresherCustomEvent } from '#app/platform/kit';
import { TranslatePipe } from '@ngx-translate/core';
import { type Episode, type Programme } from '#protocol/shows';
import { RaceDayPage } from '#app/baseClasses/race-day.page';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { NotReadComponent } from '#app/components/controls/not-read/not-read.component';
import { MainHeaderComponent } from '#app/components/frame/main-header/main-header.component';
import { MarkupDirective } from '#app/directives/markup.directive';
import { NetworkStatus } from '#app/platform/device/network-status';
import { type KeptProgrammes } from '#app/providers/media/shows/kept-shows';
import { ShowsFeed } from '#app/providers/media/shows/shows-feed';
import { FilmsProvider } from '#app/providers/media/films/films';
import { AnalyticsProvider } from '#app/providers/navigation/analytics/analytics';
import { OutsideOpenerProvider } from '#app/providers/navigation/outside-opener/outside-opener';
import { BriefNotice } from '#app/providers/notices/brief-notice/brief-notice';
import { HeaderButtonTab } from '#app/util/enums/index';
import { LatestRequest } from '#app/util/latest-request';
import { Util } from '#app/util/util';
import { type EpisodeConfig, getEpisodeConfig } from './episode-config';
import { linksIn, paragraphsOf, splitAtFirstParagraph, type TextLink } from './episode-text';

/**
 * Partial, because an episode's script may hold no picture, and then none of those fields is
 * there.
 */
interface ShownEpisode extends Partial<EpisodeConfig> {
  title: string;
  /** As long as it is only announced. */
  day?: string | null;
  /**
   * Pieces of markup as paragraphsOf leaves them, without their closing tags. When the text has no
   * plain paragraph, all of it is here and the rest is empty.
   */
  first: string[];
  rest: string[];
  links: TextLink[];
  showFull: boolean;
}

/** The maker's programmes, and their episodes to watch. */
@Component({
  selector: 'page-broadcast-content',
  imports: [
    IconComponent,
    IonContent,
    IonHeader,
    IonRefresher,
    IonRefresherContent,
    MainHeaderComponent,
    MarkupDirective,
    NotReadComponent,
    TranslatePipe,
  ],
  templateUrl: './shows.page.html',
  styleUrl: './shows.page.scss',
})
export class BroadcastContentPage extends RaceDayPage {
  private readonly feed = inject(ShowsFeed);
  private readonly films = inject(FilmsProvider);
  private readonly outside = inject(OutsideOpenerProvider);
  private readonly analytics = inject(AnalyticsProvider);
  private readonly notice = inject(BriefNotice);
  /**
   * Angular fills it in once the view exists, so it must not be used in the constructor.
   */
  @ViewChild(MainHeaderComponent) protected readonly header!: MainHeaderComponent;

  protected readonly fetching = new LatestRequest();
  /**
   * Kept whole, since each choice of a programme filters from here again.
   */
  protected lists?: KeptProgrammes;
  /** Those with an episode. */
  protected programmes: Programme[] = [];
  /**
   * Built anew by each filtering, so an episode that was unfolded is folded again after a refresh
   * or another choice.
   */
  protected episodes: ShownEpisode[] = [];
  /** None shows the episodes of all. */
  protected selectedProgramme?: Programme;

  constructor() {
    super();
    this.shown.on('userSettings:changeLanguage', () => this.initializeData());
    // Coming online alone is no reason to fetch: the last attempt must have failed. It is not a
    // manual refresh, so another failure brings no notice.
    const again = (isOnline: boolean) => isOnline && this.fetching.error && this.refreshBroadcastContent();
    this.shown.follow(inject(NetworkStatus).changes, again);
    void this.initializeData();
  }

  /** The shows are about the latest meeting. */
  override get raceDate(): string {
    return this.state.raceDate;
  }

  /** What the device has shows at once, also while something newer is on its way. */
  async initializeData(): Promise<void> {
    const { kept } = this.feed;
    // Shown before the check for freshness, so that a slow or failed fetch leaves these lists on
    // the page.
    if (kept) this.show(kept);
    if (!this.feed.isFresh) await this.refreshBroadcastContent();
  }

  async refreshBroadcastContent(isManualRefresh = false): Promise<void> {
    await this.fetching.run(
      () => this.feed.fetch(),
      (lists) => this.show(lists),
    );
    // The notice is for a reader who pulled and still sees the older lists. A failure in the
    // background, or with no lists yet, passes without it.
    if (this.fetching.error && this.lists && isManualRefresh) await this.notice.say('broadcastsNotRefreshed');
  }

  protected async pull({ target }: RefresherCustomEvent): Promise<void> {
    await this.refreshBroadcastContent(true);
    // The refresher keeps spinning until it is told that the work is done, hence the wait for the
    // fetch first.
    await target.complete();
  }

  protected onSelectProgramme(programme?: Programme): void {
    this.selectedProgramme = programme;
    // Reads the selection, so it has to come after the line that sets it.
    this.filterBroadcastEpisode();
    this.analytics.screenView(`Broadcast - ${programme?.name ?? 'All'}`);
  }

  protected isSelectedProgramme(programme?: Programme): boolean {
    // Compares the objects themselves, which holds only because show swaps the selection for its
    // counterpart in the new lists. With both undefined, the choice of all is the selected one.
    return programme === this.selectedProgramme;
  }

  protected async onWatchEpisode({ video, title }: ShownEpisode): Promise<void> {
    // Counted only when the film did start.
    if (await this.films.play(video, title)) this.analytics.screenView(`Broadcast - ${title}`);
  }

  protected openLink({ address }: TextLink): void {
    this.outside.open(address);
  }

  /** The page is about none: a tap on one leads to its race card, and Back to where this page was. */
  protected openRace(): unknown {
    const visit = this.navParams.currentStack();
    if (visit) this.navParams.removeLastChildStack(visit);
    return this.header.sections.setActiveBtn(HeaderButtonTab.RaceCards);
  }

  private show(lists: KeptProgrammes): void {
    this.lists = lists;
    const { programmes, episodes } = lists;
    this.programmes = programmes.filter((programme) => episodes.some(isOf(programme)));
    const selected = this.selectedProgramme;
    // Found again by its id, as newer lists bring other objects. When the programme is gone or has
    // no episodes left, the selection becomes undefined and the episodes of all show.
    this.selectedProgramme = selected && this.programmes.find(isOf(selected));
    this.filterBroadcastEpisode();
  }

  private filterBroadcastEpisode(): void {
    const { lists, selectedProgramme: programme } = this;
    const episodes = lists?.episodes ?? [];
    this.episodes = (programme ? episodes.filter(isOf(programme)) : episodes).map(toShow);
  }
}

/** An id may be a number on one side and its text on the other. */
const isOf =
  (programme: Programme) =>
  ({ tid }: { tid: Programme['tid'] }) =>
    String(tid) === String(programme.tid);

/**
 * Turns an episode into what the template needs. A body of "<p>A</p><p>B</p><p> </p>" gives "<p>A"
 * first and "<p>B" as the rest; the blank paragraph is dropped.
 */
function toShow({ title, day, ...markup }: Episode): ShownEpisode {
  const [body, script] = [markup.body ?? '', markup['video-script'] ?? ''];
  const { truncatedBody, remainingBody } = splitAtFirstParagraph(body);
  const [first, rest] = [truncatedBody, remainingBody].map(paragraphsOf) as [string[], string[]];
  // The links come from the whole body, so those in the folded part are listed too. A script
  // without pictures yields undefined, and spreading that adds nothing.
  return {
    title,
    day: day && Util.convertDate2DDMMYY(day),
    first,
    rest,
    links: linksIn(body),
    showFull: false,
    ...getEpisodeConfig(script),
  };
}
