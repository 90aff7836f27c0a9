import { Component, ViewChild } from '@angular/core';
import { IonContent, IonHeader, type ViewWillEnter } from '@ionic/angular';
import { RaceDayPage } from '#app/baseClasses/race-day.page';
import { MainHeaderComponent } from '#app/components/frame/main-header/main-header.component';

/** What the tipsters write: one of them race by race, or those whom the user follows on every race of the day. */
@Component({
  selector: 'page-horse-article',
  imports: [IonContent, IonHeader, MainHeaderComponent],
  templateUrl: './horse-article.page.html',
  styleUrl: './horse-article.page.scss',
})
export class HorseArticlePage extends RaceDayPage implements ViewWillEnter {
  @ViewChild(MainHeaderComponent) protected readonly header!: MainHeaderComponent;
  protected selectedRaceId = -1;

  ionViewWillEnter(): void {
    void this.openRace(this.takeRace() ?? this.state.selectedRaceId);
  }

  protected openRace(raceId: number): void {
    this.selectedRaceId = raceId;
  }
}
