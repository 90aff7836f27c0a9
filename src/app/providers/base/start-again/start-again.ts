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
  async offerForFile(): Promise<void> {
    await this.offer('fileNotLoaded', 'loadAgain', 8000);
  }

  /** It stays until the user has answered: what they see has come to a standstill. */
  async offerForOdds(): Promise<void> {
    await this.offer('oddsNeedUpdate', 'updateButton');
  }

  /** On a weak line the new version takes a while. The user is told, and may go on meanwhile. */
  async start(duration?: number): Promise<void> {
    const progress = await this.say('newVersionComes', { buttons: [this.close()] });
    if (await this.updates.startAgain()) return;
    await progress.dismiss();
    await this.offer('noInternet', 'loadAgain', duration);
  }

  private async offer(message: string, button: string, duration?: number): Promise<void> {
    const startAgain = { text: this.text(button), handler: () => void this.start(duration) };
    await this.say(message, {
      layout: duration ? 'baseline' : 'stacked',
      duration,
      buttons: duration ? [startAgain] : [startAgain, this.close()],
    });
  }

  private readonly close = () => ({ text: this.text('close'), role: 'cancel' });

  private async say(
    message: string,
    options: Parameters<ToastController['create']>[0],
  ): Promise<HTMLIonToastElement> {
    const toast = await this.toasts.create({ message: this.text(message), position: 'bottom', ...options });
    await toast.present();
    return toast;
  }

  private text(key: string): string {
    return this.translate.instant(key) as string;
  }
}
