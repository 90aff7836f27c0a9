/*
 * Completes the registration form for the route that follows the terms. A number that is taken
 * does not navigate by itself: it is formatted into a field, and going to sign-in is a call of its
 * own.
 */
import { Component } from '@angular/core';
import { Util } from '#app/util/util';
import { RegisterForm } from './register.form';
import { REGISTER_PARTS } from './register.parts';

/** Registration after the terms, on tablets and phones alike. */
@Component({
  selector: 'page-member-reg',
  imports: REGISTER_PARTS,
  templateUrl: './register.page.html',
  styleUrl: './register.page.scss',
})
export class MemberRegPage extends RegisterForm {
  protected readonly verificationRoute = '/verification-code';
  /** The number that turned out to be registered, for reading. */
  phoneNumWithPrefix = '';

  override async reqSmsValidationCode(): Promise<void> {
    // Cleared first, so the result of an earlier try does not outlast a new one.
    this.phoneNumWithPrefix = '';
    await super.reqSmsValidationCode();
  }

  backToLoginPage(): void {
    const state = {
      phonePrefix: this.phonePrefix,
      loginPhone: this.phoneNum,
      isFromExistingMemberReg: true,
    };
    // Passes the prefix object itself, where the code page gets its country code alone.
    void this.navParams.navigate(['/login'], { state });
  }

  protected showRegistered(): void {
    this.phoneNumWithPrefix = Util.formatPhoneNumber(this.phonePrefix.countryCode, this.phoneNum);
  }
}
