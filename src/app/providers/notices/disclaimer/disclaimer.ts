/*
 * Opens an alert with the disclaimer text. Each showing first asks the server and stores its
 * answer, then reads the text back from storage, so a fresh answer and an old one take the same
 * path.
 */
import { inject, Injectable } from '@angular/core';
import { AlertController } from '#app/providers/base/dialogs/dialogs';
import { TranslateService } from '@ngx-translate/core';
import { RestService } from '#app/services/account-calls.service';
import { Constants } from '#app/util/constants';
import { inTime } from '#app/util/in-time';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';

/** Milliseconds that the user waits for the server's words. */
const WAIT = 2000;

/** Shows the disclaimer: the server's, or when that is slow to come the last one that it gave. */
@Injectable({ providedIn: 'root' })
export class DisclaimerProvider {
  private readonly rest = inject(RestService);
  private readonly storage = inject(CustomStorageProvider);
  private readonly alertCtrl = inject(AlertController);
  private readonly translate = inject(TranslateService);

  async showDisclaimer(): Promise<void> {
    // The text is awaited before the alert is created, so nothing appears until the server has
    // answered or the wait is over.
    const alert = await this.alertCtrl.create({
      header: this.translate.instant('disclaimer'),
      message: await this.text(),
      buttons: [this.translate.instant('ok')],
      cssClass: 'disclaimerCss',
    });
    await alert.present();
  }

  private async text(): Promise<string> {
    // A failure is only logged, because the stored text can still be shown. Nothing stops a late
    // request: its answer is stored for the next showing.
    await inTime(this.ask(), WAIT).catch((error) => console.warn('[DisclaimerProvider]', error));
    // With || an empty stored text also gives way to the translated one.
    return (
      this.storage.get<string>(Constants.STORAGE_KEY_DISCLAIMER) || this.translate.instant('disclaimerMsg')
    );
  }

  private async ask(): Promise<void> {
    const userId = this.storage.get<string>(Constants.STORAGE_KEY_USER_ID) ?? '';
    const { message } = await this.rest.getDisclaimer(userId, Constants.LANG_NAME);
    this.storage.set(Constants.STORAGE_KEY_DISCLAIMER, message);
  }
}
