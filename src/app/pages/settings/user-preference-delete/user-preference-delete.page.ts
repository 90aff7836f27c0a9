/*
 * Leads from the typed digits to a closed account in three steps: ask() checks the input and the
 * connection, isSure() puts the last question, and delete() sends the command. Only when the
 * server has carried it out is this device signed out. If a step fails on the way, `failure` names
 * the reason and the member stays signed in.
 */
import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { AlertController, IonContent, IonHeader, IonTitle, IonToolbar } from '@ionic/angular';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { type CommandReply } from '#protocol/commands';
import { BasePage } from '#app/baseClasses/base.page';
import { BackButtonComponent } from '#app/components/controls/back-button/back-button.component';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { ClosedAccount } from '#app/providers/data/user-data/closed-account/closed-account';
import { SignOutProvider } from '#app/providers/lifecycle/sign-out/sign-out';
import { WebSocketService } from '#app/services/web-socket.service';
import { Constants } from '#app/util/constants';
import { Util } from '#app/util/util';

const LOSSES = ['deleteLosesNotes', 'deleteLosesMarks', 'deleteLosesProfile', 'deleteLosesDevices'];

/** Closes the member's account: by the end of their number, typed, and a last question. */
@Component({
  selector: 'page-user-preference-delete',
  imports: [BackButtonComponent, FormsModule, IonContent, IonHeader, IonTitle, IonToolbar, TranslatePipe],
  templateUrl: './user-preference-delete.page.html',
  styleUrl: './user-preference-delete.page.scss',
})
export class UserPreferenceDeletePage extends BasePage {
  private readonly storage = inject(CustomStorageProvider);
  private readonly server = inject(WebSocketService);
  private readonly closedAccount = inject(ClosedAccount);
  private readonly signOut = inject(SignOutProvider);
  private readonly alerts = inject(AlertController);
  private readonly translate = inject(TranslateService);

  private readonly number = this.storage.get<string>(Constants.STORAGE_KEY_PHONELOGIN_PHONENUMBER) ?? '';
  protected readonly LOSSES = LOSSES;
  protected readonly phoneNumber = Util.readablePhoneNumber(this.number);
  protected typed = '';
  protected isBusy = false;
  /** Key of the text that says why the account is still there. */
  protected failure = '';

  /**
   * The length counts too, because endsWith alone takes less: for a number that ends in 5678, "78"
   * would do. The comparison uses the stored number, not its readable form.
   */
  protected get isConfirmed(): boolean {
    return this.typed.length === 4 && this.number.endsWith(this.typed);
  }

  protected async ask(): Promise<void> {
    // A second call does nothing while the question is open or the command is under way. No await
    // lies between this check and the setting of isBusy, so two quick taps cannot both get
    // through.
    if (!this.isConfirmed || this.isBusy) return;
    this.isBusy = true;
    this.failure = '';
    try {
      // Checked before the question, so that nobody confirms what could not be sent anyway.
      if (!this.server.isReachable()) this.failure = 'deleteNeedsConnection';
      else if (await this.isSure()) await this.delete();
    } finally {
      // Runs after a cancel or an error as well; if isBusy stayed true, ask() would return at once
      // from then on.
      this.isBusy = false;
    }
  }

  private async isSure(): Promise<boolean> {
    const text = (key: string) => this.translate.instant(key) as string;
    const alert = await this.alerts.create({
      header: text('deleteAccountSure'),
      message: text('deleteAccountFinal'),
      buttons: [
        { text: text('cancel'), role: 'cancel' },
        { text: text('deleteAccount'), role: 'destructive' },
      ],
    });
    await alert.present();
    // Resolves once the dialog has gone. Closing it in another way, such as by a tap beside it,
    // brings another role and counts as a no.
    return (await alert.onDidDismiss()).role === 'destructive';
  }

  private async delete(): Promise<void> {
    try {
      await this.server.deactivateAccount({ id: this.storage.get(Constants.STORAGE_KEY_USER_ID) });
    } catch (error) {
      console.warn('[UserPreferenceDeletePage]', error);
      // An error with a code is taken as the server's refusal, one without as a lost connection. A
      // plain Error, for example, leads to "noInternet".
      const isRefused = !!(error as Partial<CommandReply> | null)?.code;
      this.failure = isRefused ? 'accountNotDeleted' : 'noInternet';
      return;
    }
    // Reached only when the command has succeeded, since every failure has returned above.
    this.closedAccount.note();
    // It would only say that this sign-in has ended.
    this.server.destroy();
    await this.signOut.logout();
  }
}
