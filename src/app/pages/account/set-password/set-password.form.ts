import { Directive, inject } from '@angular/core';
import { ACCOUNT_ERRORS } from '#protocol/accounts';
import { AccountFormPage } from '#app/baseClasses/account-form.page';
import { LoginProvider } from '#app/providers/lifecycle/login/login';
import { Util } from '#app/util/util';

/** Last step of registration: the account gets a password drawn here, and its owner is signed in. */
@Directive()
export abstract class SetPasswordForm extends AccountFormPage {
  private readonly loginProvider = inject(LoginProvider);
  private readonly token = this.navParams.get<string>('token') ?? '';

  readonly phoneNumWithPrefix = Util.formatPhoneNumber(this.phonePrefix.countryCode, this.phoneNum);
  /** Stays the same for every try on this page. */
  readonly defaultPassword = Util.drawFirstPassword();

  private isCreated = false;
  /** A request got no answer: the server may have made the account all the same. */
  private isUncertain = false;

  async createAccount(): Promise<void> {
    await this.run(async () => {
      if (!this.isCreated) await this.requestAccount();
      if (!this.isCreated) return;
      await this.loginProvider.login(
        false,
        this.fullNumber,
        this.defaultPassword,
        false,
        true,
        this.phoneNum,
      );
    });
  }

  private async requestAccount(): Promise<void> {
    try {
      const { fullNumber, defaultPassword, token, language } = this;
      const { result, code } = await this.rest.createAccount(fullNumber, defaultPassword, token, language);
      this.isCreated = result || (this.isUncertain && code === ACCOUNT_ERRORS.phoneRegistered);
      if (!this.isCreated) await this.tell('error', code || ACCOUNT_ERRORS.requestInvalid);
    } catch {
      this.isUncertain = true;
      await this.tell('error', 'noInternet');
    }
  }
}
