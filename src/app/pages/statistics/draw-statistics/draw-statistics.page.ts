/*
 * Shows the draw statistics of one race and lets the user change to another. Entering the page and
 * choosing a race both set selectedRaceId and call reload(), which looks up the number of that
 * race and then has getDrawStatistics() open it in RaceInView. That provider belongs to this page
 * alone and holds the race and its horses. Updates from outside go straight to it and leave the
 * selection as it is.
 */
import { Component, inject } from '@angular/core';
import { IonContent, IonHeader, IonTitle, IonToolbar, type ViewWillEnter } from '#app/platform/kit';
import { TranslatePipe } from '@ngx-translate/core';
import { BasePage } from '#app/baseClasses/base.page';
import { BackButtonComponent } from '#app/components/controls/back-button/back-button.component';
import { JockeyTrainerPopoverComponent } from '#app/components/runners/runner-popover/runner-popover.component';
import { StatDrawStatComponent } from '#app/components/statistics/runner-tables/draw-table.component';
import { type RunnerRequest } from '#app/components/statistics/statistics-table/statistics-table';
import { type RaceCardHorse } from '#app/model/race-card-horse';
import { RaceInView } from '#app/providers/statistics/race-in-view/race-in-view';
import { type Entry } from '#app/providers/data/racing-data/queries/races';
import { RaceCardManagerProvider } from '#app/providers/races/race-card-manager/race-card-manager';
import { LatestRequest } from '#app/util/latest-request';
import { Util } from '#app/util/util';

/** The draws alone, race by race. Whoever opens it hands over the races of a meeting; so far, nobody does. */
@Component({
  selector: 'page-draw-statistics',
  imports: [
    BackButtonComponent,
    IonContent,
    IonHeader,
    IonTitle,
    IonToolbar,
    JockeyTrainerPopoverComponent,
    StatDrawStatComponent,
    TranslatePipe,
  ],
  providers: [RaceInView],
  templateUrl: './draw-statistics.page.html',
  styles: `
    select {
      min-height: var(--touch);
      margin-inline-end: var(--space-3);
      border: 0;
      background: none;
      color: inherit;
      font: inherit;
    }

    option {
      color: var(--ink);
    }

    stat-draw-stat {
      max-width: 46rem;
    }
  `,
})
export class DrawStatisticsPage extends BasePage implements ViewWillEnter {
  private readonly raceCards = inject(RaceCardManagerProvider);
  protected readonly race = inject(RaceInView);
  private readonly opening = new LatestRequest();

  raceList: readonly Entry[] = [];
  raceDate?: string | null;
  /** -1 when the opener named none: then it is the first race. */
  selectedRaceId = -1;
  selectedRaceNum = 1;
  protected tapped?: { horse: RaceCardHorse; anchor: Element };

  /**
   * New odds are only followed, while a change in the database or of a horse has the race
   * reloaded.
   */
  constructor() {
    super();
    this.shown.on('odds:updated', () => this.race.followOdds());
    for (const topic of ['db:updated', 'dataChanged:horse'] as const)
      this.shown.on(topic, () => this.race.reload());
  }

  /**
   * The parameters are read at each entry, so they replace a race that was chosen on an earlier
   * visit.
   */
  ionViewWillEnter(): void {
    this.raceList = this.navParams.get<Entry[]>('raceList') ?? [];
    this.raceDate = this.navParams.get<string>('raceDate');
    this.selectedRaceId = this.navParams.get<number>('selectedRaceId') ?? -1;
    void this.reload();
  }

  /** Where no race has the id, what shows stays. */
  async reload(): Promise<void> {
    await this.opening.run(
      () => this.raceCards.getRaceNumByRaceId(this.selectedRaceId),
      (raceNum) => {
        this.selectedRaceNum = raceNum;
        void this.getDrawStatistics();
      },
    );
  }

  async getDrawStatistics(): Promise<void> {
    // The tapped horse and the element beside it belong to the race that showed before.
    this.tapped = undefined;
    // Found by number, because the id may still be -1. With no race named, the number is 1 and the
    // list supplies the real id, such as 101. The selected id itself is used only when the list
    // has no race of that number.
    const selected = this.raceList.find(({ RaceNum }) => RaceNum === this.selectedRaceNum);
    await this.race.open(selected?.RaceID ?? this.selectedRaceId);
  }

  protected get day(): string {
    return this.raceDate ? Util.convertDate2DDMMYY(this.raceDate) : '';
  }

  protected choose(raceId: string): void {
    this.selectedRaceId = Number(raceId);
    void this.reload();
  }

  protected showRunner({ horseID, anchor }: RunnerRequest): void {
    // The table hands over only an id. If the race in view has no such horse, nothing opens.
    const horse = this.race.horses.find(({ HorseID }) => HorseID === horseID);
    if (horse) this.tapped = { horse, anchor };
  }
}
