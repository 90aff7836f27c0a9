/*
 * Checks with the server that a phone number is free, has a code sent to it by SMS and moves on to
 * the page where the code is entered. The number is validated before any request; the requests
 * then go through run, and a rejected one ends in showFailure. Subclasses supply the route of the
 * next page and what happens to a number that is taken.
 */
import { Directive, inject } from '@angular/core';
import { ACCOUNT_ERRORS } from '#protocol/accounts';
import { AccountFormPage } from '#app/baseClasses/account-form.page';
import { SentCodeProvider } from '#app/providers/lifecycle/sent-code/sent-code';

const NO_CODE = 'alertMessageCannotReceiveSMSVerificationCode';

/** First step of registration: a number that is free, and a code on its way to it. */
@Directive()
export abstract class MemberRegForm extends AccountFormPage {
  private readonly sentCode = inject(SentCodeProvider);

  protected abstract readonly verificationRoute: string;

  /** Leads a member who is registered already to sign-in. */
  protected abstract showRegistered(): void | Promise<void>;

  async reqSmsValidationCode(): Promise<void> {
    if (await this.hasValidNumber())
      await this.run(() => this.requestCode().catch((e) => this.showFailure(e)));
  }

  async goVerificationCodePage(): Promise<void> {
    if (!(await this.hasValidNumber())) return;
    const state = { phonePrefix: this.phonePrefix.countryCode, phoneNum: this.phoneNum };
    // Kept before the navigation, so the record is in place when the next page opens.
    this.sentCode.keep({ purpose: 'register', ...state });
    await this.navParams.navigate([this.verificationRoute], { state });
  }

  protected async showFailure(_failure: unknown): Promise<void> {
    await this.tell('error', NO_CODE);
  }

  private async requestCode(): Promise<void> {
    let reply = await this.rest.checkPhoneAvailable(this.fullNumber);
    // A failed check skips the SMS, and its own code decides the branch below.
    if (reply.result) reply = await this.rest.reqSMSCode(this.fullNumber, 'mobile', this.language);
    if (reply.result) return this.goVerificationCodePage();
    if (reply.code === ACCOUNT_ERRORS.phoneRegistered) return this.showRegistered();
    await this.tell('error', reply.code || NO_CODE);
  }
}
