/*
 * Puts a condition before the shared registration form: without the agreement no request leaves
 * the page. A number that is taken leads, after a message, to the page that asks for the password
 * alone.
 */
import { Component } from '@angular/core';
import { RegisterForm } from '#app/pages/account/register/register.form';
import { REGISTER_PARTS } from '#app/pages/account/register/register.parts';

/** Registration on phones, straight from sign-in: the terms are a tap away, the agreement is on the page. */
@Component({
  selector: 'page-mobile-member-reg',
  imports: REGISTER_PARTS,
  templateUrl: './mobile-register.page.html',
  styleUrl: '../register/register.page.scss',
})
export class MobileMemberRegPage extends RegisterForm {
  protected readonly verificationRoute = '/mobile-verification-code';
  agree = false;

  override async reqSmsValidationCode(): Promise<void> {
    // Checked ahead of the number, so a missing agreement is the first thing reported.
    if (this.agree) await super.reqSmsValidationCode();
    else await this.tell('error', 'alertMessageAge18AndAgreeTC');
  }

  readTerms(): void {
    void this.navParams.navigate(['/terms-n-conditions']);
  }

  protected async showRegistered(): Promise<void> {
    // A falsy answer to the message keeps the user here, with the number still filled in.
    if (!(await this.tell('', '300003'))) return;
    const state = {
      phonePrefix: this.phonePrefix.countryCode,
      loginPhone: this.phoneNum,
      isFromExistingMemberReg: true,
    };
    await this.navParams.navigate(['/mobile-login-password'], { state });
  }
}
