/*
 * Shows an alert whose text is fetched anew each time. Every text that arrives is stored, and a
 * failed request falls back on it. The alert is created only once the text is settled, so it
 * appears after the request has ended either way.
 */
import { inject, Injectable } from '@angular/core';
import { AlertController } from '@ionic/angular';
import { TranslateService } from '@ngx-translate/core';
import { RestService } from '../../services/rest.service';
import { Constants } from '../../util/constants';
import { CustomStorageProvider } from '../custom-storage/custom-storage';

/** Shows the disclaimer: the server's, or without a connection the last one that it gave. */
@Injectable({ providedIn: 'root' })
export class DisclaimerProvider {
  private readonly rest = inject(RestService);
  private readonly storage = inject(CustomStorageProvider);
  private readonly alertCtrl = inject(AlertController);
  private readonly translate = inject(TranslateService);

  async showDisclaimer(): Promise<void> {
    const alert = await this.alertCtrl.create({
      header: this.translate.instant('disclaimer'),
      message: await this.text(),
      buttons: [this.translate.instant('ok')],
      cssClass: 'disclaimerCss',
    });
    await alert.present();
  }

  private async text(): Promise<string> {
    try {
      // Without a stored user the request still goes out, with an empty id.
      const userId = this.storage.get<string>(Constants.STORAGE_KEY_USER_ID) ?? '';
      const { message } = await this.rest.getDisclaimer(userId, Constants.LANG_NAME);
      this.storage.set(Constants.STORAGE_KEY_DISCLAIMER, message);
      return message;
    } catch {
      // `||` also passes over an empty stored text, so a device that never got one shows the
      // translated message.
      return (
        this.storage.get<string>(Constants.STORAGE_KEY_DISCLAIMER) || this.translate.instant('disclaimerMsg')
      );
    }
  }
}
