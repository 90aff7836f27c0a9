/*
 * Completes the registration form with the route to the code page and with an answer to a number
 * that is taken: the number is put in a field, and the way to sign-in is a separate call.
 */
import { Component } from '@angular/core';
import { Util } from '#app/util/util';
import { MemberRegForm } from './member-reg.form';
import { MEMBER_REG_PARTS } from './member-reg.parts';

/** Registration after the terms, on tablets and phones alike. */
@Component({
  selector: 'page-member-reg',
  imports: MEMBER_REG_PARTS,
  templateUrl: './member-reg.page.html',
  styleUrl: './member-reg.page.scss',
})
export class MemberRegPage extends MemberRegForm {
  protected readonly verificationRoute = '/verification-code';
  /** The number that turned out to be registered, for reading. */
  phoneNumWithPrefix = '';

  override async reqSmsValidationCode(): Promise<void> {
    // Emptied before each try, or a number found earlier would stay while another is being
    // checked.
    this.phoneNumWithPrefix = '';
    await super.reqSmsValidationCode();
  }

  backToLoginPage(): void {
    const state = {
      phonePrefix: this.phonePrefix,
      loginPhone: this.phoneNum,
      isFromExistingMemberReg: true,
    };
    // Hands over the whole prefix object, not just its country code.
    void this.navParams.navigate(['/login'], { state });
  }

  protected showRegistered(): void {
    this.phoneNumWithPrefix = Util.formatPhoneNumber(this.phonePrefix.countryCode, this.phoneNum);
  }
}
