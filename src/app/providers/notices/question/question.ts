import { inject, Injectable } from '@angular/core';
import { AlertController } from '#app/providers/base/dialogs/dialogs';
import { TranslateService } from '@ngx-translate/core';

/** A question over the page, in texts that are named by their keys. */
@Injectable({ providedIn: 'root' })
export class Question {
  private readonly alerts = inject(AlertController);
  private readonly translate = inject(TranslateService);

  /** Resolves with the key of the answer, or with another word when the user went back without one. */
  async ask(question: string, answers: readonly string[], explanation?: string): Promise<string | undefined> {
    const text = (key: string) => this.translate.instant(key) as string;
    const alert = await this.alerts.create({
      header: text(question),
      message: explanation && text(explanation),
      buttons: answers.map((answer) => ({ text: text(answer), role: answer })),
    });
    await alert.present();
    return (await alert.onDidDismiss()).role;
  }
}
