/*
 * Shows the statistics tables of one race and refreshes them when data, odds or language change.
 * On entering, the page takes the race handed to it, or else the selected one, and starts loading
 * the arrangement and opening the race side by side. Both objects are provided here, so each page
 * instance has its own.
 */
import { Component, inject, ViewChild } from '@angular/core';
import { IonContent, IonHeader, type ViewWillEnter } from '@ionic/angular';
import { RaceDayPage } from '#app/baseClasses/race-day.page';
import { MainHeaderComponent } from '#app/components/frame/main-header/main-header.component';
import { type RunnerRequest } from '#app/components/statistics/statistics-table/statistics-table';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { OddsHotTrendTabs, StatComponent } from '#app/util/enums/index';
import { RaceInView } from './race-in-view';
import { StatTableDirective } from './stat-table.directive';
import { TableArrangement } from './table-arrangement';
import { TABLES } from './tables';

/** Twelve tables that set the runners of a race against the last seasons. */
@Component({
  selector: 'page-stats',
  imports: [IonContent, IonHeader, MainHeaderComponent, StatTableDirective],
  providers: [RaceInView, TableArrangement],
  templateUrl: './stats.page.html',
  styleUrl: './stats.page.scss',
})
export class StatsPage extends RaceDayPage implements ViewWillEnter {
  protected readonly race = inject(RaceInView);
  protected readonly arrangement = inject(TableArrangement);
  private readonly odds = inject(OddsChangeProvider);

  @ViewChild(MainHeaderComponent) protected readonly header!: MainHeaderComponent;

  protected readonly StatComponent = StatComponent;
  protected readonly TABLES = TABLES;

  constructor() {
    super();
    const { shown, race } = this;
    shown.on('odds:updated', () => race.followOdds());
    for (const topic of ['db:updated', 'dataChanged:horse', 'userSettings:changeLanguage'] as const)
      shown.on(topic, () => race.reload());
  }

  ionViewWillEnter(): void {
    this.odds.setOddChangePage(OddsHotTrendTabs.stat, false);
    const raceId = this.takeRace();
    // A raceId above 0 means that a race is open already; a return that brings no other one leaves
    // it and the arrangement as they are.
    if (this.race.raceId > 0 && !raceId) return;
    // Neither call is awaited, so the order of the tables and the race may arrive in either
    // sequence.
    void this.arrangement.load();
    void this.race.open(raceId ?? this.state.selectedRaceId);
  }

  protected async openRace(raceId: number): Promise<void> {
    // Comes before the wait, so the header is reset at once and not only when the race has been
    // opened.
    this.resetHeader();
    await this.race.open(raceId);
  }

  protected showFavPopover(_request: RunnerRequest): void {}
}
