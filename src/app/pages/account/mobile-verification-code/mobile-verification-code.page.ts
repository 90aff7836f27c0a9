import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AccountFrameComponent } from '#app/components/account/account-frame/account-frame.component';
import { AssistanceLinkComponent } from '#app/components/account/assistance-link/assistance-link.component';
import { CodeFieldComponent } from '#app/components/account/code-field/code-field.component';
import { FocuserDirective } from '#app/directives/focuser.directive';
import { VerificationCodeForm } from '#app/pages/account/verification-code/verification-code.form';

/** Without a button to send again: the page before sends a new code, once the time for it has come. */
@Component({
  selector: 'page-mobile-verification-code',
  imports: [
    AccountFrameComponent,
    AssistanceLinkComponent,
    CodeFieldComponent,
    FocuserDirective,
    TranslatePipe,
  ],
  templateUrl: './mobile-verification-code.page.html',
  styleUrl: '../verification-code/verification-code.page.scss',
})
export class MobileVerificationCodePage extends VerificationCodeForm {
  protected readonly passwordRoute = '/mobile-set-default-password';
  private readonly isFromSignIn = !!this.navParams.get('isFromSignIn');

  /** Sign-in has no way to change the number, or to have a new code sent. */
  override goBack(): void {
    if (!this.isFromSignIn) return super.goBack();
    const state = { phonePrefix: this.phonePrefix.countryCode, phoneNum: this.phoneNum };
    void this.navParams.navigate(['/mobile-member-reg'], { state, replaceUrl: true });
  }
}
