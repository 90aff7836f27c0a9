/*
 * Lets a member close the account for good. The button leads to ask(), which checks the typed
 * digits, then the connection, then puts the last question, and only after a yes calls delete().
 * The server has to agree before anything on the device is ended. If it does not, the page stays
 * and failure says why.
 */
import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonContent, IonHeader, IonTitle, IonToolbar } from '#app/platform/kit';
import { TranslatePipe } from '@ngx-translate/core';
import { type CommandReply } from '#protocol/commands';
import { BasePage } from '#app/baseClasses/base.page';
import { BackButtonComponent } from '#app/components/controls/back-button/back-button.component';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { SignOutProvider } from '#app/providers/lifecycle/sign-out/sign-out';
import { BriefNotice } from '#app/providers/notices/brief-notice/brief-notice';
import { Question } from '#app/providers/notices/question/question';
import { WebSocketService } from '#app/services/web-socket.service';
import { Constants } from '#app/util/constants';
import { Util } from '#app/util/util';

/**
 * Translation keys of what goes with the account.
 */
const LOSSES = ['deleteLosesNotes', 'deleteLosesMarks', 'deleteLosesProfile', 'deleteLosesDevices'];

/** Closes the member's account: by the end of their number, typed, and a last question. */
@Component({
  selector: 'page-user-preference-delete',
  imports: [BackButtonComponent, FormsModule, IonContent, IonHeader, IonTitle, IonToolbar, TranslatePipe],
  templateUrl: './delete-account.page.html',
  styleUrl: './delete-account.page.scss',
})
export class UserPreferenceDeletePage extends BasePage {
  private readonly storage = inject(CustomStorageProvider);
  private readonly server = inject(WebSocketService);
  private readonly signOut = inject(SignOutProvider);
  private readonly briefNotice = inject(BriefNotice);
  private readonly question = inject(Question);

  /**
   * Without a stored number this is empty; no four digits can then match, and the account cannot
   * be closed from here.
   */
  private readonly number = this.storage.get<string>(Constants.STORAGE_KEY_PHONELOGIN_PHONENUMBER) ?? '';
  protected readonly LOSSES = LOSSES;
  protected readonly phoneNumber = Util.readablePhoneNumber(this.number);
  protected typed = '';
  protected isBusy = false;
  /** Key of the text that says why the account is still there. */
  protected failure = '';

  protected get isConfirmed(): boolean {
    // The length has to be tested too, for every text ends with the empty one. With a number
    // ending in 5678, "5678" passes while "678" and "" do not.
    return this.typed.length === 4 && this.number.endsWith(this.typed);
  }

  protected async ask(): Promise<void> {
    // Checked here as well, so the rule does not hang on the state of the button.
    if (!this.isConfirmed || this.isBusy) return;
    // Set before the first await, so that a second tap meanwhile returns at the guard above.
    this.isBusy = true;
    this.failure = '';
    try {
      // Asked before the question, so that nobody confirms something that cannot be sent.
      if (!(await this.server.isReachableSoon())) this.failure = 'deleteNeedsConnection';
      else if (await this.isSure()) await this.delete();
    } finally {
      // Also reached after a cancel or an error; otherwise the page would stay locked.
      this.isBusy = false;
    }
  }

  private async isSure(): Promise<boolean> {
    const answers = ['cancel', 'deleteAccount'];
    // Any answer but the deletion itself counts as no.
    return (await this.question.ask('deleteAccountSure', answers, 'deleteAccountFinal')) === 'deleteAccount';
  }

  private async delete(): Promise<void> {
    try {
      await this.server.deactivateAccount({ id: this.storage.get(Constants.STORAGE_KEY_USER_ID) });
    } catch (error) {
      console.warn('[UserPreferenceDeletePage]', error);
      // An error with a code is a reply from the server, hence a refusal. One without is taken for
      // a lost connection.
      const isRefused = !!(error as Partial<CommandReply> | null)?.code;
      this.failure = isRefused ? 'accountNotDeleted' : 'noInternet';
      // Leaves the sign-in on the device as it was, for the account still exists.
      return;
    }
    // It would only say that this sign-in has ended.
    this.server.destroy();
    await this.signOut.leaveClosedAccount();
    await this.briefNotice.say('accountClosed');
  }
}
