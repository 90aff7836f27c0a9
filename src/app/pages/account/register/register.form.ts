/*
 * Checks that a number is free, has a code sent to it and opens the code page, unless a code for
 * the same number went out just now: then it goes straight there without a request. The provider's
 * record of the last code links the two pages, so it is written only after the server has accepted
 * the SMS request.
 */
import { Directive, inject } from '@angular/core';
import { ACCOUNT_ERRORS } from '#protocol/accounts';
import { AccountFormPage, secondsToWait } from '#app/baseClasses/account-form.page';
import { type SentCode, SentCodeProvider } from '#app/providers/lifecycle/sent-code/sent-code';

const NO_CODE = 'alertMessageCannotReceiveSMSVerificationCode';

/** First step of registration: a number that is free, and a code on its way to it. */
@Directive()
export abstract class RegisterForm extends AccountFormPage {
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
    await this.navParams.navigate([this.verificationRoute], { state });
  }

  private async showFailure(failure: unknown): Promise<void> {
    // A wait of 0 counts as none and gives the general message.
    const remainingTime = secondsToWait(failure);
    if (remainingTime) await this.tell('300006Title', '300006', { remainingTime });
    else await this.tell('error', NO_CODE);
  }

  /**
   * Built anew at each read, so it follows the number as it stands in the form.
   */
  private get registration(): SentCode {
    return { purpose: 'register', phonePrefix: this.phonePrefix.countryCode, phoneNum: this.phoneNum };
  }

  private async requestCode(): Promise<void> {
    // Whoever went back still has it.
    if (this.sentCode.isJustSent(this.registration)) return this.goVerificationCodePage();
    let reply = await this.rest.checkPhoneAvailable(this.fullNumber);
    if (reply.result) reply = await this.rest.reqSMSCode(this.fullNumber, 'mobile', this.language);
    if (reply.result) {
      // Must come before the navigation: the code page reads the time for the next code from this
      // provider once, when it starts its countdown.
      this.sentCode.keep(this.registration);
      return this.goVerificationCodePage();
    }
    // Reached with the reply of whichever request failed, as a refused check skips the SMS.
    if (reply.code === ACCOUNT_ERRORS.phoneRegistered) return this.showRegistered();
    await this.tell('error', reply.code || NO_CODE);
  }
}
