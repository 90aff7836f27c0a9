import { Component } from '@angular/core';
import { secondsToWait } from '#app/baseClasses/account-form.page';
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
    this.phoneNumWithPrefix = '';
    await super.reqSmsValidationCode();
  }

  backToLoginPage(): void {
    const state = {
      phonePrefix: this.phonePrefix,
      loginPhone: this.phoneNum,
      isFromExistingMemberReg: true,
    };
    void this.navParams.navigate(['/login'], { state });
  }

  protected showRegistered(): void {
    this.phoneNumWithPrefix = Util.formatPhoneNumber(this.phonePrefix.countryCode, this.phoneNum);
  }

  protected override async showFailure(failure: unknown): Promise<void> {
    const remainingTime = secondsToWait(failure);
    if (remainingTime) await this.tell('300006Title', '300006', { remainingTime });
    else await super.showFailure(failure);
  }
}
