/*
 * Loads one tipster's profile for the last race date the database knows, together with the user's
 * own choice about that tipster. The ids come from the opener's parameters and stay fixed for the
 * life of the page. The constructor starts the first read, and events repeat it. The profile goes
 * through reading and the choice takes a path of its own, so either can arrive first or fail
 * without the other. Fields are replaced only when a result is there.
 */
import { Component, inject } from '@angular/core';
import { IonContent } from '#app/platform/kit';
import { TranslatePipe } from '@ngx-translate/core';
import { BasePage } from '#app/baseClasses/base.page';
import { CloseNavModalButtonComponent } from '#app/components/controls/close-nav-modal-button/close-nav-modal-button.component';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { NotReadComponent } from '#app/components/controls/not-read/not-read.component';
import { HorseArticleTipsListComponent } from '#app/components/tips/tipster-article/article-of-day.component';
import { TipsterFaceComponent } from '#app/components/tips/tipster-face/tipster-face.component';
import { TipsterFilmsComponent } from '#app/components/tips/tipster-films/tipster-films.component';
import { MarkupDirective } from '#app/directives/markup.directive';
import { DbProvider } from '#app/providers/data/db';
import { type TipsterProfile } from '#app/providers/data/racing-data/queries/tipster-profile';
import { openedWith } from '#app/providers/navigation/page-stack/go-to-page';
import { TipsPageOpener } from '#app/providers/tips/tips-page-opener/tips-page-opener';
import { type ChosenTipster, TipsterChoices } from '#app/providers/tips/tipster-choices/tipster-choices';
import { type TipsterProfileParams } from '#app/providers/tips/tipster-profile-opener/tipster-profile-opener';
import { TIPSTER_FAV_TYPE } from '#app/util/enums/tips';
import { tipsterGroupOf } from '#app/util/helpers/tipsters';
import { LatestRequest } from '#app/util/latest-request';

/**
 * Translation keys by the position that tipsterGroupOf returns, so their order must stay that of
 * the groups: experts at 0, papers at 1, members at 2.
 */
const GROUPS = ['tipsterIsExpert', 'tipsterIsPaper', 'tipsterIsMember'] as const;

/** Who a tipster is, with their films and picks of the day, and what the user thinks of them. */
@Component({
  selector: 'page-race-card-tipster-profile',
  imports: [
    CloseNavModalButtonComponent,
    HorseArticleTipsListComponent,
    IconComponent,
    IonContent,
    MarkupDirective,
    NotReadComponent,
    TipsterFaceComponent,
    TipsterFilmsComponent,
    TranslatePipe,
  ],
  templateUrl: './tipster-profile.page.html',
  styleUrl: './tipster-profile.page.scss',
})
export class RaceCardTipsterProfilePage extends BasePage {
  private readonly db = inject(DbProvider);
  private readonly articles = inject(TipsPageOpener);
  protected readonly choices = inject(TipsterChoices);

  protected readonly TIPSTER_FAV_TYPE = TIPSTER_FAV_TYPE;
  private readonly param = openedWith<TipsterProfileParams>();
  /**
   * Fields are set from top to bottom, so param has to stand above this line, and group, which is
   * worked out from the id, below it. A missing id becomes -1.
   */
  protected readonly tipsterId = this.param('tipsterId') ?? -1;
  protected readonly raceId = this.param('raceId') ?? -1;
  protected readonly group = GROUPS[tipsterGroupOf(this.tipsterId)];

  protected readonly reading = new LatestRequest();
  protected raceDate = '';
  protected profile?: TipsterProfile;
  /** Missing until it is known: a tap before would change what one does not see. */
  protected tipster?: ChosenTipster;

  constructor() {
    super();
    // By now the field initialisers have run, so the id, the database and reading are in place for
    // the first read.
    void this.read();
    for (const topic of ['db:updated', 'userSettings:changeLanguage'] as const)
      this.shown.on(topic, () => this.read());
    // A changed choice rereads only the choice; the profile and its date stay as they are.
    this.shown.on('dataChanged:tipster', () => this.readChoice());
  }

  /** What shows stays until the new is there, also when the tipster's words are gone with their day. */
  protected async read(): Promise<void> {
    // Not awaited, so that a slow choice does not hold up the profile. readChoice catches its own
    // errors, so nothing is left unhandled.
    void this.readChoice();
    await this.reading.run(
      async () => {
        // The date comes first because the profile is asked for by it. Both are handed on
        // together, so that the page never pairs one day's date with another day's profile.
        const raceDate = (await this.db.getLastRaceDate()) ?? '';
        return { raceDate, profile: await this.db.getTipsterProfile(this.tipsterId, raceDate) };
      },
      ({ raceDate, profile }) => {
        // Leaves before either field is set: with no profile for the new date, the old profile
        // keeps its old date.
        if (!profile) return;
        this.raceDate = raceDate;
        this.profile = profile;
      },
    );
  }

  protected openArticle(raceId: number): void {
    void this.articles.open({ raceId, tipsterId: this.tipsterId });
  }

  /**
   * On failure the error is logged and tipster keeps its last value, which is undefined if no read
   * has succeeded yet.
   */
  private async readChoice(): Promise<void> {
    const { tipsterId } = this;
    try {
      const favType = await this.choices.read(tipsterId);
      this.tipster = { tipsterId, favType };
    } catch (error) {
      console.error('[RaceCardTipsterProfilePage]', error);
    }
  }
}
