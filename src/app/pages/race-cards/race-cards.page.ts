import { Component, inject } from '@angular/core';
import {
  IonContent,
  IonHeader,
  IonMenuToggle,
  IonTitle,
  IonToolbar,
  type ViewWillEnter,
} from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { BasePage } from '../../baseClasses/base.page';
import { IconComponent } from '../../components/icon/icon.component';
import { type Row } from '../../platform/sqlite/sqlite.types';
import { DbProvider } from '../../providers/db/db';
import { RaceCardManagerProvider } from '../../providers/race-card-manager/race-card-manager';
import { EventTopic } from '../../util/enums';
import { Util } from '../../util/util';

/** The next race of the meeting, and who runs in it. */
@Component({
  selector: 'page-race-cards',
  imports: [IconComponent, IonContent, IonHeader, IonMenuToggle, IonTitle, IonToolbar, TranslatePipe],
  templateUrl: './race-cards.page.html',
  styleUrl: './race-cards.page.scss',
})
export class RaceCardsPage extends BasePage implements ViewWillEnter {
  private readonly db = inject(DbProvider);
  private readonly raceCards = inject(RaceCardManagerProvider);

  race?: Row;
  horses: Row[] = [];

  constructor() {
    super();
    this.shown.on('db:updated', () => this.load());
    this.shown.on(EventTopic.ChangeLanguage, () => this.load());
  }

  ionViewWillEnter(): void {
    void this.load();
  }

  get startsAt(): string {
    return this.race?.['RaceDateTime'].slice(11, 16) ?? '';
  }

  get day(): string {
    return Util.convertDate2DDMMYY(this.race?.['RaceDateTime'].slice(0, 10) ?? '');
  }

  private async load(): Promise<void> {
    try {
      const raceDate = (await this.db.getLastRaceDate()) ?? '';
      const races = await this.db.getRaceNum(raceDate);
      Object.assign(this.raceCards, { raceDate, races });
      const race = Util.getUpcomingRace(this.raceCards) ?? races.at(-1);
      this.horses = race ? await this.db.getHorsesByRaceId(race['RaceID']) : [];
      this.race = race;
    } catch (error) {
      console.error('[RaceCardsPage.load]', error);
    }
  }
}
