import { Component, inject, ViewChild } from '@angular/core';
import { IonContent, IonHeader, type ViewWillEnter } from '@ionic/angular';
import { RaceDayPage } from '#app/baseClasses/race-day.page';
import { MainHeaderComponent } from '#app/components/frame/main-header/main-header.component';
import { StatDrawStatComponent } from '#app/components/statistics/runner-tables/draw-table.component';
import { type RunnerRequest } from '#app/components/statistics/statistics-table/statistics-table';
import { type RaceCardHorse } from '#app/model/race-card-horse';
import { DbProvider } from '#app/providers/data/db';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { StatComponent } from '#app/util/enums/index';
import { LatestRequest } from '#app/util/latest-request';

/** Twelve tables that set the runners of a race against the last seasons. */
@Component({
  selector: 'page-stats',
  imports: [IonContent, IonHeader, MainHeaderComponent, StatDrawStatComponent],
  templateUrl: './stats.page.html',
  styleUrl: './stats.page.scss',
})
export class StatsPage extends RaceDayPage implements ViewWillEnter {
  private readonly db = inject(DbProvider);
  private readonly odds = inject(OddsChangeProvider);

  @ViewChild(MainHeaderComponent) protected readonly header!: MainHeaderComponent;

  protected readonly StatComponent = StatComponent;
  protected readonly card = new LatestRequest();
  protected raceId = -1;
  protected raceHorses: RaceCardHorse[] = [];
  protected selectedHorse: RaceCardHorse | null = null;
  /** All tables, from the top. */
  protected readonly tables: readonly StatComponent[] = [StatComponent.DrawStat];

  ionViewWillEnter(): void {
    const raceId = this.takeRace() ?? (this.raceId > 0 ? this.raceId : this.state.selectedRaceId);
    void this.openRace(raceId);
  }

  protected async openRace(raceId: number): Promise<void> {
    if (raceId !== this.raceId) {
      this.raceHorses = [];
      this.selectedHorse = null;
    }
    this.raceId = raceId;
    await this.card.run(
      () => this.db.getRaceCard(raceId),
      (card) => (this.raceHorses = card?.HorseList.map((horse) => this.odds.mapHorseOdds(horse)) ?? []),
    );
  }

  protected showFavPopover(_request: RunnerRequest): void {}
}
