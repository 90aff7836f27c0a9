import { Directive, inject, type OnInit } from '@angular/core';
import { ACCOUNT_ERRORS } from '#protocol/accounts';
import { AccountFormPage } from '#app/baseClasses/account-form.page';
import { LoginProvider } from '#app/providers/lifecycle/login/login';
import { Util } from '#app/util/util';

/**
 * Last step of registration. The account gets a password drawn here, which shows once it is valid: whoever notes it
 * and closes the app can sign in with it.
 */
@Directive()
export abstract class SetPasswordForm extends AccountFormPage implements OnInit {
  private readonly loginProvider = inject(LoginProvider);
  private readonly token = this.navParams.get<string>('token') ?? '';

  readonly phoneNumWithPrefix = Util.formatPhoneNumber(this.phonePrefix.countryCode, this.phoneNum);
  /** Stays the same for every try on this page. */
  readonly defaultPassword = Util.drawFirstPassword();

  protected isCreated = false;
  /** A request got no answer: the server may have made the account all the same. */
  private isUncertain = false;

  ngOnInit(): void {
    void this.createAccount();
  }

  createAccount(): Promise<void> {
    return this.run(() => this.requestAccount());
  }

  signIn(): Promise<void> {
    const { loginProvider, fullNumber, defaultPassword, phoneNum } = this;
    return this.run(() => loginProvider.login(false, fullNumber, defaultPassword, false, true, phoneNum));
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
