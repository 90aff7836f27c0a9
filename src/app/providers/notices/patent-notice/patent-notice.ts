import { inject, Injectable } from '@angular/core';
import { AlertController } from '#app/providers/base/dialogs/dialogs';
import { TranslateService } from '@ngx-translate/core';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { NavModalController } from '#app/providers/navigation/nav-modal/nav-modal';
import { Constants } from '#app/util/constants';
import { Util } from '#app/util/util';

/** Where each device says it once. */
const PLACES = {
  odds: Constants.STORAGE_KEY_PATENT_MESSAGE_ODDS_SHOWN,
  formRecords: Constants.STORAGE_KEY_PATENT_MESSAGE_SHOWN,
} as const;

/** That what is shown here is worked out by a method of our own. */
@Injectable({ providedIn: 'root' })
export class PatentNotice {
  private readonly alertCtrl = inject(AlertController);
  private readonly navModalCtrl = inject(NavModalController);
  private readonly storage = inject(CustomStorageProvider);
  private readonly translate = inject(TranslateService);

  async showPatentInfoMessage(place: keyof typeof PLACES): Promise<void> {
    // The unattended run has nobody to answer it.
    if (this.storage.get(PLACES[place]) || this.navModalCtrl.autoNavStarted) return;
    this.storage.set(PLACES[place], 1);
    const alert = await this.alertCtrl.create({
      message: this.translate.instant('patentInfoMessage', { currentYear: Util.getCurrentYear() }),
      buttons: [this.translate.instant('ok')],
    });
    await alert.present();
  }
}
