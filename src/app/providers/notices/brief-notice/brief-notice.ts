import { inject, Injectable } from '@angular/core';
import { ToastController } from '#app/providers/base/dialogs/dialogs';
import { TranslateService } from '@ngx-translate/core';

/** A line at the foot of the screen that goes by itself, for what failed after the screen had already moved on. */
@Injectable({ providedIn: 'root' })
export class BriefNotice {
  private readonly toasts = inject(ToastController);
  private readonly translate = inject(TranslateService);

  private toast?: HTMLIonToastElement;

  /** Takes a translation key. */
  async say(text: string): Promise<void> {
    const message = this.translate.instant(text);
    this.toast = await this.toasts.create({ message, duration: 4000, position: 'bottom' });
    await this.toast.present();
  }

  /** What was said is no longer so. */
  async takeBack(): Promise<void> {
    await this.toast?.dismiss();
  }
}
