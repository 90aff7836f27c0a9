import { inject, Injectable } from '@angular/core';
import { ToastController } from '#app/providers/base/dialogs/dialogs';
import { TranslateService } from '@ngx-translate/core';

/** A line at the foot of the screen that goes by itself, for what failed after the screen had already moved on. */
@Injectable({ providedIn: 'root' })
export class BriefNotice {
  private readonly toasts = inject(ToastController);
  private readonly translate = inject(TranslateService);

  /** Takes a translation key. */
  async say(text: string): Promise<void> {
    const message = this.translate.instant(text);
    const toast = await this.toasts.create({ message, duration: 4000, position: 'bottom' });
    await toast.present();
  }
}
