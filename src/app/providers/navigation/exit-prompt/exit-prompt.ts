/*
 * Shows a translated alert with two buttons and lets the location strategy leave the app on "ok".
 * `confirmExitApp` waits for `present` and not for the answer, so its caller never learns which
 * button was pressed.
 */
import { inject, Injectable } from '@angular/core';
import { AlertController } from '#app/providers/base/dialogs/dialogs';
import { TranslateService } from '@ngx-translate/core';
import { AppLocationStrategy } from '#app/platform/history/app-location.strategy';

/** Asks before the back button closes the app. */
@Injectable({ providedIn: 'root' })
export class ExitPromptProvider {
  private readonly alertCtrl = inject(AlertController);
  private readonly translate = inject(TranslateService);
  private readonly location = inject(AppLocationStrategy);

  async confirmExitApp(): Promise<void> {
    // Looked up as the prompt opens, so it speaks the language in use then.
    const text = (key: string) => this.translate.instant(key) as string;
    const alert = await this.alertCtrl.create({
      header: text('confirmExitTitle'),
      subHeader: text('confirmExitMsg'),
      buttons: [
        { text: text('cancel'), role: 'cancel' },
        { text: text('ok'), handler: () => this.location.leave() },
      ],
    });
    await alert.present();
  }
}
