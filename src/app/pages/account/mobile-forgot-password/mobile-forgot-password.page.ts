import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AccountFrameComponent } from '#app/components/account/account-frame/account-frame.component';
import { PhoneFieldComponent } from '#app/components/account/phone-field/phone-field.component';
import { FocuserDirective } from '#app/directives/focuser.directive';
import { ForgotPasswordForm } from '#app/pages/account/forgot-password/forgot-password.form';

@Component({
  selector: 'page-mobile-forgot-password',
  imports: [AccountFrameComponent, FocuserDirective, PhoneFieldComponent, TranslatePipe],
  templateUrl: '../forgot-password/forgot-password.page.html',
  styleUrl: '../forgot-password/forgot-password.page.scss',
})
export class MobileForgotPasswordPage extends ForgotPasswordForm {
  /** The page below may be the one that asks for the password alone: it has no way to enter the code. */
  protected override returnToSignIn(): void {
    void this.navParams.navigate(['/mobile-login-phone']);
  }
}
