import { Component, inject } from '@angular/core';
import { IonContent, IonHeader, IonTitle, IonToolbar, type ViewDidLeave } from '#app/platform/kit';
import { AlertController } from '#app/providers/base/dialogs/dialogs';
import { TranslatePipe } from '@ngx-translate/core';
import { BasePage } from '#app/baseClasses/base.page';
import { BackButtonComponent } from '#app/components/controls/back-button/back-button.component';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { Constants } from '#app/util/constants';
import { Util } from '#app/util/util';
import { ALL_UPS, CHANCE_TYPES, MOST_RACES } from './number-of-bets';

/** So many taps fire a hidden switch. */
const SECRET_TAPS = 10;
const ALL_UP = CHANCE_TYPES.length - 1;
const BANKERS = ['', 'chance_one_horse', 'chance_two_horse', 'chance_three_horse'];

/** How many bets a selection makes, for those who are filling in a ticket. */
@Component({
  selector: 'page-guide-chance',
  imports: [BackButtonComponent, IonContent, IonHeader, IonTitle, IonToolbar, TranslatePipe],
  templateUrl: './bet-combinations.page.html',
  styleUrl: './bet-combinations.page.scss',
})
export class GuideChancePage extends BasePage implements ViewDidLeave {
  private readonly storage = inject(CustomStorageProvider);
  private readonly events = inject(TempCustomEventService);
  private readonly alertCtrl = inject(AlertController);

  protected readonly constants = Constants;
  protected readonly types = CHANCE_TYPES;
  protected readonly allUps = ALL_UPS;
  protected readonly ALL_UP = ALL_UP;
  protected readonly BANKERS = BANKERS;
  protected readonly lengths = Array.from({ length: MOST_RACES }, (_, i) => i + 1);
  /** 0 shows the formulas for all numbers of races, 1 those for two, to 5 for six. */
  protected readonly toggles = [0, 1, 2, 3, 4, 5];
  protected selectedType = 0;
  protected selectedToggle = 0;
  private iNumOfClick4AutoNavigation = 0;
  private iNumOfClickFlareDataDebug = 0;
  private isSwitchedOn = false;

  protected isShown(group: number): boolean {
    return this.selectedToggle === 0 || this.selectedToggle === group;
  }

  /** Taps on the title: the odds page then offers the unattended run. */
  protected async onShowAutoNavigation(): Promise<void> {
    if (++this.iNumOfClick4AutoNavigation < SECRET_TAPS) return;
    this.iNumOfClick4AutoNavigation = 0;
    this.storage.set(Constants.STORAGE_KEY_SHOW_AUTO_NAVIGATION, true);
    this.isSwitchedOn = true;
    await this.navParams.pop();
  }

  /** The header of the page below leads to the odds, and it listens only while it is on screen. */
  ionViewDidLeave(): void {
    if (this.isSwitchedOn) this.events.publish('autoNavigation', { onShowAutoNavigation: true });
  }

  /** Taps on the heading. What it says is for those who work on the app, in one language. */
  protected async enableFlareDataDebug(): Promise<void> {
    if (++this.iNumOfClickFlareDataDebug < SECRET_TAPS) return;
    this.iNumOfClickFlareDataDebug = 0;
    const isEnabled = !Util.isEnableFlareDataDebug(this.storage);
    this.storage.set(Constants.STORAGE_KEY_ENABLE_FLARE_DATA_DEBUG, isEnabled);
    const alert = await this.alertCtrl.create({
      message: `${isEnabled ? 'Enabled' : 'Disabled'} flare data debug!`,
      buttons: ['OK'],
      backdropDismiss: false,
    });
    await alert.present();
  }
}
