/*
 * Connects the home screen to its data but reads nothing by itself. RaceLoader brings the meeting
 * and the cards into RaceCardManagerProvider, which the page exposes to its template. The loader
 * and its shelf are provided by the component, so they live and die with it.
 */
import { Component, inject } from '@angular/core';
import { IonContent, IonHeader, IonMenuToggle, IonToolbar, type ViewWillEnter } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { AutoHideHeaderPage } from '../../baseClasses/auto-hide-header.page';
import { IconComponent } from '../../components/icon/icon.component';
import { RaceCardManagerProvider } from '../../providers/race-card-manager/race-card-manager';
import { EventTopic } from '../../util/enums';
import { CardShelf } from './card-shelf';
import { RaceLoader } from './race-loader';

/** The home screen: one race of the meeting at a time, its runners and their odds. */
@Component({
  selector: 'page-race-cards',
  imports: [IconComponent, IonContent, IonHeader, IonMenuToggle, IonToolbar, TranslatePipe],
  providers: [CardShelf, RaceLoader],
  templateUrl: './race-cards.page.html',
  styleUrl: './race-cards.page.scss',
})
export class RaceCardsPage extends AutoHideHeaderPage implements ViewWillEnter {
  protected readonly state = inject(RaceCardManagerProvider);
  protected readonly loader = inject(RaceLoader);

  constructor() {
    super();
    // The reload empties the shelf first, so no card read before the update is shown again.
    this.shown.on('db:updated', () => this.loader.reload());
    this.shown.on(EventTopic.ChangeLanguage, () => this.loader.reload());
  }

  /**
   * Ionic calls this on a return to a kept page too, when the constructor does not run again.
   */
  ionViewWillEnter(): void {
    void this.loader.reload();
  }
}
