import { inject } from '@angular/core';
import { AlertController } from '#app/providers/base/dialogs/dialogs';
import { TranslateService } from '@ngx-translate/core';
import { CODES, type CommandReply } from '#protocol/commands';

/** What the member has changed goes up again after each edit and every few minutes, until the server has it. */
const UPLOADS: readonly number[] = [
  CODES.WS_CODE_UPDATE_CLIENT_DB_TRANSACTION_LOGS_REQUEST,
  CODES.WS_CODE_UPLOAD_GENERALNOTES_RECORDING_REQUEST,
];

/** The alerts about failed commands: one at a time, so that a bad minute is one notice and not ten. */
export class ServerAlerts {
  /** One of these alerts is on screen, or about to be. */
  showing = false;
  /** Uploads of which the user knows that the server refuses them. */
  private readonly refused = new Set<number>();

  private readonly alertCtrl = inject(AlertController);
  private readonly translate = inject(TranslateService);

  /** For a reply whose `result` is false. A refused upload is told once: from then on the menu shows that changes wait. */
  async showReply(reply: CommandReply, reqCmd = 0): Promise<void> {
    if (this.showing || this.refused.has(reqCmd)) return;
    if (UPLOADS.includes(reqCmd)) this.refused.add(reqCmd);
    await this.present({ message: this.text(reply.code) });
  }

  succeeded(reqCmd: number): void {
    this.refused.delete(reqCmd);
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
