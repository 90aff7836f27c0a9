/*
 * Runs the sign-in form: it fills in what is remembered, checks the entries, hands them to
 * `LoginProvider` and marks the field to mend when that fails. Each time the page is entered, a
 * number brought from registration is taken first and keeps remembered values out. Pages extend
 * this class and supply the addresses for a forgotten password, a reset and a verification.
 */
import { Directive, inject } from '@angular/core';
import type { ViewWillEnter, ViewWillLeave } from '#app/platform/kit';
import { AccountFormPage, type AccountField } from '#app/baseClasses/account-form.page';
import { OnScreenKeyboard } from '#app/platform/device/on-screen-keyboard';
import { SecureStore } from '#app/platform/storage/secure-store';
import { LoginProvider } from '#app/providers/lifecycle/login/login';
import { type SentCode, SentCodeProvider } from '#app/providers/lifecycle/sent-code/sent-code';
import { Constants } from '#app/util/constants';
import { Util } from '#app/util/util';

/** Where the user mends it; the alert is gone by then. */
const FIELD_OF_FAILURE: Readonly<Record<string, AccountField>> = {
  LoginErrorCode_UserNotExist: 'phone',
  LoginErrorCode_PasswordIncorrect: 'password',
  LoginErrorCode_TooManyTries: 'password',
};

/** Number and password, filled in from the last sign-in. `LoginProvider` does the rest, up to the races. */
@Directive()
export abstract class SignInForm extends AccountFormPage implements ViewWillEnter, ViewWillLeave {
  private readonly secrets = inject(SecureStore);
  readonly loginProvider = inject(LoginProvider);
  readonly sentCode = inject(SentCodeProvider);

  readonly version = Constants.VERSION;
  /** Registration found that the number has an account: what is remembered may belong to another one. */
  isFromExistingMemberReg = false;
  password = '';
  rememberMe = true;
  keyboardISVisisble = false;

  /**
   * The navigation parameters already taken over, so that the same ones are not applied again.
   */
  private openedWith: object | null = null;

  /**
   * A subclass sets this field only after the constructor here has run, so it must not be read in
   * there.
   */
  protected abstract readonly routes: { forgotPassword: string; resetPassword: string; verification: string };

  constructor() {
    super();
    this.shown.follow(inject(OnScreenKeyboard).isShown$, (isShown) => (this.keyboardISVisisble = isShown));
  }

  ionViewWillEnter(): void {
    this.errors = {};
    // Has to come before the check below, because it sets the flag that keeps the remembered
    // number and password from replacing the registered number.
    this.takeRegisteredNumber();
    if (this.isFromExistingMemberReg || !this.rememberMe) return;
    this.fillInNumber();
    // A stored password replaces what was typed; without one, the typed password stays.
    this.password = this.secrets.get(Constants.STORAGE_KEY_PHONELOGIN_PASSWORD) || this.password;
  }

  ionViewWillLeave(): void {
    // The offer of help lasts for one showing of the page: the forgotten-password form sets it
    // just before it returns here.
    this.loginProvider.showContactUsLinkOnLogin = false;
  }

  toggleRememberMe(): void {
    this.rememberMe = !this.rememberMe;
  }

  forgotPassword(): void {
    void this.navParams.navigate([this.routes.forgotPassword]);
  }

  /** Where the code that was asked for is used. */
  enterCode({ purpose, phonePrefix, phoneNum }: SentCode): void {
    // Any purpose other than 'reset' leads to verification.
    const route = purpose === 'reset' ? this.routes.resetPassword : this.routes.verification;
    void this.navParams.navigate([route], { state: { phonePrefix, phoneNum, isFromSignIn: true } });
  }

  async login(): Promise<void> {
    // Asked first, so that a second tap during a running sign-in does nothing, not even check the
    // number.
    if (this.loginProvider.isLoggingIn.value || !(await this.hasValidNumber())) return;
    if (!this.password) return this.refuse('password', 'passwordMissing');
    await this.run(async () => {
      const { fullNumber, password, rememberMe, phoneNum } = this;
      if (await this.loginProvider.login(false, fullNumber, password, false, rememberMe, phoneNum)) {
        // Once signed in, a code still waiting to be entered is no longer offered.
        return this.sentCode.forget();
      }
      const { failure } = this.loginProvider;
      const field = FIELD_OF_FAILURE[failure];
      // A failure that is not in the table marks no field.
      if (field) this.errors = { [field]: failure };
    }, 'connectingWebsocket');
  }

  /** Registration may lead back to the sign-in page that is open below it, which is not built anew. */
  private takeRegisteredNumber(): void {
    const { params } = this.navParams;
    // Compared as an object, not by content: coming back with the same parameters changes nothing,
    // so a password typed since is not wiped.
    if (params === this.openedWith || !params?.['isFromExistingMemberReg']) return;
    this.openedWith = params;
    this.isFromExistingMemberReg = true;
    this.password = '';
    this.takeNumber();
  }

  protected fillInNumber(): void {
    const remembered = this.storage.get<string>(Constants.STORAGE_KEY_PHONELOGIN_PHONENUMBER);
    if (!remembered) return;
    const { countryCode, phoneNum } = Util.splitPhoneNumber(remembered);
    // A stored country code that is not in the list leaves the current prefix, while the number is
    // still filled in.
    this.phonePrefix = this.findCountryCode(countryCode) ?? this.phonePrefix;
    this.phoneNum = phoneNum;
  }
}
