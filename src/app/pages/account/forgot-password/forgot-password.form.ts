/*
 * Asks the server to send a reset code, tells the user how that went and goes back to sign-in.
 * `reqPassword` sends the request, and its reply and its failure both end in `showAlertMsg`, which
 * sorts them. When a code was sent, its details are kept in `SentCodeProvider`, from where the
 * sign-in page can lead on to entering it.
 */
import { Directive, inject } from '@angular/core';
import { ACCOUNT_ERRORS } from '#protocol/accounts';
import type { CommandReply } from '#protocol/commands';
import { AccountFormPage, replyIn, secondsToWait } from '#app/baseClasses/account-form.page';
import { LoginProvider } from '#app/providers/lifecycle/login/login';
import { SentCodeProvider } from '#app/providers/lifecycle/sent-code/sent-code';
import type { HttpFailure } from '#app/services/account-calls.service';

/** Asks for a code with which a new password can be set. The sign-in page, to which it returns, leads on. */
@Directive()
export abstract class ForgotPasswordForm extends AccountFormPage {
  private readonly loginProvider = inject(LoginProvider);
  private readonly sentCode = inject(SentCodeProvider);

  async reqPassword(): Promise<void> {
    if (!(await this.hasValidNumber())) return;
    // A failure is handled inside the task as well, so that it too gets its message and the way
    // back.
    await this.run(() =>
      this.rest.resetPassword(this.fullNumber, this.language).then(
        (reply) => this.showAlertMsg(reply),
        (failure: HttpFailure) => this.showAlertMsg(failure),
      ),
    );
  }

  async showAlertMsg(outcome: CommandReply | HttpFailure): Promise<void> {
    // Only a reply of the server has a `result`; a failed call has none. A reply counts as success
    // only with a true result and no code.
    if (!('result' in outcome)) await this.tellFailure(outcome);
    else if (outcome.result && !outcome.code) await this.tellSent(outcome.returnInfo);
    else await this.tell('error', outcome.code || ACCOUNT_ERRORS.requestInvalid);
    // Reached after success and failure alike, once the message has been awaited. The sign-in page
    // clears the flag when it is left.
    this.loginProvider.showContactUsLinkOnLogin = true;
    this.returnToSignIn();
  }

  protected returnToSignIn(): void {
    this.goBack();
  }

  /** The server names the road that the code took; without a word from it, mail goes abroad. */
  private async tellSent(road?: string | null): Promise<void> {
    const { countryCode } = this.phonePrefix;
    // With no road named, 852 means SMS and 86 means mail; with 'SMS' named, 86 gets SMS too.
    const isByEmail = road ? road === 'EMAIL' : countryCode !== '852';
    this.sentCode.keep({ purpose: 'reset', phonePrefix: countryCode, phoneNum: this.phoneNum, isByEmail });
    await this.tell(
      'success',
      isByEmail ? 'alertMessageResetPasswordEmailSent' : 'alertMessageResetPasswordSMSSent',
    );
  }

  private async tellFailure(failure: HttpFailure): Promise<void> {
    const remainingTime = secondsToWait(failure);
    // Having to wait has its own title and text with the seconds left, and returns so that no
    // second message follows.
    if (remainingTime) return void (await this.tell('300006Title', '300006', { remainingTime }));
    const reply = replyIn(failure);
    // Status 0 means that no answer came at all. An answer such as a 502 with an HTML body has
    // nothing to read and gets the general error.
    const unreadable = failure.status ? ACCOUNT_ERRORS.requestInvalid : 'noInternet';
    await this.tell('error', reply?.message || reply?.code || unreadable);
  }
}
