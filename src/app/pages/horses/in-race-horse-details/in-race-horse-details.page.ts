/*
 * Settles which race and which horse the page is about each time Ionic is about to show it. The
 * race is taken first, and without one the fields stay as they were. Then the horse is chosen, and
 * openRace stores the race last, so the horse's id is already set when it runs.
 */
import { Component, inject, ViewChild } from '@angular/core';
import { IonContent, IonHeader, type ViewWillEnter } from '@ionic/angular';
import { RaceDayPage } from '#app/baseClasses/race-day.page';
import { MainHeaderComponent } from '#app/components/frame/main-header/main-header.component';
import { InRaceHorsesTabsComponent } from '#app/components/runners/in-race-horses-tabs/in-race-horses-tabs.component';
import { type HorseHeader } from '#app/model/horse-header';
import { SessionProvider } from '#app/providers/base/session/session';
import { Constants } from '#app/util/constants';

/** All that is known of one horse, with the other runners of its race one tap away. */
@Component({
  selector: 'page-in-race-horse-details',
  imports: [InRaceHorsesTabsComponent, IonContent, IonHeader, MainHeaderComponent],
  templateUrl: './in-race-horse-details.page.html',
  styleUrl: './in-race-horse-details.page.scss',
})
export class InRaceHorseDetailsPage extends RaceDayPage implements ViewWillEnter {
  private readonly session = inject(SessionProvider);

  @ViewChild(MainHeaderComponent) protected readonly header!: MainHeaderComponent;

  protected raceId = -1;
  protected horseId?: number;
  protected isEntryCard = !!this.navParams.get<boolean>('isEntryCard');
  /** The horse in view; none until it has been read. */
  protected horse?: HorseHeader;

  ionViewWillEnter(): void {
    const raceId = this.takeRace();
    if (!raceId) return;
    const lastHorse = this.session.get<number>(Constants.SESSION_KEY_CURRENT_VIEW_HORSE_ID);
    // The horse named by the navigation goes before the one last viewed in this session; if
    // neither is there, a null becomes undefined, as the field's type asks.
    this.horseId = this.navParams.get<number>('horseId') ?? lastHorse ?? undefined;
    void this.openRace(raceId);
  }

  protected openRace(raceId: number): void {
    this.raceId = raceId;
  }
}
