import { inject, Injectable } from '@angular/core';
import { AlertController } from '#app/providers/base/dialogs/dialogs';
import { TranslateService } from '@ngx-translate/core';
import { TempStorageProvider } from '#app/providers/base/once-only-flags/once-only-flags';

const SHOWN = 'showedTabletSuggestion';

/** For those who ask more of a phone than fits on it, once in a run of the app. */
@Injectable()
export class TabletSuggestion {
  private readonly alertCtrl = inject(AlertController);
  private readonly translate = inject(TranslateService);
  private readonly flags = inject(TempStorageProvider);

  async presentAlert(): Promise<void> {
    if (this.flags.get(SHOWN)) return;
    const alert = await this.alertCtrl.create({
      subHeader: this.translate.instant('suggestTablet'),
      buttons: [this.translate.instant('ok')],
    });
    await alert.present();
    await alert.onDidDismiss();
    this.flags.set(SHOWN, true);
  }
}
