import { Directive, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { ACCOUNT_ERRORS, ACTIVATION_CODE_LENGTH } from '#protocol/accounts';
import { PASSWORD_VALIDATION_REGEXP } from '#protocol/password-rule';
import { AccountFormPage } from '#app/baseClasses/account-form.page';
import { LoginProvider } from '#app/providers/lifecycle/login/login';
import { SentCodeProvider } from '#app/providers/lifecycle/sent-code/sent-code';
import { Util } from '#app/util/util';

/** A new password for whoever holds the code that was sent to the account's owner. */
@Directive()
export abstract class ResetPasswordForm extends AccountFormPage {
  private readonly loginProvider = inject(LoginProvider);
  private readonly sentCode = inject(SentCodeProvider);

  /** Opened by the link of the message, the page has number and code from there. */
  private readonly link = inject(ActivatedRoute).snapshot.queryParamMap;
  readonly hasLinkCode = this.link.has('code');
  code = this.link.get('code') ?? '';
  newPassword = '';
  confirmPassword = '';

  /** Where there is room for it: what else the member may want to change. */
  protected abstract readonly hasNote: boolean;

  /** What the server gave for the code, which serves once only. */
  private token = '';
  /** The password that the server has taken: what is left is to sign in. */
  private storedPassword = '';

  constructor() {
    super();
    const phone = this.link.get('phone');
    if (!phone) return;
    const { countryCode, phoneNum } = Util.splitPhoneNumber(phone);
    this.phonePrefix = this.findCountryCode(countryCode) ?? this.phonePrefix;
    this.phoneNum = phoneNum;
  }

  get phoneNumWithPrefix(): string {
    return Util.formatPhoneNumber(this.phonePrefix.countryCode, this.phoneNum);
  }

  async resetPassword(): Promise<void> {
    if (this.code.length < ACTIVATION_CODE_LENGTH) return this.refuse('code', 'verificationCodeMissing');
    if (!PASSWORD_VALIDATION_REGEXP.test(this.newPassword)) {
      return this.refuse('password', ACCOUNT_ERRORS.passwordInvalid);
    }
    if (this.newPassword !== this.confirmPassword) return this.refuse('confirmPassword', 'passwordsDiffer');
    await this.run(async () => {
      const { fullNumber, newPassword, phoneNum } = this;
      try {
        if (this.storedPassword !== newPassword && !(await this.storePassword())) return;
      } catch {
        return void (await this.tell('error', 'noInternet'));
      }
      this.sentCode.forget();
      await this.loginProvider.login(false, fullNumber, newPassword, false, true, phoneNum);
    });
  }

  private async storePassword(): Promise<boolean> {
    if (!this.token) {
      const reply = await this.rest.verifySMSCode(this.fullNumber, this.code);
      if (!reply.result) return this.refuse('code', reply.code!).then(() => false);
      this.token = reply.token;
    }
    const { result, code } = await this.rest.setPassword(this.fullNumber, this.newPassword, this.token);
    if (result) this.storedPassword = this.newPassword;
    else await this.tell('error', code || ACCOUNT_ERRORS.requestInvalid);
    return result;
  }
}
