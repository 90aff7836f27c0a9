/*
 * Shows either one tipster's article on the selected race or the picks of the favourites. On
 * entering, `begin` goes to the day of the race, opens it and then reads the tipsters, who are
 * read again on data and language events. What is on show is the pair of tab and tipster: `show`
 * sets it, and `change` sets it and notes it for Back. An article on show is recorded as seen once
 * its tipster is known to write on that race.
 */
import { Component, inject, ViewChild } from '@angular/core';
import { IonContent, IonFooter, IonHeader, type ViewWillEnter } from '#app/platform/kit';
import { TranslatePipe } from '@ngx-translate/core';
import { RaceDayPage } from '#app/baseClasses/race-day.page';
import { WayUpComponent } from '#app/components/controls/back-to-top/back-to-top.component';
import { NotReadComponent } from '#app/components/controls/not-read/not-read.component';
import { MainHeaderComponent } from '#app/components/frame/main-header/main-header.component';
import { ViewportWidthComponent } from '#app/components/controls/viewport-width/viewport-width.component';
import { RaceStepsComponent } from '#app/components/races/previous-and-next/previous-and-next.component';
import { HorseArticleTipsComponent } from '#app/components/tips/tipster-article/article-on-race.component';
import { HorseArticleTipsListComponent } from '#app/components/tips/tipster-article/article-of-day.component';
import { type ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { OpenModal } from '#app/providers/navigation/nav-modal/open-modal';
import { openedWith } from '#app/providers/navigation/page-stack/go-to-page';
import { type StackChild } from '#app/providers/navigation/page-stack/steps-to-restore';
import { type ArticleParams } from '#app/providers/tips/tips-page-opener/tips-page-opener';
import { ReadArticles } from '#app/providers/tips/read-articles/read-articles';
import { HeaderButtonTab, StackChildrenType, TipsterTipsTab } from '#app/util/enums/index';
import { missingTips } from '#app/util/helpers/missing-tips';
import { FavouriteTipsComponent } from './favourite-tips.component';
import { TipsterSideListComponent } from './tipster-side-list.component';
import { TipstersOfDay } from './tipsters-of-day';

/** What is on show: the words of one tipster, or the picks of all favourites. */
interface View {
  tab: TipsterTipsTab;
  /**
   * Kept while the favourites are on show too, so that leaving them finds the same tipster.
   */
  tipsterId: number;
}

/** What the tipsters write: one of them race by race, or those whom the user follows on every race of the day. */
@Component({
  selector: 'page-horse-article',
  imports: [
    FavouriteTipsComponent,
    HorseArticleTipsComponent,
    HorseArticleTipsListComponent,
    IonContent,
    IonFooter,
    IonHeader,
    MainHeaderComponent,
    NotReadComponent,
    RaceStepsComponent,
    TipsterSideListComponent,
    TranslatePipe,
    WayUpComponent,
    ViewportWidthComponent,
  ],
  providers: [TipstersOfDay],
  templateUrl: './tips.page.html',
  styleUrl: './tips.page.scss',
})
export class HorseArticlePage extends RaceDayPage implements ViewWillEnter {
  /**
   * Provided by this component, so each page has an instance of its own.
   */
  protected readonly tipsters = inject(TipstersOfDay);
  private readonly seen = inject(ReadArticles);
  @ViewChild(MainHeaderComponent) protected readonly header!: MainHeaderComponent;

  protected readonly HeaderButtonTab = HeaderButtonTab;
  protected readonly TipsterTipsTab = TipsterTipsTab;
  protected readonly missingTips = missingTips;
  private readonly param = openedWith<ArticleParams>();
  protected selectedRaceId = -1;
  protected tipsterId = -1;
  protected tipItemTab: TipsterTipsTab = TipsterTipsTab.tipster;

  constructor() {
    super();
    const { shown } = this;
    for (const topic of ['db:updated', 'dataChanged:tipster', 'userSettings:changeLanguage'] as const)
      shown.on(topic, () => this.readTipsters());
    // From a list in the header, which a dialog's header does without.
    if (!inject(OpenModal, { optional: true }))
      shown.live('changeTipsterTipsOption', ({ tab }) => this.change({ tab, tipsterId: this.tipsterId }));
    // Calls `show`, not `change`: a step back must not note a step of its own.
    shown.onBack(({ type, state }) => type === StackChildrenType.Tipster && this.show(viewOf(state)));
  }

  ionViewWillEnter(): void {
    const raceId = this.takeRace();
    // Entered again without a new race, the page stays as it was left. At first `selectedRaceId`
    // is -1, so this never stops the first entry.
    if (this.selectedRaceId > 0 && !raceId) return;
    const tipsterId = this.param('tipsterId');
    // Before `begin`, which chooses a tipster itself only while `tipsterId` is negative.
    if (tipsterId) this.show({ tab: TipsterTipsTab.tipster, tipsterId });
    void this.begin(raceId ?? this.state.selectedRaceId);
  }

  /** The picks of the favourites need it: they are looked through by the numbers of the races below it. */
  override canPageAutoHide(responsive: ResponsiveProvider): boolean {
    return !this.isFavourites && super.canPageAutoHide(responsive);
  }

  protected get isFavourites(): boolean {
    return this.tipItemTab === TipsterTipsTab.favourite;
  }

  protected openRace(raceId: number): void {
    this.selectedRaceId = raceId;
    // The list of favourites scrolls to the race itself and tells what was seen there.
    if (!this.isFavourites) this.beginArticle();
  }

  /** The user's own choice, which Back undoes. */
  protected change(view: View): void {
    // Taken before `show` overwrites both fields.
    const before = this.view;
    if (view.tab === before.tab && view.tipsterId === before.tipsterId) return;
    this.show(view);
    const { Tipster } = StackChildrenType;
    const lastStep = this.navParams.currentStack()?.children.at(-1);
    // Back needs the view that was left as well. From tipster 5 to 7, with no Tipster step last, 5
    // is noted and then 7; with such a step last, a change to 9 notes 9 alone.
    if (lastStep?.type !== Tipster) void this.navParams.setStackChildren(Tipster, { payload: before });
    void this.navParams.setStackChildren(Tipster, { payload: view });
  }

  protected read(article: ArticleParams): void {
    if (article.raceId !== this.selectedRaceId) this.choose({ RaceID: article.raceId });
    this.change({ tab: TipsterTipsTab.tipster, tipsterId: article.tipsterId });
  }

  /**
   * A tipster already chosen stays through later reads. If nobody is found for the race, the id
   * remains -1 and the next read tries again.
   */
  protected async readTipsters(): Promise<void> {
    await this.tipsters.read(this.raceDate);
    // Nobody was asked for.
    if (this.tipsterId < 0) this.tipsterId = this.tipsters.firstOn(this.selectedRaceId)?.tipsterId ?? -1;
    // `begin` opens the race before the tipsters are read, so the article may not have been
    // matched to its tipster then.
    this.noteSeen();
  }

  private async begin(raceId: number): Promise<void> {
    // On a false answer the race is not opened and no tipsters are read.
    if (!(await this.goToDayOf(raceId))) return;
    this.openRace(raceId);
    await this.readTipsters();
  }

  private get view(): View {
    return { tab: this.tipItemTab, tipsterId: this.tipsterId };
  }

  private show({ tab, tipsterId }: View): void {
    this.tipItemTab = tab;
    this.tipsterId = tipsterId;
    this.beginArticle();
  }

  /** From its first line. */
  private beginArticle(): void {
    this.resetHeader();
    this.noteSeen();
  }

  private noteSeen(): void {
    const { tipsterId, selectedRaceId: raceId } = this;
    // Undefined for a tipster who is not among those of the day. With articles on races 1 and 3,
    // one is noted on race 3 and not on race 2.
    const hasArticle = this.tipsters.find(tipsterId)?.raceIds.includes(raceId);
    if (hasArticle && !this.isFavourites) this.addSeen({ tipsterId, raceId });
  }

  protected addSeen(article: ArticleParams): void {
    this.seen.add(this.raceDate, article);
  }
}

/** As `change` has noted it. */
const viewOf = ({ payload }: StackChild['state']) => payload as View;
