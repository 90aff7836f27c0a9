import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { AppUpdates } from '#app/platform/updates/app-updates';
import { ToastController } from '#app/providers/base/dialogs/dialogs';

/** For an app that can't go on as it is, because the server has another one by now: says so, and offers a new start. */
@Injectable({ providedIn: 'root' })
export class StartAgain {
  private readonly toasts = inject(ToastController);
  private readonly translate = inject(TranslateService);
  private readonly updates = inject(AppUpdates);

  /** A file of the app's own could not be had. Without a word, the tap would seem to have missed. */
  offerForFile(): Promise<void> {
    return this.offer('noInternet', 'loadAgain', 8000);
  }

  /** It stays until the user has answered: what they see has come to a standstill. */
  offerForOdds(): Promise<void> {
    return this.offer('oddsNeedUpdate', 'updateButton');
  }

  private async offer(message: string, button: string, duration?: number): Promise<void> {
    const startAgain = { text: this.text(button), handler: () => void this.start() };
    const close = { text: this.text('close'), role: 'cancel' };
    const toast = await this.toasts.create({
      message: this.text(message),
      position: 'bottom',
      layout: duration ? 'baseline' : 'stacked',
      duration,
      buttons: duration ? [startAgain] : [startAgain, close],
    });
    await toast.present();
  }

  private async start(): Promise<void> {
    if (!(await this.updates.startAgain())) await this.offerForFile();
  }

  private text(key: string): string {
    return this.translate.instant(key) as string;
  }
}
