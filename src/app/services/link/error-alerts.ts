import { inject } from '@angular/core';
import { AlertController } from '#app/providers/base/dialogs/dialogs';
import { TranslateService } from '@ngx-translate/core';
import { type CommandReply } from '#protocol/commands';

/** The alerts about failed commands: one at a time, so that a bad minute is one notice and not ten. */
export class ServerAlerts {
  /** One of these alerts is on screen, or about to be. */
  showing = false;

  private readonly alertCtrl = inject(AlertController);
  private readonly translate = inject(TranslateService);

  /** For a reply whose `result` is false. */
  showReply(reply: CommandReply): Promise<void> {
    return this.present({ message: this.text(reply.code) });
  }

  /** For what is no failure. */
  say(key: string): Promise<void> {
    return this.present({ header: this.text(key) });
  }

  /** For a failure of the link itself, whose message is a translation key or the server's own text. */
  showFailure(error: Error & { code?: string }, reqCmd: number): Promise<void> {
    const code = error.code ? `${error.code}, ` : '';
    const details = JSON.stringify({ ...error });
    return this.present({ subHeader: `${this.text(error.message)}:${code}${details} [${reqCmd}]` });
  }

  private async present(content: { header?: string; message?: string; subHeader?: string }): Promise<void> {
    if (this.showing) return;
    this.showing = true;
    try {
      const alert = await this.alertCtrl.create({
        header: this.text('error'),
        buttons: [this.text('ok')],
        ...content,
      });
      void alert.onDidDismiss().then(() => (this.showing = false));
      await alert.present();
    } catch (error) {
      this.showing = false;
      console.error('[ServerAlerts.present]', error);
    }
  }

  private text(key: string | null | undefined): string {
    return key ? this.translate.instant(key) : '';
  }
}
