/*
 * Shows the patent message in an alert with one button, and leaves a mark in storage that makes
 * later calls return at once.
 */
import { inject, Injectable } from '@angular/core';
import { AlertController } from '@ionic/angular';
import { TranslateService } from '@ngx-translate/core';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { Constants } from '#app/util/constants';
import { Util } from '#app/util/util';

const { STORAGE_KEY_PATENT_MESSAGE_ODDS_SHOWN: SHOWN } = Constants;

/** Whose method the overseas odds are worked out by. Each device says it once. */
@Injectable()
export class PatentNotice {
  private readonly alertCtrl = inject(AlertController);
  private readonly storage = inject(CustomStorageProvider);
  private readonly translate = inject(TranslateService);

  async showPatentInfoMessage(): Promise<void> {
    if (this.storage.get(SHOWN)) return;
    const alert = await this.alertCtrl.create({
      message: this.translate.instant('patentInfoMessage', { currentYear: Util.getCurrentYear() }),
      buttons: [this.translate.instant('ok')],
    });
    await alert.present();
    // Set only after the alert is up: if creating or presenting it throws, no mark is left and the
    // next call tries again. It doesn't wait for the button to be pressed.
    this.storage.set(SHOWN, 1);
  }
}
