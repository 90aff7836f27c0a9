/*
 * Turns an outcome published under 'db:isSyncClientDb' into an alert in the user's language.
 * Nothing is heard until start has subscribed; from then on the text depends on the outcome and on
 * the connection. The stored time is read apart from this.
 */
import { inject, Injectable } from '@angular/core';
import { AlertController } from '#app/providers/base/dialogs/dialogs';
import { TranslateService } from '@ngx-translate/core';
import { Constants } from '#app/util/constants';
import { WebSocketService } from '#app/services/web-socket.service';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';

/** Tells the user who asked for it whether their records have reached the server, and keeps the time. */
@Injectable({ providedIn: 'root' })
export class RecordsSentProvider {
  private readonly events = inject(TempCustomEventService);
  private readonly storage = inject(CustomStorageProvider);
  private readonly alertCtrl = inject(AlertController);
  private readonly translate = inject(TranslateService);
  private readonly server = inject(WebSocketService);

  /** "DD/MM/YY HH:mm:ss" of the last time, or empty. */
  get lastTime(): string {
    return this.storage.get<string>(Constants.STORAGE_KEY_LAST_RECORDS_SENT) ?? '';
  }

  start(): void {
    this.events.subscribe('db:isSyncClientDb', (outcome?: { status: boolean; errorMsg?: string }) =>
      this.tell(outcome),
    );
  }

  private async tell(outcome?: { status: boolean; errorMsg?: string }): Promise<void> {
    // An event without an outcome shows nothing.
    if (!outcome) return;
    const { status, errorMsg } = outcome;
    // Asked when the event comes in, and used only if status is false: a failure while the server
    // can be reached gives the message of failure, one without a connection says that the records
    // wait for it.
    const failure = this.server.isReachable() ? 'recordsSentToServerFailMsg' : 'recordsWaitForConnection';
    const key = status ? 'recordsSentToServerMsg' : failure;
    const alert = await this.alertCtrl.create({
      message: this.translate.instant(key, { err: errorMsg ?? '' }),
      buttons: [this.translate.instant('ok')],
    });
    await alert.present();
  }
}
